import type { Node, ResolvedPos } from 'prosemirror-model';
import * as Y from 'yjs';
import { insertBehind } from '../../records/insideYjs';
import { changeOfText, type TextChange } from '../../records/textChange';

/** What an editor shows of a shared text. */
export interface Shown {
  /** For each piece, until it was changed. */
  before: ReadonlyMap<unknown, unknown>;
  /** The pieces that hold a change. */
  changed: Set<unknown>;
  caret?: ResolvedPos;
}

/**
 * Has what is written in a line, or in the cells of a table, stand where the cursor was, and before the words whose place it
 * takes. By itself the library takes a letter for the same one of a colleague beside it, and puts words behind those that
 * they replace, just where a colleague may be going on with the line: each would tear the other's words.
 */
export function placeWords(piece: unknown, node: Node | null, shown: Shown) {
  const isSame = piece instanceof Y.XmlElement && piece.nodeName === node?.type.name;
  if (!isSame || shown.before.get(piece) === node) return;
  shown.changed.add(piece);
  const pieces = piece.toArray();
  const [text] = pieces;
  if (!node.isTextblock) {
    const begin = ({ firstChild }: Node) => firstChild?.textContent;
    const isEachThere = pieces.length === node.childCount;
    const places = isEachThere ? [] : [pieces.map(beginOf), node.children.map(begin)].map(placesOf);
    for (const [place, child] of node.children.entries()) {
      // Of a table with more rows than before, or less, the library tells the others.
      if (places.some((known) => known.get(begin(child)) !== place)) return;
      placeWords(pieces[place], child, shown);
    }
  } else if (pieces.length === 1 && text instanceof Y.XmlText && isWords(node)) {
    const caret = shown.caret?.parent === node ? shown.caret.parentOffset : -1;
    const { at, removed, inserted } = changeBefore(caret, wordsIn(text), node.textContent);
    if (!inserted && !removed) return;
    shown.changed.add(text);
    if (inserted) insertBehind(text, at, inserted);
    text.delete(at + inserted.length, removed);
  }
}

function changeBefore(caret: number, before: string, after: string): TextChange {
  const change = changeOfText(before, after);
  const { removed, inserted } = change;
  const at = caret - inserted.length;
  const isThere =
    at >= 0 &&
    before.slice(0, at) + before.slice(at + removed) === after.slice(0, at) + after.slice(caret);
  return isThere ? { at, removed, inserted: after.slice(at, caret) } : change;
}

const isWords = (line: Node) => line.children.every(({ isText }) => isText);

/** Where each row stands that alone begins with its words. */
function placesOf(begins: readonly (string | undefined)[]): ReadonlyMap<unknown, number> {
  const places = new Map<unknown, number>();
  for (const [place, begin] of begins.entries()) {
    places.set(begin, begin && !places.has(begin) ? place : -1);
  }
  return places;
}

/** The words that it begins with. */
function beginOf(piece: unknown): string | undefined {
  if (piece instanceof Y.XmlText) return wordsIn(piece);
  return piece instanceof Y.XmlElement ? beginOf(piece.get(0)) : undefined;
}

/** Without the marks that lie on them. */
const wordsIn = (text: Y.XmlText): string =>
  text
    .toDelta()
    .map(({ insert }: { insert: string }) => insert)
    .join('');
