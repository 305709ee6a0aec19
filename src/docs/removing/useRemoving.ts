import { useMemo } from 'react';
import {
  manageDocumentCollaborators,
  moveDocumentToWorkspace,
} from '../../backend/calls/documents';
import { deleteItem } from '../../backend/calls/items';
import { manageTrashRestore } from '../../backend/calls/trash';
import { useAuth } from '../../backend/session';
import { flushTypedTexts } from '../../backend/typedText';
import { traducir } from '../../i18n';
import type { TrashType } from '../../records/trash';
import { cambioOptimista, ofrecerDeshacer } from '../../ui/kit';
import type { DocsActions } from '../contexts';
import type { ItemToOpen } from '../items';
import { removeFile, removeItem, restoreItem } from '../lists/changes';
import { useChangeItem } from '../lists/useChangeItem';
import type { SectionNow } from '../screen/sectionNow';
import { goneWith } from './goneWith';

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
  const { changeItem, changeFile } = useChangeItem(workspaceId);
  return useMemo((): Pick<DocsActions, 'remove' | 'moveToWorkspace'> => {
    // Nothing may be written into an item once it is gone: what is typed is saved first.
    const save = (item: ItemToOpen) =>
      deleteItem(item, item.file?.workspace_id || workspaceId, getToken());

    const restore = async (item: ItemToOpen, type: TrashType) => {
      const bringBack = () => manageTrashRestore(workspaceId, type, Number(item.id), getToken());
      await cambioOptimista({
        guardar: () => changeItem(item, restoreItem(item.id), bringBack),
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
            cambioOptimista({
              guardar: () =>
                item.type === 'file'
                  ? changeFile(item.id, removeFile(item.id), () => save(item))
                  : changeItem(item, removeItem(item.id, ids), () => save(item), flushTypedTexts),
              error: traducir('No se pudo eliminar «{{nombre}}».', { nombre: nameOf(item) }),
            }),
          ),
        );
        const isDone = results.every(({ ok }) => ok);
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
        const move = async () => {
          const token = getToken();
          return document.shared
            ? manageDocumentCollaborators(document.id, null, 0, token, target)
            : moveDocumentToWorkspace(document.id, target, token);
        };
        const { ok } = await cambioOptimista({
          guardar: () => changeItem(item, removeItem(document.id, gone.ids), move, flushTypedTexts),
          error: traducir('No se pudo mover el documento.'),
        });
        return ok;
      },
    };
  }, [getToken, workspaceId, now, close, clearMultiSel, changeItem, changeFile]);
}

const nameOf = ({ type, name }: ItemToOpen): string =>
  name || (type === 'document' ? traducir('Documento') : traducir('Sin título'));
