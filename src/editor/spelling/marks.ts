import './marks.css';
import type { EditorView } from 'prosemirror-view';
import { pageRange } from '../drawing/pageRange';
import type { Place } from './findings';

const NAME = 'qv-faltas';

/** Colours places in the text without touching it, where the browser can. */
export function markPlaces(view: EditorView, places: readonly Place[]) {
  if (typeof Highlight === 'undefined') return;
  const ranges = places.map((place) => pageRange(view, place));
  CSS.highlights.set(NAME, new Highlight(...ranges));
}

export const clearMarks = () => void globalThis.CSS?.highlights?.delete(NAME);
