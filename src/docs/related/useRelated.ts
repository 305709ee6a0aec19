import { useMemo } from 'react';
import { recapDocumentosListar, recapDocumentosQuitar } from '../../backend/calls/recaps';
import { type List, useRows } from '../../backend/lists';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import type { Referable } from '../../items/references';
import type { Document, DocumentFile } from '../../records/document';
import { cambioOptimista } from '../../ui/kit';
import { useDocsHost, useDocsLists } from '../contexts';

type Named = { id: number; name: string };

export interface Related {
  documents: Referable[];
  recaps: Referable[];
  canvases: Referable[];
  files: Referable[];
  /** The recaps of meetings in which it was edited, without those that lie in it. */
  written: readonly Named[];
  /** Takes it out of one of these. */
  leave: (recap: Named) => Promise<unknown>;
}

/** Everything that hangs from a document. */
export function useRelated({ id }: Document, files: readonly DocumentFile[]): Related {
  const { documents, docMeetings, docCanvases } = useDocsLists();
  const isIn = (item: { parent_document_id: number | null }) => item.parent_document_id === id;
  const recaps = docMeetings.filter(isIn);
  const { written, leave } = useWrittenDuring(id);
  return {
    documents: documents.filter(isIn).map((record) => ({ type: 'document', record })),
    recaps: recaps.map((record) => ({ type: 'recap', record })),
    canvases: docCanvases.filter(isIn).map((record) => ({ type: 'canvas', record })),
    files: files.map((record) => ({ type: 'file', record })),
    written: written.filter((recap) => !recaps.some((filed) => filed.id === recap.id)),
    leave,
  };
}

/** The recaps of the meetings in which one document was written. */
const writtenDuring = (workspaceId: string): List<Named> => ({
  name: 'meetings of a document',
  read: async (documentId, token) =>
    (await recapDocumentosListar(workspaceId, { documentId: Number(documentId) }, token)).recaps,
});

function useWrittenDuring(documentId: number) {
  const { workspaceId } = useDocsHost();
  const { getToken } = useAuth();
  const list = useMemo(() => writtenDuring(workspaceId), [workspaceId]);
  const { rows: written, change } = useRows(list, String(documentId));
  return {
    written,
    leave: (recap: Named) =>
      cambioOptimista({
        guardar: () =>
          change({
            apply: (recaps) => recaps.filter(({ id }) => id !== recap.id),
            save: () => recapDocumentosQuitar(workspaceId, recap.id, documentId, getToken()),
          }),
        error: traducir('No se pudo sacar de la reunión.'),
      }),
  };
}
