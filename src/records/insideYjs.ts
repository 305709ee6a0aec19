import * as Y from 'yjs';
import { NO_TEXT } from './coediting';

/**
 * What the co-editing library keeps to itself, and only we read: of which pieces a shared text and a change of
 * it consist. It is all here, to be mended in one place when the library changes.
 */

/** What a change takes out of a text. */
export type Taken = Parameters<typeof Y.isDeleted>[0];

export const takenBy = (change: Uint8Array): Taken => Y.decodeUpdate(change).ds;

/** A change that takes out nothing but what is gone already: it says that somebody has heard of that. */
export const naming = (taken: Taken): Uint8Array => Uint8Array.of(0, ...namesOf(taken));

/** As a snapshot begins with them, and ends with nothing where it knows of no letters. */
const namesOf = (taken: Taken): Uint8Array =>
  Y.encodeSnapshot(Y.createSnapshot(taken, new Map())).subarray(0, -1);

/**
 * A text that names nothing as taken out but what `named` does. By itself it names all that is gone, also letters that
 * went along with a line before anybody had heard of them: then nobody would put them back.
 */
export function namingOnly(state: Uint8Array, named: Uint8Array | undefined): Uint8Array {
  const text = state.subarray(0, state.length - namesOf(takenBy(state)).length);
  const names = named ? namesOf(takenBy(named)) : [0];
  const whole = new Uint8Array(text.length + names.length);
  whole.set(text);
  whole.set(names, text.length);
  return whole;
}

export function lettersAsTaken(letters: readonly Y.ID[]): Taken {
  const taken = Y.createDeleteSet();
  for (const { client, clock } of letters) {
    const own = taken.clients.get(client) ?? [];
    own.push({ clock, len: 1 });
    taken.clients.set(client, own);
  }
  return Y.mergeDeleteSets([taken]);
}

/** Has a change say that whoever makes it has taken care of letters that are gone already. */
export function nameDeleted({ deleteSet }: Y.Transaction, letters: readonly Y.ID[]): void {
  for (const [client, own] of lettersAsTaken(letters).clients) {
    deleteSet.clients.set(client, [...(deleteSet.clients.get(client) ?? []), ...own]);
  }
}

/** A change together with those that came before what they refer to, and have waited for it. */
export function withWaiting({ store }: Y.Doc, change: Uint8Array): Uint8Array {
  const waiting = [store.pendingStructs?.update, store.pendingDs].filter((one) => one != null);
  return waiting.length > 0
    ? Y.mergeUpdates([...waiting.map(Y.convertUpdateFormatV2ToV1), change])
    : change;
}

type Piece = Pick<Y.AbstractType<unknown>, '_item'>;

/** Whether a piece of a text is no longer part of it. */
export const isGone = ({ _item }: Piece): boolean => _item?.deleted ?? false;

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
 * observers haven't been called, and later in a text that forgets nothing: letters that came too late then count as
 * if they had been there.
 */
export function formerLines(
  transaction: Y.Transaction,
  isLate: (letter: Y.ID) => boolean = () => false,
): FormerLine[] {
  const { deleteSet, beforeState, changed } = transaction;
  const isOld = ({ client, clock }: Y.ID) => clock < (beforeState.get(client) ?? 0);
  const wasThere = (id: Y.ID, isGone: boolean) =>
    isLate(id) || (isOld(id) && (!isGone || Y.isDeleted(deleteSet, id)));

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
      .filter(({ id, deleted }) => wasThere(id, deleted))
      .flatMap((item) => {
        const piece = typeOf(item);
        if (!(piece instanceof Y.XmlText))
          return { sign: NO_TEXT, id: item.id, isGone: item.deleted };
        return itemsOf(piece)
          .flatMap(lettersIn)
          .filter(({ id, isGone }) => wasThere(id, isGone));
      });
  return [...lines].flatMap((line) => {
    const { parent } = line;
    if (!(parent instanceof Y.XmlElement)) return [];
    const id = idBefore(parent);
    const isRenamed = !isGone(parent) && parent.getAttribute('id') !== id;
    return { id, idAbove: idAbove(parent), isRenamed, letters: lettersBefore(line) };
  });
}

/**
 * Lines that a change has broken in two: one half stayed, the other was written anew in a block of its own. Each is
 * told as that half, together with letters that were typed there meanwhile and stayed behind. To be read in a text that
 * forgets nothing.
 */
