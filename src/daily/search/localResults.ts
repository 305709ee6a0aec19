import { textoPlano } from '../../records/lines/noteText';
import { oneLine } from '../../records/oneLine';
import { lugarDe, palabrasDe, plegar } from '../../records/search';

/** A day that answers a search, with the words around what was found. */
export interface DayResult {
  date: string;
  snippet: string;
  matched_entities?: readonly string[];
}

const MOST = 15;
const BEFORE = 40;
const BEHIND = 80;

/** The days that have each word of a search, whatever its case and accents. */
export function localResults(
  days: readonly { date: string; content: string }[],
  query: string,
): DayResult[] {
  const words = palabrasDe(query);
  const found: DayResult[] = [];
  for (const { date, content } of days) {
    const text = oneLine(textoPlano(content));
    const folded = plegar(text);
    const [at = 0, ...others] = words.map((word) => lugarDe(word, folded));
    if (![at, ...others].includes(-1)) found.push({ date, snippet: around(text, at) });
    if (found.length === MOST) break;
  }
  return found;
}

function around(text: string, at: number): string {
  const [from, to] = [Math.max(0, at - BEFORE), at + BEHIND];
  return `${from > 0 ? '…' : ''}${text.slice(from, to)}${to < text.length ? '…' : ''}`;
}
