import type { EditorView } from 'prosemirror-view';

/** Where in the page a part of the text stands. */
export function pageRange(view: EditorView, { from, to }: { from: number; to: number }): Range {
  const range = document.createRange();
  const [start, end] = [view.domAtPos(from, 1), view.domAtPos(to, -1)];
  range.setStart(start.node, start.offset);
  range.setEnd(end.node, end.offset);
  return range;
}
