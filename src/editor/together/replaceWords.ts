import type { Node } from 'prosemirror-model';
import * as Y from 'yjs';
import { insertBehind } from '../../records/insideYjs';
import { changeOfText } from '../../records/textChange';
import type { Placed } from './placeBlocks';

/**
 * Has the words that take the place of others in a line, or in the cells of a table, stand before these. The library puts
 * them behind, just where a colleague may be going on with the line: then it would be chance whose words come first.
 */
export function replaceWords(
  piece: unknown,
  node: Node | null,
  shown: ReadonlyMap<unknown, unknown>,
  placed: Placed,
) {
  const isSame = piece instanceof Y.XmlElement && piece.nodeName === node?.type.name;
  if (!isSame || shown.get(piece) === node) return;
  const pieces = piece.toArray();
  const [text] = pieces;
  if (!node.isTextblock) {
    const isEachThere = pieces.length === node.childCount;
    for (const [place, child] of node.children.entries()) {
      // Of a table with more rows than before, or less, the library tells the others.
      if (!isEachThere && beginOf(pieces[place]) !== child.firstChild?.textContent) return;
      replaceWords(pieces[place], child, shown, placed);
    }
    // The library finds the whole alike once its words are.
    if (isEachThere) placed.set(piece, node);
  } else if (pieces.length === 1 && text instanceof Y.XmlText && isWords(node)) {
    const { at, removed, inserted } = changeOfText(wordsIn(text), node.textContent);
    if (!removed || !inserted) return;
    placed.set(piece, node);
    insertBehind(text, at, inserted);
    text.delete(at + inserted.length, removed);
  }
}

const isWords = (line: Node) => line.children.every(({ isText }) => isText);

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
