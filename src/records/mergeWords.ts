/** A word with the blanks before it, or something that stands among words. */
export interface Word {
  text: string;
  /** What it was cut out of. */
  run: object;
  /** Such as bold. */
  look: string;
}

/** Beyond this, comparing takes longer than anybody waits. */
const MOST_PAIRS = 250_000;

/**
 * The words of a line out of two lines that grew from the same one. Null where both changed the same words. What both
 * added in one place stands there one after the other, and what both have of it once: an earlier save may have brought
 * it to the other one.
 */
export function mergeWords(
  mine: readonly Word[],
  base: readonly Word[],
  theirs: readonly Word[],
): Word[] | null {
  if (base.length * Math.max(mine.length, theirs.length) > MOST_PAIRS) return null;
  const [inMine, inTheirs] = [placesIn(mine, base), placesIn(theirs, base)];
  const merged: Word[] = [];
  let [m, b, t] = [0, 0, 0];
  for (let at = 0; at <= base.length; at++) {
    const isEnd = at === base.length;
    const [nextMine = -1, nextTheirs = -1] = isEnd
      ? [mine.length, theirs.length]
      : [inMine[at], inTheirs[at]];
    if (nextMine < 0 || nextTheirs < 0) continue;
    const between = settled(
      mine.slice(m, nextMine),
      base.slice(b, at),
      theirs.slice(t, nextTheirs),
    );
    if (!between) return null;
    merged.push(...between);
    const word = isEnd ? null : kept(mine[nextMine], base[at], theirs[nextTheirs]);
    if (word) merged.push(word);
    else if (!isEnd) return null;
    [m, b, t] = [nextMine + 1, at + 1, nextTheirs + 1];
  }
  const wereOne = new Set([mine, base, theirs].flatMap(grownTogether));
  return merged.map((word, at) => apart(merged[at - 1], word, wereOne));
}

/** Words that met only now don't become one. */
function apart(before: Word | undefined, word: Word, wereOne: ReadonlySet<string>): Word {
  const isOne =
    before && isWritten(before) && isWritten(word) && /\S$/.test(before.text + word.text[0]);
  return isOne && !wereOne.has(pairOf(before, word)) ? { ...word, text: ` ${word.text}` } : word;
}

/** Neighbours without a blank between them. */
const grownTogether = (words: readonly Word[]): string[] =>
  words.flatMap((word, at) => {
    const before = words[at - 1];
    return before && /^\S/.test(word.text) ? pairOf(before, word) : [];
  });

const pairOf = (before: Word, word: Word) => `${before.text.trim()}\n${word.text.trim()}`;

const isWritten = ({ run }: Word) => 'text' in run;

/** A word that both kept, as the one left it who changed it, its look or the blanks before it. */
function kept(mine?: Word, base?: Word, theirs?: Word): Word | null {
  if (!mine || !base || !theirs) return null;
  const word = keptWord(mine, base, theirs);
  const blanks = blanksOf(mine) === blanksOf(base) ? blanksOf(theirs) : blanksOf(mine);
  return word && withBlanks(word, blanks);
}

const blanksOf = ({ text }: Word) => /^\s*/.exec(text)?.[0] ?? '';
const withBlanks = (word: Word, blanks: string): Word =>
  blanksOf(word) === blanks ? word : { ...word, text: blanks + word.text.trimStart() };

function keptWord(mine: Word, base: Word, theirs: Word): Word | null {
  if (isWord(mine, base)) return isWord(theirs, base) && mine.look !== base.look ? mine : theirs;
  if (isWord(theirs, base) || goesOn(mine, theirs)) return mine;
  return goesOn(theirs, mine) ? theirs : null;
}

