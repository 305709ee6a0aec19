import { blockToNode } from '@blocknote/core';
import type { Node, ResolvedPos } from 'prosemirror-model';
import { type Selection, TextSelection, type Transaction } from 'prosemirror-state';
import type { PartialRichBlock, RichEditor } from '../schema';
import { beginOfLine, idOfLine, nextLine, previousLine, textOf } from '../together/lines';

/** Marks what comes from somewhere else: undoing own changes leaves it. */
export const OF_OTHERS = 'ofOthers';

/**
 * Makes a text say something else and leaves what is the same in both alone, so that whoever is writing in
 * it keeps the cursor.
 */
export function changeText(
  editor: RichEditor,
  blocks: readonly PartialRichBlock[],
  { canUndo = false } = {},
): void {
  const wanted = blocks.map((block) => blockToNode(block, editor.pmSchema));
  editor.transact((change) => {
    if (!canUndo) change.setMeta('addToHistory', false).setMeta(OF_OTHERS, true);
    changeTo(change, wanted);
  });
}

export function changeTo(change: Transaction, wanted: readonly Node[]): void {
  const cursor = cursorIn(change.selection);
  const shown = shownBlocks(change.doc);
  const pairs = pairsOf(shown, wanted);
  // From the end on, so that places before keep their meaning.
  let [end, until] = [shown.length, wanted.length];
  for (const [old, next] of [[-1, -1] as const, ...pairs].reverse()) {
    replaceRun(
      change,
      shown.slice(old + 1, end),
      placeOf(shown, old + 1),
      wanted.slice(next + 1, until),
    );
    const [block, node] = [shown[old], wanted[next]];
    if (block && node) replaceBlock(change, block, node);
    [end, until] = [old, next];
  }
  if (cursor) stayBehindWord(change, cursor);
}

interface Cursor {
  idOfLine: unknown;
  /** What it stands behind. */
  word: string;
}

function cursorIn({ empty, $head }: Selection): Cursor | null {
  if (!empty || !$head.parent.isTextblock) return null;
  return { idOfLine: idOfLine($head), word: wordBefore($head) };
}

const wordBefore = ({ parent, parentOffset }: ResolvedPos): string =>
  /\S+\s*$/.exec(textOf(parent).slice(0, parentOffset))?.[0] ?? '';

/** Somebody may have parted or indented the line, or joined it to the one above. */
function stayBehindWord(change: Transaction, { idOfLine: id, word }: Cursor) {
  const { doc, selection } = change;
  const { $head } = selection;
  if ($head.parent.isTextblock && idOfLine($head) === id && wordBefore($head) === word) return;
  const begin = beginOfLine(doc, id);
  const $own = begin === null ? $head : doc.resolve(begin);
  if (!$own.parent.isTextblock) return;
  const $next = nextLine($own);
  const place = placeBehind(word, $own, $next) ?? placeBehind(word, previousLine($own));
  if (place !== null) change.setSelection(TextSelection.create(doc, place));
}

/** In one of two lines, which may have been parted within the word. */
function placeBehind(word: string, $line?: ResolvedPos, $next?: ResolvedPos): number | null {
  if (!$line) return null;
  const text = textOf($line.parent);
  const at = (text + ($next ? textOf($next.parent) : '')).lastIndexOf(word);
  const end = at + word.length;
  if (at < 0) return null;
  return $next && end > text.length ? $next.start() + end - text.length : $line.start() + end;
}

interface Shown {
  node: Node;
  at: number;
}

function shownBlocks(doc: Node): Shown[] {
  const shown: Shown[] = [];
  doc.firstChild?.forEach((node, offset) => {
    shown.push({ node, at: offset + 1 });
  });
  return shown;
}

const placeOf = (shown: readonly Shown[], index: number): number => {
  const [block, last] = [shown[index], shown.at(-1)];
  return block ? block.at : last ? last.at + last.node.nodeSize : 1;
};

/**
 * Which block is which: by its id, or by its words where one of the two texts has no such id. A line that
 * another one took the place of is followed to where it stands now. A table that got another id may have others' words by
 * then, too.
 */
function pairsOf(shown: readonly Shown[], wanted: readonly Node[]): (readonly [number, number])[] {
  const ids = new Set(shown.map(({ node }) => node.attrs.id));
  const sameId = new Map(wanted.map((node) => [node.attrs.id, node]));
  const strangers = wanted.filter(({ attrs }) => !ids.has(attrs.id));
  const partnerOf = ({ node }: Shown): Node | undefined => {
    const own = sameId.get(node.attrs.id);
    if (own?.content.eq(node.content)) return own;
    const moved = strangers.find(({ content }) => content.eq(node.content));
    const same = moved && (node.textContent || !own) ? moved : own;
    return same ?? (isTable(node) ? strangers.filter(isTable)[renamed++] : undefined);
  };
  let renamed = 0;
  const places = new Map(shown.map((block, index) => [partnerOf(block), index]));
  const pairs: (readonly [number, number])[] = [];
  let from = 0;
  wanted.forEach((node, index) => {
    const found = places.get(node) ?? -1;
    if (found < from) return;
    pairs.push([found, index]);
    from = found + 1;
  });
  return pairs;
}

function replaceRun(change: Transaction, old: readonly Shown[], at: number, next: Node[]): void {
  const size = old.reduce((sum, { node }) => sum + node.nodeSize, 0);
  if (size > 0 || next.length > 0) change.replaceWith(at, at + size, next);
}

/** Inside of a block only the stretch changes that differs. */
function replaceBlock(change: Transaction, { node, at }: Shown, next: Node): void {
  if (node.attrs.id !== next.attrs.id) change.setNodeAttribute(at, 'id', next.attrs.id);
  replaceInside(change, node, at, next);
  const changed = change.doc.nodeAt(at);
  if (changed?.content.eq(next.content)) return;
  change.replaceWith(at, at + (changed?.nodeSize ?? 0), next);
}

function replaceInside(change: Transaction, node: Node, at: number, next: Node): void {
  const from = node.content.findDiffStart(next.content);
  const end = node.content.findDiffEnd(next.content);
  if (from === null || !end) return;
  if (isTableAlike(node, next)) {
    replaceEach(change, node, at, next);
    return;
  }
  const overlap = Math.max(0, from - Math.min(end.a, end.b));
  const [a, b] = [end.a + overlap, end.b + overlap];
  change.replace(at + 1 + from, at + 1 + a, next.slice(from, b));
}

/** Somebody may be writing in a cell between two that others have changed. */
function replaceEach(change: Transaction, node: Node, at: number, next: Node) {
  let place = at + 1 + node.content.size;
  for (const [index, child] of [...node.children.entries()].reverse()) {
    place -= child.nodeSize;
    const wanted = next.child(index);
    replaceInside(change, child, place, wanted);
    if (!child.hasMarkup(wanted.type, wanted.attrs))
      change.setNodeMarkup(place, null, wanted.attrs);
  }
}

const isTable = ({ firstChild }: Node) => firstChild?.type.name === 'table';

const isTableAlike = (node: Node, next: Node): boolean =>
  /^table(?!Paragraph)/.test(node.firstChild?.type.name ?? '') &&
  node.childCount === next.childCount &&
  node.children.every(({ type }, index) => type === next.child(index).type);
