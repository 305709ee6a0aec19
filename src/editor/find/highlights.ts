import './highlights.css';

const ALL = 'qv-find';
const CURRENT = 'qv-find-cur';

/** Colours what was found, where the browser can, without touching the text. */
export function highlight(ranges: readonly Range[], current: Range | undefined) {
  if (typeof Highlight === 'undefined') return;
  CSS.highlights.set(ALL, new Highlight(...ranges));
  const top = new Highlight(...(current ? [current] : []));
  top.priority = 1;
  CSS.highlights.set(CURRENT, top);
}

export function clearHighlights() {
  globalThis.CSS?.highlights?.delete(ALL);
  globalThis.CSS?.highlights?.delete(CURRENT);
}
