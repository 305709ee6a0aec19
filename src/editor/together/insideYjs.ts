import * as Y from 'yjs';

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
      yield { sign, client, isTaken: Y.isDeleted(taken, Y.createID(client, clock + index)) };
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
