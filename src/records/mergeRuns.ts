import { isRecord } from './isRecord';
import { mergeWords, type Word } from './mergeWords';
import { changeOfText, type TextChange } from './textChange';

/** A piece of a line: words in one style, or something that stands among them. */
export interface Run {
  text?: string;
}

/**
 * One line out of two that grew from the same one. Null where both changed the same place in it, or where
 * it isn't made of words.
 */
export function mergeRuns(mine: unknown, base: unknown, theirs: unknown): Run[] | null {
  if (!isLine(mine) || !isLine(base) || !isLine(theirs)) return null;
  const words = mergeByWords(mine, base, theirs);
  if (words) return words;
  const before = wordsOf(base);
  const own = changeOfText(before, wordsOf(mine));
  const other = changeOfText(before, wordsOf(theirs));
  const isNothing = ({ removed, inserted }: TextChange) => !removed && !inserted;
  if (isNothing(other)) return mine;
  if (isNothing(own)) return theirs;
  if (own.at === other.at && !own.removed && !other.removed) {
    // A word is ended before the next one begins.
    const isWithin = /^\S/.test(own.inserted);
    if (isWithin && /^\S/.test(other.inserted)) return null;
    const place = isWithin ? other.at : other.at + other.inserted.length;
    return spliced(theirs, place, 0, own.inserted);
  }
  const moved = own.inserted.length - own.removed;
  const isBefore = other.at < own.at && other.at + other.removed <= own.at;
  const isBehind = other.at > own.at && other.at >= own.at + own.removed;
  if (!isBefore && !isBehind) return null;
  return spliced(mine, isBefore ? other.at : other.at + moved, other.removed, other.inserted);
}

/** The same where no two changed one word. */
export function mergeByWords(
  mine: readonly Run[],
  base: readonly Run[],
  theirs: readonly Run[],
): Run[] | null {
  const words = mergeWords(wordsIn(mine), wordsIn(base), wordsIn(theirs));
  return words && runsOf(words);
}

export const wordsIn = (runs: readonly Run[]): Word[] =>
  runs.flatMap((run) => {
    if (run.text === undefined) return { text: JSON.stringify(run), run, look: '' };
    const look = lookOf(run);
    return (run.text.match(/\s*\S+|\s+$/g) ?? []).map((text) => ({ text, run, look }));
  });

/** Neighbours that look alike are one run again. */
export function runsOf(words: readonly Word[]): Run[] {
  const runs: Run[] = [];
  for (const { text, run, look } of words) {
    const last = runs.at(-1);
    const isText = 'text' in run;
    if (isText && last?.text !== undefined && lookOf(last) === look) last.text += text;
    else runs.push(isText ? { ...run, text } : run);
  }
  return runs;
}

const lookOf = (run: object) => JSON.stringify({ ...run, text: '' });

export const isLine = (content: unknown): content is Run[] =>
  Array.isArray(content) && content.every(isRecord);

/** What has no words counts as one sign. */
const WORDLESS = '\ufffc';
const wordsOf = (runs: Run[]) => runs.map(({ text }) => text ?? WORDLESS).join('');

function spliced(runs: Run[], at: number, removed: number, inserted: string): Run[] {
  let start = 0;
  let left = inserted;
  const result = runs.flatMap((run) => {
    const text = run.text ?? WORDLESS;
    const from = Math.min(Math.max(at - start, 0), text.length);
    const to = Math.min(Math.max(at + removed - start, from), text.length);
    const isHere = at <= start + text.length;
    start += text.length;
    const middle = isHere ? left : '';
    if (isHere) left = '';
    if (run.text !== undefined) {
      return [{ ...run, text: text.slice(0, from) + middle + text.slice(to) }];
    }
    const words = middle ? [{ type: 'text', text: middle, styles: {} }] : [];
    return [
      ...(from === 0 ? words : []),
      ...(to === from ? [run] : []),
      ...(from > 0 ? words : []),
    ];
  });
  return result.filter(({ text }) => text !== '');
}
