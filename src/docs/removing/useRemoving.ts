import { useMemo } from 'react';
import {
  manageDocumentCollaborators,
  moveDocumentToWorkspace,
} from '../../backend/calls/documents';
import { manageTrashRestore } from '../../backend/calls/trash';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import { goneWith, useChangeItem } from '../../items/changes';
import type { TrashType } from '../../records/trash';
import { cambioOptimista, ofrecerDeshacer } from '../../ui/kit';
import type { DocsActions } from '../contexts';
import type { ItemToOpen } from '../items';
import type { SectionNow } from '../screen/sectionNow';

/** What can be taken back, by its name in the trash, and the sentence that says that it is gone. */
const IN_TRASH: Partial<Record<ItemToOpen['type'], { type: TrashType; told: () => string }>> = {
  document: { type: 'document', told: () => traducir('«{{nombre}}» eliminado') },
  canvas: { type: 'canvas', told: () => traducir('Canvas «{{nombre}}» eliminado') },
  recap: { type: 'meeting', told: () => traducir('Recap «{{nombre}}» eliminado') },
  clip: { type: 'clip', told: () => traducir('Clip «{{nombre}}» eliminado') },
};

/** Deletes items of the tree, each with what lies in it. */
export function useRemoving(
  workspaceId: string,
  now: SectionNow,
  { close, clearMultiSel }: Pick<DocsActions, 'close' | 'clearMultiSel'>,
) {
  const { getToken } = useAuth();
  const { changeItem } = useChangeItem(workspaceId);
  return useMemo((): Pick<DocsActions, 'remove' | 'moveToWorkspace'> => {
    const restore = async ({ id }: ItemToOpen, type: TrashType) => {
      await cambioOptimista({
        guardar: () => manageTrashRestore(workspaceId, type, Number(id), getToken()),
        error: traducir('No se pudo restaurar.'),
      });
      // What lay in it was loose meanwhile.
      now().recargar();
    };

    return {
      async remove(items) {
        const gone = goneWith(items, now().documents);
        close(gone.closes, items.some(({ type }) => type === 'document') ? 'first' : 'place');
        clearMultiSel();
        const results = await Promise.all(
          gone.topmost.map(({ item, ids }) =>
            changeItem({ ...item, name: nameOf(item) }, { gone: true, ids }),
          ),
        );
        const isDone = results.every(Boolean);
        const [only] = items;
        const trash = items.length === 1 && only && IN_TRASH[only.type];
        if (isDone && trash) {
          ofrecerDeshacer({
            message: trash.told().replace('{{nombre}}', nameOf(only)),
            onUndo: () => restore(only, trash.type),
          });
        }
        return isDone;
      },
      async moveToWorkspace(document, target) {
        const item = { type: 'document', id: document.id } as const;
        const { closes, topmost } = goneWith([item], now().documents);
        const [gone] = topmost;
        if (!gone || target === workspaceId) return false;
        close(closes);
        const save = async () => {
          const token = getToken();
          return document.shared
            ? manageDocumentCollaborators(document.id, null, 0, token, target)
            : moveDocumentToWorkspace(document.id, target, token);
        };
        const error = traducir('No se pudo mover el documento.');
        return changeItem(item, { gone: true, ids: gone.ids, save }, error);
      },
    };
  }, [getToken, workspaceId, now, close, clearMultiSel, changeItem]);
}

const nameOf = ({ type, name }: ItemToOpen): string =>
  name || (type === 'document' ? traducir('Documento') : traducir('Sin título'));
