import { useMemo } from 'react';
import { manageDocumentCollaborators, updateDocumentRequest } from '../../backend/calls/documents';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import { useChangeItem } from '../../items/changes';
import { useTellSeen } from '../../items/seen';
import type { DocsActions, Parent } from '../contexts';
import type { ItemRef } from '../items';
import type { SectionNow } from '../screen/sectionNow';
import { nameIn, placeIn } from './find';

/** Names and places of what is in the tree. */
export function useItemChanges(workspaceId: string, now: SectionNow) {
  const { getToken } = useAuth();
  const { changeItem } = useChangeItem(workspaceId);
  const tellSeen = useTellSeen(workspaceId);
  return useMemo((): Pick<DocsActions, 'rename' | 'place'> => {
    const placeDocument = (id: ItemRef['id'], parent: Parent, order?: number) => {
      const document = now().documents.find((each) => each.id === id);
      // What others shared lies in their tree, and in each person's own where that person puts it.
      if (document?.is_shared_root) {
        const place = order ?? document.order;
        return manageDocumentCollaborators(document.id, parent, place, getToken(), workspaceId);
      }
      const fields = { parent_document_id: parent, ...(order !== undefined && { order }) };
      return updateDocumentRequest(workspaceId, Number(id), fields, getToken());
    };

    const put: DocsActions['place'] = (item, folder, order) => {
      const { type, id } = item;
      if (type === 'document') {
        const save = () => placeDocument(id, folder, order);
        return changeItem(item, { folder, order, save });
      }
      const error = type === 'file' ? undefined : traducir('No se pudo mover.');
      return changeItem(item, { folder, order }, error);
    };

    return {
      async rename(item, typed) {
        const name = typed.trim();
        if (!name || name === nameIn(now(), item)) return false;
        return changeItem(item, { name });
      },
      async place(item, folder, order) {
        const { documents, ...lists } = now();
        const name = nameIn({ documents, ...lists }, item) ?? '';
        const before = placeIn({ documents, ...lists }, item);
        const isPut = await put(item, folder, order);
        const onUndo = () => put(item, before.parent, before.order);
        const moved = { ...item, name, from: before.parent, to: folder, documents, onUndo };
        if (isPut) void tellSeen(moved);
        return isPut;
      },
    };
  }, [getToken, workspaceId, now, changeItem, tellSeen]);
}
