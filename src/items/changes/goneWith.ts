import type { Document, DocumentFile } from '../../records/document';
import { documentTree } from '../../records/documentTree';
import { type ItemRef, keyOf } from './item';

/**
 * What goes when items are deleted: each with the ids of all that its list loses, without those that lie
 * below another one of them; and the tabs that close.
 */
export function goneWith<Item extends ItemRef>(
  items: readonly Item[],
  documents: readonly Pick<Document, 'id' | 'parent_document_id' | 'name'>[],
) {
  const tree = documentTree(documents);
  const withIds = items.map((item) => ({
    item,
    ids: item.type === 'document' ? tree.subtree(item.id) : new Set([String(item.id)]),
  }));
  const isBelow = ({ type, id }: ItemRef) =>
    type === 'document' &&
    withIds.some(
      ({ item, ids }) => item.type === 'document' && item.id !== id && ids.has(String(id)),
    );
  const keys = new Set(
    withIds.flatMap(({ item: { type }, ids }) => [...ids].map((id) => keyOf({ type, id }))),
  );
  return {
    topmost: withIds.filter(({ item }) => !isBelow(item)),
    closes: (tab: ItemRef & { file?: DocumentFile }): boolean =>
      keys.has(keyOf(tab)) ||
      (tab.type === 'file' && keys.has(`document:${tab.file?.document_id}`)),
  };
}
