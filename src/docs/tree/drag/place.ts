import type { Document } from '../../../records/document';
import { documentTree } from '../../../records/documentTree';
import type { Parent } from '../../contexts';
import { parentOfItem, type TreeItem } from '../rows';

export type DropPosition = 'before' | 'inside' | 'after';

/** A document's row, or the room below the last one. */
export type DropTarget = { id: number; position: DropPosition } | 'root';

export interface Place {
  parent: Parent;
  order?: number;
}

const STEP = 1000;
const orderOf = ({ order }: Pick<Document, 'order'>) => order ?? 0;

/** Where in a row the pointer is: documents go between others too, anything else only into one. */
export function positionIn(
  { top, height }: { top: number; height: number },
  y: number,
  { type }: Pick<TreeItem, 'type'>,
): DropPosition {
  const part = (y - top) / height;
  if (type !== 'document' || (part >= 0.25 && part <= 0.75)) return 'inside';
  return part < 0.25 ? 'before' : 'after';
}

/**
 * Where an item lies after it was dropped there, or null where it can't: a document doesn't go into itself,
 * and what others share is theirs to arrange. Only its root has a place among the person's own documents.
 */
export function placeAt(
  item: TreeItem,
  target: DropTarget,
  documents: readonly Document[],
): Place | null {
  const { type, record } = item;
  const isTheirs =
    'shared' in record && record.shared && !('is_shared_root' in record && record.is_shared_root);
  if (isTheirs) return null;
  if (target === 'root') {
    if (type !== 'document' || record.parent_document_id === null) return null;
    return { parent: null, order: lastOrder(siblingsIn(documents, null, record.id)) };
  }
  const over = documents.find(({ id }) => id === target.id);
  if (!over) return null;
  const parent = target.position === 'inside' ? over.id : over.parent_document_id;
  if (documents.some(({ id, shared }) => id === parent && shared)) return null;
  if (type === 'file' && record.workspace_id !== over.workspace_id) return null;
  if (type !== 'document') {
    return parent === null || parent === parentOfItem(item) ? null : { parent };
  }
  if (documentTree(documents).subtree(record.id).has(String(over.id))) return null;

  const siblings = siblingsIn(documents, parent, record.id);
  const at = siblings.indexOf(over);
  const [first, before, after] = [siblings[0], siblings[at - 1], siblings[at + 1]];
  if (target.position === 'before' && first) {
    return { parent, order: before ? between(before, over) : orderOf(first) - STEP };
  }
  const isLast = target.position === 'inside' || !after;
  return { parent, order: isLast ? lastOrder(siblings) : between(over, after) };
}

const siblingsIn = (documents: readonly Document[], parent: Parent, dragged: number) =>
  documents
    .filter(({ id, parent_document_id }) => id !== dragged && parent_document_id === parent)
    .toSorted((a, b) => orderOf(a) - orderOf(b));

function lastOrder(siblings: readonly Document[]): number {
  const last = siblings.at(-1);
  return last ? orderOf(last) + STEP : 0;
}

const between = (a: Document, b: Document) => (orderOf(a) + orderOf(b)) / 2;
