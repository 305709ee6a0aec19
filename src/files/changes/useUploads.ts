import { useCallback, useState } from 'react';
import { uploadWorkspaceFile } from '../../backend/assets';
import { useAuth } from '../../backend/session';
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
import type { StoredFile } from '../items/items';
import type { FilesLists } from '../lists/useFilesLists';
import type { useItemChanges } from './useItemChanges';

export interface UploadProgress {
  id: string;
  name: string;
  state: 'waiting' | 'done' | 'failed';
}

interface Needs extends Pick<ReturnType<typeof useItemChanges>, 'addDocument'> {
  /** Ends once the server's list is there. */
  readFiles: () => Promise<unknown>;
  now: () => Pick<FilesLists, 'folders'>;
}

/** Files of the person's device on their way into a document, or with null into none. */
export function useUploads(workspaceId: string, { addDocument, readFiles, now }: Needs) {
  const { getToken } = useAuth();
  const sayWhoSees = useSayWhoSees(workspaceId);
  const [placeholders, setPlaceholders] = useState<readonly StoredFile[]>([]);
  const [progress, setProgress] = useState<readonly UploadProgress[]>([]);

  const subirArchivos = useCallback(
    async (files: readonly File[], folder: number | null) => {
      const started = Date.now();
      // A board lies in no folder at first.
      const kinds = files.map((file) => kindOf(file, true)).filter((kind) => kind !== 'canvas');
      void sayWhoSees(kinds, folder, now().folders);
      const jobs = textsLast(files).map((file, index) => ({
        file,
        id: `subiendo-${started}-${index}`,
      }));
      const own = new Set(jobs.map(({ id }) => id));
      const tell = (id: string, state: UploadProgress['state']) =>
        setProgress((all) => all.map((each) => (each.id === id ? { ...each, state } : each)));

      setProgress((all) => [
        ...all,
        ...jobs.map(({ file, id }) => ({ id, name: file.name, state: 'waiting' as const })),
      ]);
      setPlaceholders((all) => [
        ...jobs
          .filter(({ file }) => isAttachment(file))
          .map(({ file, id }) => ({
            id,
            workspace_id: workspaceId,
            document_id: folder,
            file_url: '',
            file_name: file.name,
            file_size: file.size,
            mime_type: file.type,
            created_at: new Date(started).toISOString(),
            guardando: true,
            subiendo: true,
          })),
        ...all,
      ]);

      const brought: Brought = { beside: [], texts: [] };
      const store = async (file: File) => {
        if (isMarkdownFile(file)) {
          const making = { parent: folder, ...brought, getToken, addDocument };
          return documentFromMarkdown(file, making);
        }
        if (isDiagramFile(file)) {
          // With the whole drawing component, which few need here.
          const { canvasFromDiagram } = await import('../../canvas/importing');
          return canvasFromDiagram(workspaceId, file, null, getToken());
        }
        return brought.beside.push(
          await uploadWorkspaceFile(workspaceId, file, getToken(), folder),
        );
      };
      let documents = false;
      await askMeanwhile(async () => {
        for (const { file, id } of jobs) {
          try {
            await store(file);
            documents ||= !isAttachment(file);
            tell(id, 'done');
          } catch (error) {
            tell(id, 'failed');
            setPlaceholders((all) => all.filter((each) => each.id !== id));
            tellNotUploaded(file, error);
          }
        }
        await linkTogether(brought.texts, getToken);
      });
      tellMade(workspaceId, { files: true, documents });
      await readFiles();
      setPlaceholders((all) => all.filter(({ id }) => !own.has(String(id))));
      setProgress((all) => all.filter(({ id }) => !own.has(id)));
    },
    [workspaceId, getToken, addDocument, readFiles, now, sayWhoSees],
  );
  return { placeholders, progress, subirArchivos };
}
