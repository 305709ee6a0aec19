import { isLine, mergeRuns, type Run, runsOf, wordsIn } from '../../../src/records/mergeRuns';
import type { Bloque } from '../../../src/records/richContent';
import { similarityOf, triples } from '../../tasks/similarity';
import { follow } from './follow';

/** Something that somebody corrected: as it is stored, as Markdown told it, and as it came back. */
export interface Correction<Part> {
  stored: Part;
  told: Part;
  now: Part;
}

/** A line with the words that it has now. Those that stayed keep their colours, and whatever stands among them. */
export function correctedLine({ stored, told, now }: Correction<unknown>): unknown {
  if (JSON.stringify(told) === JSON.stringify(now)) return stored;
  const isWords = isLine(stored) && isLine(told) && isLine(now);
  return (isWords && inOldLook(now, told, stored)) || (mergeRuns(now, told, stored) ?? now);
}

interface Styled extends Run {
  styles?: Record<string, unknown>;
}

/** Each word as coloured as the one was that it stands for. Null where Markdown told less than there is in the line. */
function inOldLook(now: Run[], told: Run[], stored: Run[]): Run[] | null {
  const signs = signsIn(stored);
  const saidIn = (runs: readonly Run[]) => runs.map(({ text = SIGN }) => text).join('');
  const [line, said] = [saidIn(stored), saidIn(told)];
  if (line.trim() !== said.trim()) return null;
  const [before, words] = [wordsIn(told), wordsIn(now)];
  let place = blanksBefore(line) - blanksBefore(said);
  const were = before.map(({ run, text }) => {
    const start = place;
    place += 'text' in run ? text.length : 1;
    return signs.slice(Math.max(0, start), place);
  });

  const texts = [before.map(({ text }) => text), words.map(({ text }) => text)] as const;
  const isAlike = alike(...texts);
  const found = follow(...texts, (old, at, isOnly) => isOnly || isAlike(old, at));
  const pieces = words.flatMap(({ run, text, look }, at): Styled[] => {
    const old = found[at]?.old ?? -1;
    const [was = [], known] = [were[old], before[old]];
    if (!('text' in run)) return known?.text === text ? was : [run];
    const word: Styled = { ...run, text };
    if (!known || was.length === 0) return [word];
    if (known.text === text && known.look === look) return was;
    const [blanks, blanksThen] = [blanksBefore(text), blanksBefore(known.text)];
    const styles = withUntold(was[blanksThen] ?? {}, known.run, word);
    return [
      ...(blanks === blanksThen
        ? was.slice(0, blanks)
        : [{ ...word, text: text.slice(0, blanks) }]),
      { ...word, text: text.slice(blanks), styles },
    ];
  });
  return runsOf(wordsIn(pieces));
}

/** Stands for what has no letters. */
const SIGN = '\ufffc';
const signsIn = (runs: readonly Run[]): Run[] =>
  runs.flatMap((run) => run.text?.split('').map((text) => ({ ...run, text })) ?? run);
const blanksBefore = (text: string) => text.length - text.trimStart().length;

/** The styles of a word, with those that it had and Markdown can't tell. */
function withUntold({ styles = {} }: Styled, told: Styled, now: Styled) {
  const kept = Object.entries(styles).filter(
    ([name]) => !told.styles?.[name] || now.styles?.[name],
  );
  return { ...Object.fromEntries(kept), ...now.styles };
}

/** What Markdown leaves out. */
const USUAL: Record<string, unknown> = { textAlignment: 'left' };

/** With what Markdown says besides the words, where that was changed: a level, a ticked box. */
export function correctedProps({ stored, told, now }: Correction<Bloque>): Record<string, unknown> {
  const changed = Object.entries(now.props ?? {}).filter(
    ([name, value]) =>
      // The number of an item follows from those above it.
      name !== 'start' && value !== (told.props?.[name] ?? USUAL[name]),
  );
  return { ...stored.props, ...Object.fromEntries(changed) };
}

/** Whether a text of one list shares most of its letters with one of the other. */
export function alike(before: readonly string[], after: readonly string[]) {
  const [old, now] = [before, after].map(lettersIn);
  return (one: number, other: number): boolean =>
    similarityOf(old?.(one) ?? NONE, now?.(other) ?? NONE) >= 0.4;
}

const NONE: ReadonlySet<string> = new Set();

/** Found once for each that is asked for. */
function lettersIn(texts: readonly string[]) {
  const found: (ReadonlySet<string> | undefined)[] = [];
  return (at: number): ReadonlySet<string> => (found[at] ??= triples(texts[at] ?? ''));
}
