import { useQueryClient } from '@tanstack/react-query';
import { useMemo } from 'react';
import { duplicateCanvas, moveCanvas } from '../../backend/calls/canvases';
import { getDocument } from '../../backend/calls/documents';
import { registerDocumentFile } from '../../backend/calls/files';
import { showSaved } from '../../backend/lists';
import { useAuth } from '../../backend/session';
import { flushTypedTexts } from '../../backend/typedText';
import { traducir } from '../../i18n';
import { addRow, DOC_CANVASES } from '../../items/changes';
import { useSayWhoSees } from '../../items/seen';
import type { DocumentFile } from '../../records/document';
import { mostrarError } from '../../ui/kit';
import { textoDeError } from '../../ui/textoDeError';
import type { DocsActions, Parent } from '../contexts';
import type { ItemToOpen } from '../items';
import { placeIn } from '../lists/find';
import type { SectionNow } from '../screen/sectionNow';
import { nameOfCopy } from './names';

type Needs = Pick<DocsActions, 'addDocument' | 'fileUploaded' | 'expand' | 'place'>;

/** Copies of items, into any document. A text that can't be read isn't copied. */
export function useCopying(
  workspaceId: string,
  now: SectionNow,
  { addDocument, fileUploaded, expand, place }: Needs,
) {
  const client = useQueryClient();
  const { getToken } = useAuth();
  const sayWhoSees = useSayWhoSees(workspaceId);
  return useMemo((): Pick<DocsActions, 'copyInto'> => {
    const copyDocument = async (item: ItemToOpen, parent: Parent) => {
      // Also what was typed a moment ago.
      await flushTypedTexts();
      const read = await getDocument(Number(item.id), getToken());
      if (!read) throw new Error(traducir('No se pudo leer el documento'));
      await addDocument({ name: nameOfCopy(read), content: read.content, parent });
    };

    const copyCanvas = async ({ id }: ItemToOpen, parent: Parent) => {
      const copy = await duplicateCanvas(workspaceId, Number(id), getToken());
      if (!copy) throw new Error(traducir('No se pudo crear el canvas'));
      if (copy.parent_document_id !== parent) {
        await moveCanvas(workspaceId, copy.id, parent, getToken());
      }
      const row = { ...copy, parent_document_id: parent };
      showSaved(client, DOC_CANVASES, workspaceId, {
        ...addRow(copy.id),
        apply: (rows) => [row, ...rows.filter(({ id }) => id !== copy.id)],
      });
    };

    /** A second record for what is stored once. */
    const copyFile = async (file: DocumentFile, parent: Parent) => {
      const into = now().documents.find(({ id }) => id === parent);
      const owner = into?.workspace_id ?? workspaceId;
      fileUploaded(await registerDocumentFile(owner, parent, file, getToken()));
    };

    return {
      async copyInto(item, parent) {
        // A meeting took place once: its recap moves.
        if (item.type === 'recap') {
          if (await place(item, parent)) expand(parent);
          return;
        }
        // Whoever sees the item sees what lies beside it.
        if (placeIn(now(), item).parent !== parent) {
          void sayWhoSees(item.type, parent, now().documents);
        }
        try {
          if (item.type === 'document') await copyDocument(item, parent);
          if (item.type === 'canvas') await copyCanvas(item, parent);
          if (item.type === 'file' && item.file) await copyFile(item.file, parent);
          expand(parent);
        } catch (error) {
          console.error('[docs] copy:', error);
          mostrarError(textoDeError(error, traducir('No se pudo copiar.')));
        }
      },
    };
  }, [client, getToken, workspaceId, now, addDocument, fileUploaded, expand, place, sayWhoSees]);
}
