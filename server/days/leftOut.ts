import { type NoteLine, splitNoteLines } from '../../src/records/lines/outline';
import { plegar } from '../../src/records/search';

interface Word {
  word: string;
  /** A figure, a "no", or what is written like a name: another word there says something else. */
  isExact: boolean;
}

const SMALL = new Set(
  'a al con de del el en es la las le lo los me mi nos o por que se su te un una y and at for in is it my of on the to with'.split(
    ' ',
  ),
);

function wordsOf(text: string): Word[] {
  const words = [...text.matchAll(/\p{N}+(?:[.,]\p{N}+)*|[\p{L}\p{N}]+/gu)].map(
    ([written], index) => ({
      word: plegar(written.replace(/[.,]/g, '')),
      isExact: /\p{N}|^(?:no|not|sin)$/iu.test(written) || (index > 0 && /^\p{Lu}/u.test(written)),
    }),
  );
  const telling = words.filter(({ word }) => !SMALL.has(word));
  return telling.length > 0 ? telling : words;
}

/** Lines that one line of a note may have become. */
const MOST_PARTS = 3;
/** Beyond this, comparing takes longer than anybody waits. */
const MOST_PAIRS = 250_000;
/** So many of a line's words are left where it was only worded better. */
const SAME = 0.7;

/**
 * The lines of a note that an answer, which puts it in order, doesn't have. One may stand there with its spelling
 * mended, under a heading that says a part of it, in several lines, or in one with others.
 */
export function leftOut(note: string, answer: string): string[] {
  const lines = splitNoteLines(note);
  const parents = new Set(lines.map(({ parentText }) => parentText));
  const places = placesIn(answer);
  const all = new Set(places.flatMap(({ words }) => [...words]));

  const tellAll = (missing: readonly NoteLine[]) =>
    missing.map(({ marker, text }) => (marker ? `${marker} ${text}` : text));
  if (lines.length * places.length > MOST_PAIRS) {
    return tellAll(lines.filter(({ text }) => !wordsOf(text).every(({ word }) => all.has(word))));
  }
  const isToldIn = reader(all);
  const unlike = lines.filter(({ text }) => {
    const words = wordsOf(text);
    const place = places.find((each) => words.every(({ word }) => each.words.has(word)));
    if (place) place.isTaken = true;
    return !place;
  });
  const missing = unlike.filter(({ text }) => {
    const words = wordsOf(text);
    // What others hang from may have been dissolved into headings.
    if (parents.has(text) && words.every(({ word }) => all.has(word))) return false;
    const free = places.filter(({ isTaken }) => !isTaken);
    for (let count = 1; count <= MOST_PARTS; count += 1) {
      for (const start of free.keys()) {
        const parts = free.slice(start, start + count);
        if (!isToldIn(words, parts)) continue;
        for (const part of parts) part.isTaken = true;
        return false;
      }
    }
    return true;
  });
  return tellAll(missing);
}

interface Place {
  /** Those of its heading, too. */
  words: Set<string>;
  /** A line of the note stands here as it was. */
  isTaken?: boolean;
}

function placesIn(answer: string): Place[] {
  const places: Place[] = [];
  let heading: string[] = [];
  for (const line of answer.split('\n')) {
    const words = wordsOf(line).map(({ word }) => word);
    if (line.startsWith('#')) heading = words;
    if (words.length > 0) places.push({ words: new Set([...words, ...heading]) });
  }
  return places;
}

/** What tells whether a line's words stand in others, each perhaps with its spelling mended. */
function reader(all: ReadonlySet<string>) {
  const mended = new Map<string, string[]>();
  function formsOf({ word, isExact }: Word): string[] {
    const known = mended.get(word);
    if (known) return known;
    const isFixed = /\p{N}/u.test(word) || (isExact && word.length < 5);
    const forms = [...all].filter((other) => other === word || (!isFixed && isMended(word, other)));
    mended.set(word, forms);
    return forms;
  }
  return (words: readonly Word[], parts: readonly Place[]): boolean => {
    const found = words.filter((word) =>
      formsOf(word).some((form) => parts.some((part) => part.words.has(form))),
    );
    return (
      found.length >= words.length * SAME &&
      words.every((word) => !word.isExact || found.includes(word))
    );
  };
}

/** One letter in four may be another, too many, missing, or in its neighbour's place. */
function isMended(word: string, other: string): boolean {
  const most = Math.min(2, Math.floor(word.length / 4));
  if (word[0] !== other[0] || Math.abs(word.length - other.length) > most) return false;
  let before: number[] = [];
  let last = Array.from({ length: other.length + 1 }, (_, index) => index);
  for (let i = 1; i <= word.length; i += 1) {
    const row = [i];
    for (let j = 1; j <= other.length; j += 1) {
      const isSame = word[i - 1] === other[j - 1];
      const isSwapped = word[i - 1] === other[j - 2] && word[i - 2] === other[j - 1];
      row[j] = Math.min(
        (last[j] ?? 0) + 1,
        (row[j - 1] ?? 0) + 1,
        (last[j - 1] ?? 0) + (isSame ? 0 : 1),
        isSwapped ? (before[j - 2] ?? 0) + 1 : Number.POSITIVE_INFINITY,
      );
    }
    before = last;
    last = row;
  }
  return (last[other.length] ?? 0) <= most;
}
