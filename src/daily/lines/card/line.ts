import type { EditorView } from 'prosemirror-view';
import { type LineClass, markerSpan, markerText } from '../../../records/lineMarkers';
import { claveSinAcentos } from '../../../records/names';

const BEGINNING = 50;
const MARKERS: Record<LineClass, RegExp> = {
  T: /^[\s\u200b]*(?:✅|☑\ufe0f|✔\ufe0f)/u,
  M: /^[\s\u200b]*🏁/u,
  D: /^[\s\u200b]*📌/u,
  R: /^[\s\u200b]*(?:⏰|⏱\ufe0f|🔔)/u,
};

/**
 * Where the content of the line begins that has those words, best one with the marker of that class. Null
 * where there is none.
 */
export function buscarRenglon(
  view: EditorView | null | undefined,
  text: string,
  cls: LineClass,
): number | null {
  const key = claveSinAcentos(text);
  if (!view || key.length < 2) return null;
  let best = { score: 0, at: null as number | null };
  view.state.doc.descendants((node, position) => {
    if (best.score === 5) return false;
    if (!node.isTextblock) return true;
    const score = likeness(node.textContent, key, cls);
    if (score > best.score) best = { score, at: position + 1 };
    return false;
  });
  return best.at;
}

/** Many lines begin alike: the one that is those words comes first, unless it was declared as something else. */
function likeness(line: string, text: string, cls: LineClass): number {
  const { desde, hasta } = markerSpan(line);
  const words = claveSinAcentos(line.slice(hasta));
  const beginning = text.slice(0, BEGINNING);
  if (!words.startsWith(beginning)) return text.length >= 8 && words.includes(beginning) ? 1 : 0;
  const isWhole = words === text;
  if (MARKERS[cls].test(line)) return isWhole ? 5 : 3;
  return isWhole && hasta === desde ? 4 : 2;
}

interface Cuando {
  instante?: Date | null;
  noteDate: string;
  wholeDay?: boolean;
}

/** Declares a line as something else, or as plain text. False where that line can't be changed. */
export function reescribirMarca(
  view: EditorView | null | undefined,
  position: number | null,
  cls: LineClass | null,
  when: Cuando,
): boolean {
  if (!view?.editable || position === null || position > view.state.doc.content.size) return false;
  const { parent, parentOffset } = view.state.doc.resolve(position);
  if (!parent.isTextblock) return false;
  const { desde, hasta } = markerSpan(parent.firstChild?.text ?? '');
  const marker = markerText(cls, when);
  if (!marker && hasta === desde) return false;
  const start = position - parentOffset;
  const change = view.state.tr;
  if (marker) change.insertText(marker, start + desde, start + hasta);
  else change.delete(start + desde, start + hasta);
  view.dispatch(change);
  return true;
}
