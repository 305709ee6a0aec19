import { useQuery, useQueryClient } from '@tanstack/react-query';
import { recapDocumentosListar, recapDocumentosQuitar } from '../../backend/calls/recaps';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import type { Document, DocumentFile } from '../../records/document';
import { cambioOptimista } from '../../ui/kit';
import { useDocsHost, useDocsLists } from '../contexts';
import type { TreeItem } from '../tree/rows';

type Named = { id: number; name: string };

export interface Related {
  documents: TreeItem[];
  recaps: TreeItem[];
  canvases: TreeItem[];
  files: TreeItem[];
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

const NONE: readonly Named[] = [];

function useWrittenDuring(documentId: number) {
  const { workspaceId } = useDocsHost();
  const { getToken } = useAuth();
  const client = useQueryClient();
  const queryKey = ['meetings in which a document was written', workspaceId, documentId];
  const { data: written = NONE } = useQuery<readonly Named[]>({
    queryKey,
    queryFn: async () =>
      (await recapDocumentosListar(workspaceId, { documentId }, getToken())).recaps,
  });
  return {
    written,
    leave: (recap: Named) =>
      cambioOptimista({
        aplicar: () =>
          client.setQueryData<readonly Named[]>(queryKey, (recaps = NONE) =>
            recaps.filter(({ id }) => id !== recap.id),
          ),
        guardar: () => recapDocumentosQuitar(workspaceId, recap.id, documentId, getToken()),
        deshacer: () => client.invalidateQueries({ queryKey }),
        error: traducir('No se pudo sacar de la reunión.'),
      }),
  };
}
