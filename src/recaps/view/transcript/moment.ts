import { scrollRangeIntoView } from '../../../editor/find/scrollRangeIntoView';
import type { OwnMoment } from '../../../records/ownPart';

export function timeOf(seconds: number): string {
  const [minutes, rest] = [Math.floor(seconds / 60), Math.floor(seconds % 60)];
  return `${String(minutes).padStart(2, '0')}:${String(rest).padStart(2, '0')}`;
}

/** Where a moment stands in a transcript: its time, or else its first words. */
export function placeOfMoment(
  text: string,
  { segundo, texto }: OwnMoment,
): [number, number] | null {
  const words = texto.slice(0, 60).trim();
  const wanted = segundo === null ? [words] : [words, `[${timeOf(segundo)}]`];
  for (const each of wanted) {
    const at = each ? text.indexOf(each) : -1;
    if (at >= 0) return [at, at + each.length];
  }
  return null;
}

/** Selects a part of a transcript, and shows it in the middle. */
export function showPlace(area: HTMLTextAreaElement, [from, to]: [number, number]) {
  area.setSelectionRange(from, to);
  area.focus({ preventScroll: true });
  const drawn = area.previousElementSibling;
  if (!drawn) return;
  const walker = document.createTreeWalker(drawn, NodeFilter.SHOW_TEXT);
  let passed = 0;
  for (let node = walker.nextNode(); node; node = walker.nextNode()) {
    const length = node.nodeValue?.length ?? 0;
    if (passed + length > from) {
      const range = document.createRange();
      range.setStart(node, from - passed);
      range.setEnd(node, Math.min(to - passed, length));
      return scrollRangeIntoView(range);
    }
    passed += length;
  }
}
