import { type QueryClient, useQueryClient } from '@tanstack/react-query';
import { useMemo } from 'react';
import { moverItemACarpeta } from '../../backend/calls/folders';
import { deleteItem, renameItem } from '../../backend/calls/items';
import { changeRows, DOCUMENTS, type List } from '../../backend/lists';
import { useAuth } from '../../backend/session';
import { changeInTurn, enSuTurno } from '../../backend/turns';
import { flushTypedTexts } from '../../backend/typedText';
import { traducir } from '../../i18n';
import { cambioOptimista } from '../../ui/kit';
import { FIELDS } from '../fields';
import type { TipoDeItem } from '../folder';
import { type ItemRef, keyOf } from './item';
import { LISTS } from './lists';
import { type ListChange, patchFile, patchRow, removeFile, removeRow } from './patches';

type Save = () => Promise<unknown>;

/** What happens to an item. Without `save` it is saved as its kind usually is. */
export type ItemChange =
  | { name: string; save?: Save }
  /** The document that it lies in, or null for none; with an order, the place among its siblings. */
  | { folder: number | null; order?: number | undefined; save?: Save | undefined }
  /** It leaves its lists, to the trash where there is one for it. A document takes along what `ids` says. */
  | { gone: true; ids?: ReadonlySet<string>; save?: Save }
  /** Anything else, by the names that its record has for it. */
  | { fields: object; save: Save };

/** The name is for the sentence that says what couldn't be done. */
type NamedItem = ItemRef & { name?: string | undefined };

/**
 * Changes an item in every list that has it. Changes of one item are saved one after the other, whatever
 * section they come from: the last one stays.
 */
export function useChangeItem(workspaceId: string) {
  const client = useQueryClient();
  const { getToken } = useAuth();
  return useMemo(() => {
    const saveAsUsual = (item: ItemRef, change: ItemChange) => {
      if ('name' in change) return renameItem(item, change.name, workspaceId, getToken());
      if ('folder' in change) {
        const ref = { tipo: item.type, id: item.id };
        return moverItemACarpeta(ref, change.folder, workspaceId, getToken());
      }
      return deleteItem(item, workspaceId, getToken());
    };

    /** Throws where it can't be saved. The lists are then as they were. */
    const saveItem = async (item: ItemRef, change: ItemChange): Promise<void> => {
      const save = () =>
        change.save
          ? enSuTurno(keyOf(item), change.save)
          : changeInTurn(keyOf(item), () => saveAsUsual(item, change));
      // Nothing may be written into an item once it is gone. What is typed may be its name, which takes a turn.
      const saveAfterWords = () => flushTypedTexts().then(save);
      await changeLists(
        client,
        workspaceId,
        item,
        change,
        'gone' in change ? saveAfterWords : save,
      );
    };

    return {
      saveItem,
      /** Says so where it can't be saved. Answers whether it was. */
      async changeItem(item: NamedItem, change: ItemChange, error = notDone(item, change)) {
        return (await cambioOptimista({ guardar: () => saveItem(item, change), error })).ok;
      },
    };
  }, [client, workspaceId, getToken]);
}

/** Shows a change wherever the item stands, and saves it once. */
async function changeLists(
  client: QueryClient,
  workspaceId: string,
  item: ItemRef,
  change: ItemChange,
  save: Save,
) {
  let saving: Promise<unknown> | undefined;
  const saveOnce = () => {
    saving ??= save();
    return saving;
  };
  const changeIn = <Row>(list: List<Row>, shown: ListChange<Row>) =>
    // Whoever saves a change tells of it, and the lists are read again.
    changeRows(client, list, workspaceId, { ...shown, save: saveOnce, readsLater: true });
  const inRow = changeOfRow(item, change);
  const lists = LISTS[item.type].map((list) => changeIn(list, inRow));
  if (item.type === 'file') lists.push(changeIn(DOCUMENTS, changeOfFile(item, change)));
  await Promise.all(lists);
}

function changeOfRow({ type, id }: ItemRef, change: ItemChange) {
  if ('gone' in change) return removeRow(id, change.ids ?? new Set([String(id)]));
  return patchRow(id, patchOf(type, change));
}

function changeOfFile({ type, id }: ItemRef, change: ItemChange) {
  if ('gone' in change) return removeFile(id);
  return patchFile(id, patchOf(type, change));
}

/** By the names that the records of its kind have for them. */
function patchOf(type: TipoDeItem, change: Exclude<ItemChange, { gone: true }>): object {
  if ('fields' in change) return change.fields;
  const { name, folder } = FIELDS[type];
  if ('name' in change) return { [name]: change.name };
  return { [folder]: change.folder, ...(change.order !== undefined && { order: change.order }) };
}

function notDone({ type, name }: NamedItem, change: ItemChange): string | undefined {
  if ('name' in change) return traducir('No se pudo cambiar el nombre.');
  if ('folder' in change) return NOT_MOVED[type]();
  if ('fields' in change) return undefined;
  const nombre = name || traducir('Sin título');
  return traducir('No se pudo eliminar «{{nombre}}».', { nombre });
}

const NOT_MOVED: Record<TipoDeItem, () => string> = {
  document: () => traducir('No se pudo mover el documento.'),
  recap: () => traducir('No se pudo mover el recap.'),
  canvas: () => traducir('No se pudo mover el canvas.'),
  clip: () => traducir('No se pudo mover el clip.'),
  file: () => traducir('No se pudo mover el archivo.'),
  artifact: () => traducir('No se pudo mover el artefacto.'),
};
