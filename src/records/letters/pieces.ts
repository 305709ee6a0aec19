import * as Y from 'yjs';
import { insertBehind, isGone } from '../insideYjs';
import { blocksIn, blocksOf } from '../keepWords';
import type { Block } from './Step';

/** Lines that were just made anew, each by the one that is left above. */
export type Added = Map<string | undefined, Y.XmlElement>;

/** Writes beside a letter. Answers whether that was possible. */
export function writeBeside(doc: Y.Doc, letter: Y.ID, text: string, isBefore = false): boolean {
  const item = Y.getItem(doc.store, letter);
  if (!(item instanceof Y.Item) || !(item.parent instanceof Y.XmlText)) return false;
  insertBehind(item.parent, indexIn(item, letter) + (isBefore ? 0 : 1), text);
  return true;
}

/** Takes a letter out. Answers the line in which it stood. */
export function remove(doc: Y.Doc, id: Y.ID): Y.XmlElement | null {
  const item = Y.getItem(doc.store, id);
  if (!(item instanceof Y.Item) || item.deleted || !(item.parent instanceof Y.XmlText)) return null;
  item.parent.delete(indexIn(item, id), 1);
  return item.parent.parent instanceof Y.XmlElement ? item.parent.parent : null;
}

/**
 * Takes out a line with all that only held it, if it is empty. Answers whether it is gone. A table goes as a whole, with cells
 * that never held anything: without one of them, the others of its row would stand in the wrong column.
 */
export function tidy(cellOrLine: Y.XmlElement): boolean {
  if (isGone(cellOrLine)) return true;
  const line = tableAround(cellOrLine) ?? cellOrLine;
  const block = line.parent;
  if (!isEmpty(line) || !(block instanceof Y.XmlElement)) return false;
  const isLine = (piece: unknown) =>
    piece instanceof Y.XmlElement && piece.nodeName !== 'blockGroup';
  const isTwin = block.toArray().filter(isLine).length > 1;
  let piece = isTwin ? line : block;
  while (!isTwin && piece.parent instanceof Y.XmlElement && piece.parent.length === 1) {
    piece = piece.parent;
  }
  const { parent } = piece;
  if ((!isTwin && block.length > 1) || !(parent instanceof Y.XmlElement)) return false;
  parent.delete(parent.toArray().indexOf(piece), 1);
  return true;
}

function tableAround(line: Y.XmlElement): Y.XmlElement | null {
  let piece: unknown = line;
  while (piece instanceof Y.XmlElement && piece.nodeName !== 'table') piece = piece.parent;
  return piece instanceof Y.XmlElement ? piece : null;
}

const isEmpty = (line: Y.XmlElement): boolean =>
  line
    .toArray()
    .every((piece) =>
      piece instanceof Y.XmlElement
        ? piece.nodeName.startsWith('table') && isEmpty(piece)
        : piece instanceof Y.XmlText && piece.length === 0,
    );

/** The text of a block, which is made anew where that is gone. */
export function textOfBlock(doc: Y.Doc, { id, idAbove }: Block, added: Added): Y.XmlText | null {
  const blocks = [...blocksIn(blocksOf(doc))];
  const named = (name: string | undefined) =>
    name ? blocks.find((block) => block.getAttribute('id') === name) : undefined;
  const text = textsOf(named(id)).at(-1);
  if (text) return text;
  const above = added.get(idAbove) ?? named(idAbove);
  const list = above?.parent ?? blocksOf(doc).firstChild;
  if (!(list instanceof Y.XmlElement)) return null;
  const [block, line] = [new Y.XmlElement('blockContainer'), new Y.XmlElement('paragraph')];
  const letters = new Y.XmlText();
  if (id) block.setAttribute('id', id);
  line.insert(0, [letters]);
  block.insert(0, [line]);
  list.insert(above ? list.toArray().indexOf(above) + 1 : 0, [block]);
  added.set(idAbove, block);
  return letters;
}

const textsOf = (block: Y.XmlElement | undefined): Y.XmlText[] =>
  (block?.toArray() ?? [])
    .flatMap((line) => (line instanceof Y.XmlElement ? line.toArray() : []))
    .filter((piece) => piece instanceof Y.XmlText);

function indexIn(item: Y.Item, { clock }: Y.ID): number {
  let index = clock - item.id.clock;
  for (let before = item.left; before; before = before.left) {
    if (!before.deleted && before.countable) index += before.length;
  }
  return index;
}
