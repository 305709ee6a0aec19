import { isRecord } from './isRecord';
import { changeOfText, type TextChange } from './textChange';

/** A piece of a line: words in one style, or something that stands among them. */
interface Run {
  text?: string;
}

/**
 * One line out of two that grew from the same one. Null where both changed the same place in it, or where
 * it isn't made of words.
 */
export function mergeRuns(mine: unknown, base: unknown, theirs: unknown): Run[] | null {
  if (!isLine(mine) || !isLine(base) || !isLine(theirs)) return null;
  const before = wordsOf(base);
  const own = changeOfText(before, wordsOf(mine));
  const other = changeOfText(before, wordsOf(theirs));
  const isNothing = ({ removed, inserted }: TextChange) => !removed && !inserted;
  if (isNothing(other)) return mine;
  if (isNothing(own)) return theirs;
  const moved = own.inserted.length - own.removed;
  const isBefore = other.at < own.at && other.at + other.removed <= own.at;
  const isBehind = other.at > own.at && other.at >= own.at + own.removed;
  if (!isBefore && !isBehind) return null;
  return spliced(mine, isBefore ? other.at : other.at + moved, other.removed, other.inserted);
}

const isLine = (content: unknown): content is Run[] =>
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
