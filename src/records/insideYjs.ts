import * as Y from 'yjs';
import { NO_TEXT } from './coediting';

/**
 * What the co-editing library keeps to itself, and only we read: of which pieces a shared text and a change of
 * it consist. It is all here, to be mended in one place when the library changes.
 */

/** What a change takes out of a text. */
export type Taken = Parameters<typeof Y.isDeleted>[0];

export const takenBy = (change: Uint8Array): Taken => Y.decodeUpdate(change).ds;

type Piece = Pick<Y.AbstractType<unknown>, '_item'>;

/** Whether a piece of a text is no longer part of it. */
export const isGone = ({ _item }: Piece): boolean => _item?.deleted ?? false;

export const isTakenOut = ({ _item }: Piece, taken: Taken): boolean =>
  _item !== null && Y.isDeleted(taken, _item.id);

/** The letters that stand in a piece, with who wrote them. */
export function* writtenIn(piece: Y.XmlText, taken: Taken) {
  for (let item = piece._start; item; item = item.right) {
    if (item.deleted || !(item.content instanceof Y.ContentString)) continue;
    const { client, clock } = item.id;
    for (const [index, sign] of item.content.str.split('').entries()) {
      const id = Y.createID(client, clock + index);
      yield { sign, id, isTaken: Y.isDeleted(taken, id) };
    }
  }
}

type Structs = Iterable<Y.Item | Y.GC | Y.Skip>;

export const structsOf = (doc: Y.Doc): Structs => [...doc.store.clients.values()].flat();
export const structsIn = (change: Uint8Array): Structs => Y.decodeUpdate(change).structs;

/** The kinds of nodes and marks that these pieces name. */
export function namedIn(structs: Structs): { nodes: string[]; marks: string[] } {
  const named = { nodes: [] as string[], marks: [] as string[] };
  for (const struct of structs) {
    if (!(struct instanceof Y.Item) || struct.deleted) continue;
    const { content } = struct;
    if (content instanceof Y.ContentType && content.type instanceof Y.XmlElement) {
      named.nodes.push(content.type.nodeName);
    }
    if (content instanceof Y.ContentFormat) named.marks.push(content.key);
  }
  return named;
}

/** A line as it was until a change came in. */
export interface FormerLine {
  /** Of its block; a cell of a table has none. */
  id: string | undefined;
  /** Of the nearest block above that is still there. */
  idAbove: string | undefined;
  /** The block is there and has another line now. */
  isRenamed: boolean;
  letters: { sign: string; id: Y.ID; isGone: boolean }[];
}

/**
 * The lines that a change takes out, or in whose place it puts another one. They can be read as long as the change's
 * observers haven't been called.
 */
export function formerLines(transaction: Y.Transaction): FormerLine[] {
  const { deleteSet, beforeState, changed } = transaction;
  const isOld = ({ client, clock }: Y.ID) => clock < (beforeState.get(client) ?? 0);
  const wasThere = (item: Y.Item) =>
    isOld(item.id) && (!item.deleted || Y.isDeleted(deleteSet, item.id));

  const lines = new Set<Y.XmlElement>();
  Y.iterateDeletedStructs(transaction, deleteSet, (struct) => {
    const piece = struct instanceof Y.Item && isOld(struct.id) && typeOf(struct);
    if (piece instanceof Y.XmlText && piece.parent instanceof Y.XmlElement) lines.add(piece.parent);
  });
  for (const [block, keys] of changed) {
    const isNamed = block instanceof Y.XmlElement && keys.has('id') && !isGone(block);
    if (isNamed) for (const line of elementsOf(block)) lines.add(line);
  }

  const idBefore = (block: Y.XmlElement): string | undefined => {
    let item = block._map.get('id') ?? null;
    while (item && !isOld(item.id)) item = item.left;
    return item?.content.getContent().at(-1);
  };
  const lettersBefore = (line: Y.XmlElement) =>
    itemsOf(line)
      .filter(wasThere)
      .flatMap((item) => {
        const piece = typeOf(item);
        if (!(piece instanceof Y.XmlText))
          return { sign: NO_TEXT, id: item.id, isGone: item.deleted };
        return itemsOf(piece).filter(wasThere).flatMap(lettersIn);
      });
  return [...lines].flatMap((line) => {
    const { parent } = line;
    if (!(parent instanceof Y.XmlElement)) return [];
    const id = idBefore(parent);
    const isRenamed = !isGone(parent) && parent.getAttribute('id') !== id;
    return { id, idAbove: idAbove(parent), isRenamed, letters: lettersBefore(line) };
  });
}

const typeOf = ({ content }: Y.Item) => (content instanceof Y.ContentType ? content.type : null);

function itemsOf({ _start }: Pick<Y.AbstractType<unknown>, '_start'>): Y.Item[] {
  const items: Y.Item[] = [];
  for (let item = _start; item; item = item.right) items.push(item);
  return items;
}

const elementsOf = (block: Y.XmlElement) =>
  block.toArray().filter((child) => child instanceof Y.XmlElement);

function lettersIn({ content, id: { client, clock }, deleted }: Y.Item) {
  const signs = content instanceof Y.ContentString ? content.str.split('') : [];
  return signs.map((sign, index) => ({
    sign,
    id: Y.createID(client, clock + index),
    isGone: deleted,
  }));
}

function idAbove({ _item, parent }: Y.XmlElement): string | undefined {
  for (let item = _item?.left; item; item = item.left) {
    const block = item.deleted ? null : typeOf(item);
    if (block instanceof Y.XmlElement && block.getAttribute('id')) return block.getAttribute('id');
  }
  if (!(parent instanceof Y.XmlElement)) return undefined;
  return (isGone(parent) ? undefined : parent.getAttribute('id')) ?? idAbove(parent);
}

/** Takes a letter out, wherever it stands by now. */
export function removeLetter({ store }: Y.Doc, id: Y.ID): void {
  const item = Y.getItem(store, id);
  if (!(item instanceof Y.Item) || item.deleted || !(item.parent instanceof Y.XmlText)) return;
  let at = id.clock - item.id.clock;
  for (let before = item.left; before; before = before.left) {
    if (!before.deleted && before.countable) at += before.length;
  }
  item.parent.delete(at, 1);
}