export function brokenLines({ deleteSet, beforeState, afterState, changed }: Y.Transaction) {
  const isIn = (state: Map<number, number>, { client, clock }: Y.ID) =>
    clock < (state.get(client) ?? 0);
  const halves: FormerLine[] = [];
  for (const [piece] of changed) {
    const block = piece instanceof Y.XmlText && !isGone(piece) && piece.parent?.parent;
    if (!(block instanceof Y.XmlElement)) continue;
    const strays = new Set<string>();
    /** Whoever writes before a letter that came with the break knows of that. */
    const isOld = ({ rightOrigin }: Y.Item) => !rightOrigin || isIn(beforeState, rightOrigin);
    const letters = itemsOf(piece).flatMap((item) =>
      lettersIn(item).filter(({ id, isGone }, index) => {
        if (isGone) return isIn(beforeState, id) && Y.isDeleted(deleteSet, id);
        const before = index > 0 ? Y.createID(id.client, id.clock - 1) : item.origin;
        const isStray =
          before !== null &&
          ((Y.isDeleted(deleteSet, before) && isOld(item)) || strays.has(nameOf(before)));
        if (isStray) strays.add(nameOf(id));
        return isStray;
      }),
    );
    const taken = signsOf(letters.filter(({ isGone }) => isGone));
    if (strays.size === 0 || !taken.trim()) continue;
    const isHalf = (other: Y.XmlElement) => {
      const written = elementsOf(other)
        .flatMap(itemsOf)
        .flatMap((item) => {
          const text = typeOf(item);
          return text instanceof Y.XmlText ? itemsOf(text).flatMap(lettersIn) : [];
        });
      return signsOf(written.filter(({ id }) => isIn(afterState, id))) === taken;
    };
    const half = besides(block).find(
      (other) => other._item && !isIn(beforeState, other._item.id) && isHalf(other),
    );
    const id = half?.getAttribute('id');
    // Whoever breaks a line and goes on writing may do so in the half that stayed.
    const isByOther = letters.some(
      (letter) => !letter.isGone && letter.id.client !== half?._item?.id.client,
    );
    if (id && isByOther) halves.push({ id, idAbove: undefined, isRenamed: true, letters });
  }
  return halves;
}

const nameOf = ({ client, clock }: Y.ID) => `${client}-${clock}`;
const signsOf = (letters: FormerLine['letters']) => letters.map(({ sign }) => sign).join('');

/** The nearest block on each side that is still there. */
function besides({ _item }: Y.XmlElement): Y.XmlElement[] {
  return (['left', 'right'] as const).flatMap((side) => {
    let item = _item?.[side];
    while (item?.deleted) item = item[side];
    const other = item && typeOf(item);
    return other instanceof Y.XmlElement ? [other] : [];
  });
}

/**
 * The pieces that were put into a text, as they are now: where one was taken out and put back since, another one is in
 * its place. What has grown together with others is parted from them.
 */
export function piecesNow(inserted: Taken, transaction: Y.Transaction): Set<Y.Item> {
  const { store } = transaction.doc;
  function* partsAt({ client, clock }: Y.ID, length: number): Iterable<Y.Item> {
    for (let done = 0; done < length; ) {
      const item = Y.getItemCleanStart(transaction, Y.createID(client, clock + done));
      const end = Math.min(done + item.length, length);
      if (end - done < item.length) {
        Y.getItemCleanEnd(transaction, store, Y.createID(client, clock + end - 1));
      }
      if (item.redone) yield* partsAt(item.redone, end - done);
      else yield item;
      done = end;
    }
  }
  const ranges = [...inserted.clients].flatMap(([client, all]) =>
    all.flatMap(({ clock, len }) => [...partsAt(Y.createID(client, clock), len)]),
  );
  return new Set(ranges);
}

export const typeOf = ({ content }: Y.Item) =>
  content instanceof Y.ContentType ? content.type : null;

export function itemsOf({ _start }: Pick<Y.AbstractType<unknown>, '_start'>): Y.Item[] {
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

export function idAbove({ _item, parent }: Y.XmlElement): string | undefined {
  for (let item = _item?.left; item; item = item.left) {
    const block = item.deleted ? null : typeOf(item);
    if (block instanceof Y.XmlElement && block.getAttribute('id')) return block.getAttribute('id');
  }
  if (!(parent instanceof Y.XmlElement)) return undefined;
  return (isGone(parent) ? undefined : parent.getAttribute('id')) ?? idAbove(parent);
}

/**
 * Puts words right behind what stands before a place. By itself the library puts them behind all that was ever taken out
 * there, too, and what comes back of that would part them from what they were written behind.
 */
export function insertBehind(text: Y.XmlText, at: number, words: string): void {
  let [left, rest]: [Y.Item | null, number] = [null, at];
  for (let item = text._start; item && rest > 0; item = item.right) {
    if (item.deleted || !item.countable) continue;
    left = item;
    rest -= item.length;
  }
  const right = left ? left.right : text._start;
  let next = right;
  while (next?.deleted) next = next.right;
  const { doc } = text;
  // What words look like is up to the library.
  if (!doc || rest < 0 || !right?.deleted || next?.countable === false) {
    text.insert(at, words);
    return;
  }
  doc.transact((transaction) => {
    const id = Y.createID(doc.clientID, Y.getState(doc.store, doc.clientID));
    const content = new Y.ContentString(words);
    const item = new Y.Item(id, left, left?.lastId ?? null, right, right.id, text, null, content);
    item.integrate(transaction, 0);
    // The library remembers places that have moved by it.
    text._searchMarker?.splice(0);
  });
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
