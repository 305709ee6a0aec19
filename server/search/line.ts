import { bloquesDeMarkdown } from '../../src/records/markdown';
import { linesOfBlocks, linesOfContent } from '../../src/records/plainText';
import { empiezaPalabra, lugarDe, plegar } from '../../src/records/search';

const LONGEST = 160;
/** What may stand before the first word that was searched for. */
const BEFORE = 50;

/** The line of some texts that holds most of the words, cut around them. */
export function lineWith(words: readonly string[], texts: readonly string[]): string {
  let best = { line: '', at: 0, found: 0 };
  for (const text of texts) {
    for (const line of linesOfContent(text)) {
      const folded = plegar(line);
      const places = words
        .map((word) => lugarDe(word, folded))
        .filter((at) => at >= 0 && empiezaPalabra(folded, at));
      if (places.length > best.found) {
        best = { line, at: Math.min(...places), found: places.length };
      }
      if (best.found === words.length) return cut(best.line, best.at);
    }
  }
  return cut(best.line, best.at);
}

/** A found line of Markdown, as it reads. */
export const withoutMarks = (line: string): string =>
  linesOfBlocks(bloquesDeMarkdown(line)).join(' ') || line;

function cut(line: string, at: number): string {
  const from = at > BEFORE ? line.indexOf(' ', at - BEFORE) + 1 : 0;
  const rest = line.slice(from, from + LONGEST);
  return `${from > 0 ? '…' : ''}${rest}${from + LONGEST < line.length ? '…' : ''}`;
}
