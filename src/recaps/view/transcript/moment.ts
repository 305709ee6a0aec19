import { scrollRangeIntoView } from '../../../editor/find/scrollRangeIntoView';
import type { OwnMoment } from '../../../records/ownPart';

export function timeOf(seconds: number): string {
  const [minutes, rest] = [Math.floor(seconds / 60), Math.floor(seconds % 60)];
  return `${String(minutes).padStart(2, '0')}:${String(rest).padStart(2, '0')}`;
}

/** Where a moment stands in a transcript: its first words, from its time on, or else that time. */
export function placeOfMoment(
  text: string,
  { segundo, texto }: Pick<OwnMoment, 'segundo' | 'texto'>,
): [number, number] | null {
  const words = texto.slice(0, 60).trim();
  const time = segundo === null ? '' : `[${timeOf(segundo)}]`;
  const tries = [
    [words, segundo === null ? 0 : lineAt(text, segundo)],
    [time, 0],
    [words, 0],
  ] as const;
  for (const [wanted, from] of tries) {
    const at = wanted ? text.indexOf(wanted, from) : -1;
    if (at >= 0) return [at, at + wanted.length];
  }
  return null;
}

/** Where the line begins that was being said at that second. */
function lineAt(text: string, second: number): number {
  let begin = 0;
  for (const line of text.matchAll(/^\[(\d+):(\d{2})\]/gm)) {
    if (Number(line[1]) * 60 + Number(line[2]) > second) break;
    begin = line.index;
  }
  return begin;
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