/** What stands between two words that everybody kept. */
function settled(mine: Word[], base: Word[], theirs: Word[]): Word[] | null {
  if (isSame(mine, theirs) || isSame(mine, base)) return theirs;
  if (isSame(theirs, base)) return mine;
  // Blanks at the end of a line only wait for the next word.
  const [own = [], old = [], other = []] = [mine, base, theirs].map((words) =>
    words.filter(isSaid),
  );
  if (isSame(own, old)) return theirs;
  if (isSame(other, old)) return mine;
  if (old.length > 0) return withoutTaken(own, old, other);
  const same = own.findIndex((word, at) => !other[at] || !isWord(word, other[at]));
  return same < 0 ? other : [...other, ...own.slice(same || endIn(other, own))];
}

/** How many words one text ends with that the other one begins with. */
function endIn(words: Word[], next: Word[]): number {
  if (words.length * next.length > MOST_PAIRS) return 0;
  const at = words.findIndex((_, at) => isSame(words.slice(at), next.slice(0, words.length - at)));
  return at < 0 ? 0 : words.length - at;
}

/** Where one person only took words out, or nobody changed a word, what was added stays. */
function withoutTaken(own: Word[], old: Word[], other: Word[]): Word[] | null {
  // Both have moved it.
  const isKept = (word: Word) =>
    [own, other].every((words) => words.some((one) => isWord(one, word)));
  const taken = old.filter((word) => !isKept(word));
  const isChanged = taken.some(isWritten) && !isWithin(own, old) && !isWithin(other, old);
  if (isChanged) return around(other, old, own) ?? around(own, old, other);
  return [...added(other, taken), ...added(own, taken).filter((word) => !isKept(word))];
}

/** What one person wrote before and behind words that the other one changed. */
function around(words: Word[], old: Word[], changed: Word[]): Word[] | null {
  const at = words.findIndex((_, place) => isSame(words.slice(place, place + old.length), old));
  return at < 0 ? null : words.toSpliced(at, old.length, ...changed);
}

function added(words: readonly Word[], old: readonly Word[]): Word[] {
  const left = [...old];
  return words.filter((word) => {
    const at = left.findIndex((known) => isWord(known, word));
    if (at >= 0) left.splice(at, 1);
    return at < 0;
  });
}

/** Nobody added anything to it. */
function isWithin(words: readonly Word[], all: readonly Word[]): boolean {
  let at = 0;
  for (const word of all) if (words[at] && isWord(words[at] as Word, word)) at++;
  return at === words.length;
}

const isSaid = ({ text }: Word) => text.trim() !== '';

const isWord = (one: Word, other: Word) => one.text.trim() === other.text.trim();
/** Somebody was still typing it. */
const goesOn = (one: Word, other: Word) =>
  isSaid(other) && one.text.trim().startsWith(other.text.trim());
/** The same word counts for more than one that only begins so. */
const likeness = (word: Word, before: Word) =>
  isWord(word, before) ? 3 : goesOn(word, before) ? 2 : 0;
const isSame = (one: readonly Word[], other: readonly Word[]) =>
  one.length === other.length && one.every((word, at) => isWord(word, other[at] as Word));

/** Where each word of the base stands in a text that grew from it, or -1: as many as keep their order. */
function placesIn(text: readonly Word[], base: readonly Word[]): number[] {
  const width = text.length + 1;
  const best = new Uint16Array(width * (base.length + 1));
  const from = (b: number, t: number) => best[b * width + t] ?? 0;
  const together = (b: number, t: number) => {
    const like = likeness(text[t] as Word, base[b] as Word);
    return like && like + from(b + 1, t + 1);
  };
  for (let b = base.length - 1; b >= 0; b--) {
    for (let t = text.length - 1; t >= 0; t--) {
      best[b * width + t] = Math.max(together(b, t), from(b + 1, t), from(b, t + 1));
    }
  }
  let t = 0;
  return base.map((_, b) => {
    while (t < text.length && from(b, t + 1) === from(b, t)) t++;
    return t < text.length && together(b, t) === from(b, t) ? t++ : -1;
  });
}
