import { useMemo } from 'react';
import { manageDocumentCollaborators, updateDocumentRequest } from '../../backend/calls/documents';
import { moverItemACarpeta } from '../../backend/calls/folders';
import { renameItem } from '../../backend/calls/items';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import type { DocumentFile } from '../../records/document';
import { cambioOptimista } from '../../ui/kit';
import type { DocsActions, Parent } from '../contexts';
import type { ItemRef } from '../items';
import type { SectionNow } from '../screen/sectionNow';
import { findFile, patchItem, patchRow, putFile } from './changes';
import { nameIn } from './find';
import { useChangeItem } from './useChangeItem';

/** Names and places of what is in the tree. */
export function useItemChanges(workspaceId: string, now: SectionNow) {
  const { getToken } = useAuth();
  const { changeItem, changeFile } = useChangeItem(workspaceId);
  return useMemo((): Pick<DocsActions, 'rename' | 'place'> => {
    const patchFile = async (
      item: ItemRef,
      fields: Partial<DocumentFile>,
      save: (owner: string) => Promise<unknown>,
    ) => {
      const file = findFile(now().documents, item.id);
      if (file) {
        const change = putFile({ ...file, ...fields });
        return changeFile(item.id, change, () => save(file.workspace_id));
      }
      return changeItem(item, patchRow(item.id, fields), () => save(workspaceId));
    };

    const savePlace = ({ type, id }: ItemRef, parent: Parent, order?: number): Promise<unknown> => {
      const token = getToken();
      if (type !== 'document') {
        return moverItemACarpeta({ tipo: type, id }, parent, workspaceId, token);
      }
      const document = now().documents.find((each) => each.id === id);
      // What others shared lies in their tree, and in each person's own where that person puts it.
      if (document?.is_shared_root) {
        const place = order ?? document.order;
        return manageDocumentCollaborators(document.id, parent, place, token, workspaceId);
      }
      const fields = { parent_document_id: parent, ...(order !== undefined && { order }) };
      return updateDocumentRequest(workspaceId, Number(id), fields, token);
    };

    return {
      async rename(item, name) {
        const file_name = name.trim();
        if (!file_name || file_name === nameIn(now(), item)) return false;
        const { ok } = await cambioOptimista({
          guardar: () =>
            item.type === 'file'
              ? patchFile(item, { file_name }, (owner) =>
                  renameItem(item, file_name, owner, getToken()),
                )
              : changeItem(item, patchItem(item, { name: file_name }), () =>
                  renameItem(item, file_name, workspaceId, getToken()),
                ),
          error: traducir('No se pudo cambiar el nombre.'),
        });
        return ok;
      },
      async place(item, parent, order) {
        const patch = { parent_document_id: parent, ...(order !== undefined && { order }) };
        const save = () => savePlace(item, parent, order);
        const { ok } = await cambioOptimista({
          guardar: () =>
            item.type === 'file'
              ? patchFile(item, { document_id: parent }, save)
              : changeItem(item, patchItem(item, patch), save),
          error: notMoved(item),
        });
        return ok;
      },
    };
  }, [getToken, workspaceId, now, changeItem, changeFile]);
}

function notMoved({ type }: ItemRef): string {
  if (type === 'document') return traducir('No se pudo mover el documento.');
  return type === 'file' ? traducir('No se pudo mover el archivo.') : traducir('No se pudo mover.');
}
