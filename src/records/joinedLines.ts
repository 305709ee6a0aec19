import type { Line } from './blockLines';
import { isLine, mergeByWords, type Run } from './mergeRuns';
import { textoDeBloque } from './richContent';

/** The lines of one version of a text in their order, each by its place in the base, or by a name of its own. */
export type Lines = ReadonlyMap<string, Line>;

/** Beyond this, comparing takes longer than anybody waits. */
const MOST_WORDS = 2_000_000;
/** Lines that stand between two others which belong together. */
const MOST_BETWEEN = 1000;

/** Which lines hold words of one another because somebody parted or joined them. Each has all of its like. */
export function relatedLines(
  before: Lines,
  versions: readonly Lines[],
): ReadonlyMap<string, ReadonlySet<string>> {
  const related = new Map<string, Set<string>>();
  const relate = (keys: readonly string[]) => {
    const sets = new Set(keys.map((key) => related.get(key) ?? new Set([key])));
    const [all = new Set<string>(), ...others] = [...sets].sort((a, b) => b.size - a.size);
    for (const key of keys) related.set(key, all.add(key));
    for (const key of others.flatMap((set) => [...set])) related.set(key, all.add(key));
  };
  for (const version of versions) for (const pair of movedWords(version, before)) relate(pair);
  // What stands between them keeps its place.
  const placed = versions.map((version) => ({
    version,
    keys: [...version.keys()],
    at: placesIn(version),
  }));
  for (const { version, ...order } of [...placed, ...placed]) {
    for (const keys of new Set(related.values())) {
      const between = linesBetween(order, keys);
      if (!between) for (const key of keys) related.delete(key);
      else if (between.every((key) => isLine(version.get(key)?.content))) {
        relate([...keys, ...between]);
      }
    }
  }
  return related;
}

const placesIn = (version: Lines): ReadonlyMap<string, number> =>
  new Map([...version.keys()].map((key, place) => [key, place]));

interface Order {
  keys: readonly string[];
  at: ReadonlyMap<string, number>;
}

/** Null where they are too far apart for anybody to have parted or joined them. */
function linesBetween(order: Order, keys: ReadonlySet<string>): string[] | null {
  let [first, last] = [order.keys.length, -1];
  for (const key of keys) {
    const at = order.at.get(key);
    if (at === undefined) continue;
    first = Math.min(first, at);
    last = Math.max(last, at);
  }
  return last - first > MOST_BETWEEN ? null : order.keys.slice(first, last + 1);
}

/** Pairs of neighbours of which one has words now that were in the other. */
function movedWords(version: Lines, before: Lines): [string, string][] {
  const places = placesIn(before);
  const come = [...version].map(([key, line]) => ({
    key,
    gain: gained(line, before.get(key)),
    from: 0,
    to: places.size - 1,
  }));
  // Between the nearest lines on both sides that were there before.
  let from = 0;
  for (const each of come) {
    each.from = from;
    from = places.get(each.key) ?? from;
  }
  let to = places.size - 1;
  for (const each of come.toReversed()) {
    each.to = to;
    to = places.get(each.key) ?? to;
  }
  const changed = come.flatMap(({ gain, ...line }) => (gain ? { ...line, gain } : []));
  const words = changed.map(({ gain, from, to }) => Math.max(0, to - from + 1) * gain.words.size);
  if (words.reduce((sum, each) => sum + each, 0) > MOST_WORDS) return [];
  const gone = [...before].map(([key, line]) => ({ key, gain: gained(line, version.get(key)) }));
  return changed.flatMap(({ key, gain, from, to }) =>
    gone
      .slice(from, to + 1)
      .filter((other) => other.key !== key && other.gain && isAnyOf(gain, other.gain))
      .map((other): [string, string] => [key, other.key]),
  );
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
