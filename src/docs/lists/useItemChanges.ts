import { useQueryClient } from '@tanstack/react-query';
import { useMemo } from 'react';
import { updateCanvas } from '../../backend/calls/canvases';
import { manageDocumentCollaborators, updateDocumentRequest } from '../../backend/calls/documents';
import { renameDocumentFile } from '../../backend/calls/files';
import { moverItemACarpeta } from '../../backend/calls/folders';
import { updateMeeting } from '../../backend/calls/recaps';
import { changeRows, DOCUMENTS } from '../../backend/lists';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import { cambioOptimista } from '../../ui/kit';
import type { DocsActions, DocsLists, Parent } from '../contexts';
import type { ItemRef } from '../items';
import { filesOf, type ItemPatch, patchFile, patchItem } from './changes';
import { DOC_CANVASES, DOC_MEETINGS } from './lists';

/** Names and places of what is in the tree. `lists` answers what is shown now. */
export function useItemChanges(workspaceId: string, lists: () => DocsLists) {
  const client = useQueryClient();
  const { getToken } = useAuth();
  return useMemo((): Pick<DocsActions, 'rename' | 'place'> => {
    const change = ({ type, id }: ItemRef, patch: ItemPatch, save: () => Promise<unknown>) => {
      if (type === 'canvas') {
        return changeRows(client, DOC_CANVASES, workspaceId, { apply: patchItem(id, patch), save });
      }
      if (type === 'recap') {
        return changeRows(client, DOC_MEETINGS, workspaceId, { apply: patchItem(id, patch), save });
      }
      const apply = type === 'file' ? patchFile(id, patch) : patchItem(id, patch);
      return changeRows(client, DOCUMENTS, workspaceId, { apply, save });
    };

    const saveName = ({ type, id }: ItemRef, name: string): Promise<unknown> => {
      const token = getToken();
      if (type === 'canvas') return updateCanvas(workspaceId, Number(id), { name }, token);
      if (type === 'recap') return updateMeeting(id, { name }, token);
      if (type === 'document') {
        return updateDocumentRequest(workspaceId, Number(id), { name }, token);
      }
      return renameDocumentFile(id, workspaceOfFile(id), name, token);
    };

    const workspaceOfFile = (id: ItemRef['id']) =>
      lists()
        .documents.flatMap(filesOf)
        .find((file) => String(file.id) === String(id))?.workspace_id ?? workspaceId;

    const savePlace = (item: ItemRef, parent: Parent, order?: number): Promise<unknown> => {
      const token = getToken();
      if (item.type !== 'document')
        return moverItemACarpeta(toMove(item), parent, workspaceId, token);
      const id = Number(item.id);
      const document = lists().documents.find((each) => each.id === id);
      // What others shared lies in their tree, and in each person's own where that person puts it.
      if (document?.is_shared_root) {
        const place = order ?? document.order;
        return manageDocumentCollaborators(id, parent, place, token, workspaceId);
      }
      const fields = { parent_document_id: parent, ...(order !== undefined && { order }) };
      return updateDocumentRequest(workspaceId, id, fields, token);
    };

    return {
      async rename(item, name) {
        const wanted = name.trim();
        if (!wanted) return false;
        const { ok } = await cambioOptimista({
          guardar: () => change(item, { name: wanted }, () => saveName(item, wanted)),
          error: traducir('No se pudo cambiar el nombre.'),
        });
        return ok;
      },
      async place(item, parent, order) {
        const patch = { parent_document_id: parent, ...(order !== undefined && { order }) };
        const { ok } = await cambioOptimista({
          guardar: () => change(item, patch, () => savePlace(item, parent, order)),
          error: notMoved(item),
        });
        return ok;
      },
    };
  }, [client, getToken, workspaceId, lists]);
}

const toMove = ({ type: tipo, id }: ItemRef) => ({ tipo, id });

function notMoved({ type }: ItemRef): string {
  if (type === 'document') return traducir('No se pudo mover el documento.');
  return type === 'file' ? traducir('No se pudo mover el archivo.') : traducir('No se pudo mover.');
}
