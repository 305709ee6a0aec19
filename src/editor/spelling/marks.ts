import './marks.css';
import type { EditorView } from 'prosemirror-view';
import type { Place } from './findings';

const NAME = 'qv-faltas';

/** Colours places in the text without touching it, where the browser can. */
export function markPlaces(view: EditorView, places: readonly Place[]) {
  if (typeof Highlight === 'undefined') return;
  const ranges = places.map(({ from, to }) => {
    const range = document.createRange();
    const [start, end] = [view.domAtPos(from, 1), view.domAtPos(to, -1)];
    range.setStart(start.node, start.offset);
    range.setEnd(end.node, end.offset);
    return range;
  });
  CSS.highlights.set(NAME, new Highlight(...ranges));
}

export const clearMarks = () => void globalThis.CSS?.highlights?.delete(NAME);
