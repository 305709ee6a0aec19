import { isLine, mergeRuns, type Run, wordsIn } from '../../../src/records/mergeRuns';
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
  const words = isLine(stored) && isLine(told) && isLine(now) ? inOldLook(now, told, stored) : now;
  return mergeRuns(words, told, stored) ?? words;
}

interface Styled extends Run {
  styles?: Record<string, unknown>;
}

/** The words of a line, each as coloured as the one was that it stands for. */
function inOldLook(now: readonly Run[], told: readonly Run[], stored: readonly Run[]): Run[] {
  const [words, before, there] = [wordsIn(now), wordsIn(told), wordsIn(stored)];
  const saidIn = (all: typeof words) => all.map(({ text }) => text);
  const texts = [saidIn(before), saidIn(words)] as const;
  const isAlike = alike(...texts);
  const found = follow(...texts, (old, at, isOnly) => isOnly || isAlike(old, at));
  return words.map(({ run: whole, text }, at) => {
    if (!('text' in whole)) return whole;
    const run: Styled = { ...whole, text };
    const old = found[at]?.old ?? -1;
    const [shown, was]: (Styled | undefined)[] = [before[old]?.run, there[old]?.run];
    // What Markdown can't tell may stand among the words, so that those behind it have another place.
    const isThere = before[old]?.text === there[old]?.text;
    if (!was?.styles || !isThere) return run;
    const untold = Object.entries(was.styles).filter(([name]) => !shown?.styles?.[name]);
    return { ...run, styles: { ...Object.fromEntries(untold), ...run.styles } };
  });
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
