import type { Line } from './blockLines';
import { isLine, mergeByWords, type Run } from './mergeRuns';
import { textoDeBloque } from './richContent';

/** The lines of one version of a text in their order, each by its place in the base, or by a name of its own. */
export type Lines = ReadonlyMap<string, Line>;

/** Which lines hold words of one another because somebody parted or joined them. Each has all of its like. */
export function relatedLines(
  before: Lines,
  versions: readonly Lines[],
): ReadonlyMap<string, ReadonlySet<string>> {
  const related = new Map<string, Set<string>>();
  const relate = (keys: readonly string[]) => {
    const all = new Set(keys.flatMap((key) => [...(related.get(key) ?? [key])]));
    for (const key of all) related.set(key, all);
  };
  for (const version of versions) for (const pair of movedWords(version, before)) relate(pair);
  // What stands between them keeps its place.
  for (const version of [...versions, ...versions]) {
    for (const keys of new Set(related.values())) {
      const between = linesBetween(version, keys);
      if (between.every((key) => isLine(version.get(key)?.content))) relate([...keys, ...between]);
    }
  }
  return related;
}

function linesBetween(version: Lines, keys: ReadonlySet<string>): string[] {
  const order = [...version.keys()];
  const isOne = (key: string) => keys.has(key);
  return order.slice(Math.max(0, order.findIndex(isOne)), order.findLastIndex(isOne) + 1);
}

/** Pairs of neighbours of which one has words now that were in the other. */
function movedWords(version: Lines, before: Lines): [string, string][] {
  const places = [...before.keys()];
  const keys = [...version.keys()];
  const placeOf = (key: string | undefined) => (key === undefined ? -1 : places.indexOf(key));
  return keys.flatMap((key, at) => {
    const line = version.get(key);
    const come = line ? gained(line, before.get(key)) : null;
    if (!come) return [];
    const from = placeOf(keys.slice(0, at).findLast((other) => before.has(other)));
    const to = placeOf(keys.slice(at + 1).find((other) => before.has(other)));
    return places
      .slice(Math.max(0, from), to < 0 ? undefined : to + 1)
      .filter((other) => {
        const whole = before.get(other);
        const gone = other !== key && whole && gained(whole, version.get(other));
        return gone && isAnyOf(come, gone);
      })
      .map((other): [string, string] => [key, other]);
  });
}

interface Gain {
  text: string;
  words: Set<string>;
}

/** What a line has and another one hasn't; null where that is nothing. */
function gained(line: Line, other: Line | undefined): Gain | null {
  const [text, known] = [textoDeBloque(line), other ? textoDeBloque(other) : ''];
  if (text === known) return null;
  const before = new Set(wordsOf(known));
  const words = new Set(wordsOf(text).filter((word) => !before.has(word)));
  return words.size > 0 ? { text, words } : null;
}

const isAnyOf = (come: Gain, gone: Gain) =>
  [...come.words].some((word) => gone.words.has(word)) ||
  // In the middle of a word.
  gone.text.endsWith(come.text) ||
  come.text.endsWith(gone.text);

const wordsOf = (text: string) => text.split(/\s+/).filter(Boolean);

/** Stands for the beginning of a line among its words. */
interface Begin extends Run {
  begin: string;
}

/** Lines that somebody parted or joined, out of two versions. Null where both changed the same words. */
export function mergeJoined(
  keys: ReadonlySet<string>,
  mine: Lines,
  base: Lines,
  theirs: Lines,
): { key: string; content: Run[] }[] | null {
  const runsIn = (lines: Lines) =>
    [...lines].flatMap(([key, { content = [] }]): Run[] => {
      if (!keys.has(key)) return [];
      return [{ begin: key } as Begin, ...(isLine(content) ? content : [])];
    });
  const [first = ''] = [...theirs.keys(), ...mine.keys()].filter((key) => keys.has(key));
  const merged = mergeByWords(runsIn(mine), runsIn(base), runsIn(theirs));
  if (!merged) return null;
  const lines: { key: string; content: Run[] }[] = [];
  for (const run of merged) {
    if ('begin' in run) lines.push({ key: (run as Begin).begin, content: [] });
    else {
      if (lines.length === 0) lines.push({ key: first, content: [] });
      lines.at(-1)?.content.push(run);
    }
  }
  return lines;
}
