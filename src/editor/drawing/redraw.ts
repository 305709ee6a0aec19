import type { Node } from 'prosemirror-model';
import { Mapping, StepMap } from 'prosemirror-transform';
import { type Decoration, DecorationSet } from 'prosemirror-view';
import { type Change, changeBetween } from './change';
import type { Part } from './seenPart';

/**
 * What is drawn over the text of one block; `at` is where its content begins. Unchanged blocks keep their
 * drawings, so these may depend on nothing outside the block.
 */
export type DrawBlock = (block: Node, at: number) => Decoration[];

export function drawAll(doc: Node, part: Part, draw: DrawBlock): DecorationSet {
  const drawn: Decoration[] = [];
  eachTextBlock(doc, part, (block, at) => drawn.push(...draw(block, at)));
  return DecorationSet.create(doc, drawn);
}

/**
 * Draws the blocks anew that differ between two versions of a text, as far as they are in a part of it. All
 * others keep their drawings.
 */
export function redraw(
  drawn: DecorationSet,
  before: Node,
  after: Node,
  part: Part,
  draw: DrawBlock,
): DecorationSet {
  const change = changeBetween(before, after);
  if (!change) return drawn;
  const moved = drawn.map(mappingOf(change), after);
  const touched = {
    from: Math.max(change.from, part.from),
    to: Math.min(change.endAfter, part.to),
  };
  if (touched.from > touched.to) return moved;
  const stale: Decoration[] = [];
  const fresh: Decoration[] = [];
  eachTextBlock(after, touched, (block, at) => {
    stale.push(...moved.find(at, at + block.content.size));
    fresh.push(...draw(block, at));
  });
  return moved.remove(stale).add(after, fresh);
}

/** Where places of a text are found in a later version of it; null where nothing changed. */
export function mappingBetween(before: Node, after: Node): Mapping | null {
  const change = changeBetween(before, after);
  return change && mappingOf(change);
}

const mappingOf = ({ from, endBefore, endAfter }: Change) =>
  new Mapping([new StepMap([from, endBefore - from, endAfter - from])]);

/** The text blocks that a part touches, also at its edges. */
function eachTextBlock(doc: Node, { from, to }: Part, visit: (block: Node, at: number) => void) {
  doc.nodesBetween(Math.max(0, from - 1), Math.min(doc.content.size, to + 1), (node, position) => {
    if (!node.isTextblock) return true;
    visit(node, position + 1);
    return false;
  });
}
