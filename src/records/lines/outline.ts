import { markerSpan } from '../lineMarkers';

/** A line of a note as it hangs from the ones above it. */
export interface NoteLine {
  /** Without its bullet and its marker. */
  text: string;
  /** Its marker, if somebody wrote one. */
  marker: string;
  declarada: boolean;
  /** Ticked off, or struck through. */
  hecha: boolean;
  parentText: string | null;
  /** All lines that it hangs from, the nearest first. */
  ancestorTexts: string[];
  /**
   * Those of them that it is a part of, the nearest first: a list is below the line before it, and yet only a part of it
   * where that stands further out, ends in a colon, or is nothing but names.
   */
  headings: string[];
  /** Where its words begin in the text. */
  startIdx: number;
}

/** Levels of an outline. What stands further in counts as standing there. */
export const LEVELS = 20;

const BULLET = /^([\s\u200b]*)(?:[-*•·–—]+|\d+[.)]|\[[ xX]?\])[ \t]+/;

const BOX = /^([\s\u200b]*(?:(?:[-*•]|\d+[.)])[ \t]+)?)\[[ xX]?\]\s*/;
const TICKED = /\[[xX]\]/;

/** The lines of a note's plain text. Bullets hang from the line above that stands further out, or has no bullet. */
export function splitNoteLines(
  text: string,
  isOnlyNames: (text: string) => boolean = () => false,
): NoteLine[] {
  const above: Above[] = [];
  const lines: NoteLine[] = [];
  let start = 0;
  for (const line of text.split('\n')) {
    const at = start;
    start += line.length + 1;
    // The box may stand on either side of the marker.
    const unboxed = line.replace(BOX, '$1');
    const { desde, hasta } = markerSpan(unboxed);
    const words = unboxed.slice(hasta).replace(/^\[[ xX]?\]\s*/, '');
    if (!words.trim()) continue;

    const isBullet = BULLET.test(line);
    const depth = widthOf(/^[\s\u200b]*/.exec(line)?.[0] ?? '');
    for (let last = above.at(-1); last; last = above.at(-1)) {
      const hangs = isBullet ? !last.isBullet || last.depth < depth : last.depth < depth;
      if (hangs) break;
      above.pop();
    }
    const parent = above.at(-1);
    const ancestorTexts = above.map((each) => each.text).reverse();
    const own = words.trim();
    const headings = parent ? headingsBelow(parent, depth, isOnlyNames) : [];
    lines.push({
      text: own,
      marker: unboxed.slice(desde, hasta).trim(),
      declarada: hasta > desde,
      hecha: TICKED.test(line.slice(0, line.length - words.length)),
      parentText: ancestorTexts[0] ?? null,
      ancestorTexts,
      headings,
      startIdx: at + line.length - words.trimStart().length,
    });
    above.push({ text: own, depth, isBullet, headings });
  }
  return lines;
}

interface Above {
  text: string;
  depth: number;
  isBullet: boolean;
  headings: string[];
  isOnlyNames?: boolean;
}

function headingsBelow(
  parent: Above,
  depth: number,
  isOnlyNames: (text: string) => boolean,
): string[] {
  const { text, headings } = parent;
  if (parent.depth < depth || text.endsWith(':')) return [text, ...headings];
  parent.isOnlyNames ??= isOnlyNames(text);
  return parent.isOnlyNames ? [text, ...headings] : headings;
}

const widthOf = (indent: string) =>
  Math.min(2 * LEVELS, indent.replaceAll('\u200b', '').replaceAll('\t', '  ').length);

/** The sentences of a line, with where each begins in it. "Dr.", "S.A." and "3.5" end none. */
export function splitSentences(line: string): { text: string; at: number }[] {
  const found: { text: string; at: number }[] = [];
  let begin = 0;
  for (const end of line.matchAll(/(?<![.!?…])[.!?…]+["»”)]*(?=\s+[\p{Lu}\p{N}¿¡"«“(])/gu)) {
    const until = end.index + end[0].length;
    // No abbreviation is longer: where none is, it would be looked for from the beginning of the line each time.
    const before = line.slice(Math.max(begin, end.index - 10), end.index);
    const last = /\p{L}*$/u.exec(before)?.[0] ?? '';
    if (end[0].startsWith('.') && (last.length === 1 || ABBREVIATIONS.has(last.toLowerCase())))
      continue;
    found.push({ text: line.slice(begin, until), at: begin });
    begin = until;
  }
  found.push({ text: line.slice(begin), at: begin });
  return found
    .map(({ text, at }) => ({ text: text.trim(), at: at + text.length - text.trimStart().length }))
    .filter(({ text }) => text);
}

const ABBREVIATIONS = new Set(
  'dr dra sr sra srta ing lic arq prof mr mrs ms st vs ej av núm nro jan feb apr aug sept oct nov dec'.split(
    ' ',
  ),
);
