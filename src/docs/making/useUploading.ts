import { useMemo, useState } from 'react';
import { uploadWorkspaceFile } from '../../backend/assets';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import {
  type Brought,
  documentFromMarkdown,
  linkTogether,
  textsLast,
} from '../../items/making/documentFromMarkdown';
import { tellMade } from '../../items/making/tellMade';
import { tellNotUploaded } from '../../items/making/tellNotUploaded';
import { isAttachment, isMarkdownFile, kindOf } from '../../items/making/uploads';
import { useSayWhoSees } from '../../items/seen';
import { askMeanwhile } from '../../platform/askBeforeLeaving';
import { isDiagramFile } from '../../records/diagramFile';
import type { Document } from '../../records/document';
import { avisar } from '../../ui/kit';
import type { DocsActions, Parent } from '../contexts';
import { placeOfNew } from '../lists/find';
import type { SectionNow } from '../screen/sectionNow';

type Needs = Pick<DocsActions, 'addDocument' | 'fileUploaded' | 'expand' | 'show'>;

/** Files from the person's own device: texts become documents, dropped diagrams canvases, all others attachments. */
export function useUploading(
  workspaceId: string,
  now: SectionNow,
  { addDocument, fileUploaded, expand, show }: Needs,
) {
  const { getToken } = useAuth();
  const sayWhoSees = useSayWhoSees(workspaceId);
  const [underWay, setUnderWay] = useState(0);
  const actions = useMemo((): Pick<DocsActions, 'upload' | 'drop'> => {
    const store = async (
      file: File,
      parent: Parent,
      draws: boolean,
      brought: Brought,
    ): Promise<Document | null> => {
      if (isMarkdownFile(file)) {
        const making = { parent, ...brought, getToken, addDocument, fileUploaded };
        return documentFromMarkdown(file, making);
      }
      const { documents } = now();
      // What lies in a document belongs to its workspace, also where somebody else shares it.
      const ownerOf = (folder: Parent) =>
        documents.find(({ id }) => id === folder)?.workspace_id ?? workspaceId;
      if (draws && isDiagramFile(file)) {
        const folder = placeOfNew(documents, parent);
        // With the whole drawing component, which few need here.
        const { canvasFromDiagram } = await import('../../canvas/importing');
        const { name } = await canvasFromDiagram(ownerOf(folder), file, folder, getToken());
        // The tree has none that lies in no document.
        if (folder === null) avisar(traducir('«{{nombre}}» quedó en Canvas.', { nombre: name }));
        return null;
      }
      const record = await uploadWorkspaceFile(ownerOf(parent), file, getToken(), parent);
      fileUploaded(record);
      brought.beside.push(record);
      return null;
    };

    const upload: DocsActions['upload'] = async (files, parent, how = {}) => {
      const { draws = false, isTold = false } = how;
      const kinds = files.map((file) => kindOf(file, draws));
      if (!isTold) void sayWhoSees(kinds, parent, now().documents);
      const result = { documents: [] as Document[], failed: [] as File[] };
      const brought: Brought = { beside: [], texts: [] };
      let documents = false;
      setUnderWay((count) => count + 1);
      await askMeanwhile(async () => {
        for (const file of textsLast(files)) {
          try {
            const document = await store(file, parent, draws, brought);
            if (document) result.documents.push(document);
            documents ||= document !== null || (draws && isDiagramFile(file));
          } catch (error) {
            result.failed.push(file);
            tellNotUploaded(file, error);
          }
        }
        await linkTogether(brought.texts, getToken);
      });
      setUnderWay((count) => count - 1);
      expand(parent);
      tellMade(workspaceId, { files: true, documents });
      return result;
    };

    return {
      upload,
      drop(files, parent) {
        const loose = parent === null ? files.filter(isAttachment) : [];
        if (loose.length > 0) show({ what: 'loose', files, loose });
        else void upload(files, parent, { draws: true });
      },
    };
  }, [getToken, workspaceId, now, addDocument, fileUploaded, expand, show, sayWhoSees]);
  return [underWay > 0, actions] as const;
}
