import type { Node } from 'prosemirror-model';

/** What differs between two versions of a text: one stretch, and where it ended before and ends now. */
export interface Change {
  from: number;
  endBefore: number;
  endAfter: number;
}

/**
 * Taken from the texts, not from the steps: what arrives from others replaces the whole document, though
 * hardly anything in it differs.
 */
export function changeBetween(before: Node, after: Node): Change | null {
  const from = before.content.findDiffStart(after.content);
  const end = before.content.findDiffEnd(after.content);
  if (from === null || !end) return null;
  // In a row of equal letters both searches may claim the same ones.
  const overlap = Math.max(0, from - Math.min(end.a, end.b));
  return { from, endBefore: end.a + overlap, endAfter: end.b + overlap };
}

/** Where a place of a text is found after a change; what stood in the change itself, at its end. */
export function placeAfter({ from, endBefore, endAfter }: Change, place: number): number {
  if (place <= from) return place;
  return place >= endBefore ? place + endAfter - endBefore : endAfter;
}
