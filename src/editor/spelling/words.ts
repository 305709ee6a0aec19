/** Addresses, paths, names of files, code and numbers: nothing in them is looked at. */
const NO_PROSE = /[@/\\_#=<>{}[\]|~^*$%\d]|\.\p{L}|:\/\//u;
/** After these a capital letter says nothing about the word. */
const BEFORE_SENTENCE = /(?:^|[.!?¿¡:;\-–—•"«“(])\s*$/;
/** "doesn't" is one word: its first part alone is none. */
const WORDS = /[\p{L}\p{M}]+(?:(?<=n)['’]t(?![\p{L}\p{M}]))?/gu;
/** What is computed holds names of its own. */
const FIELDS = /\{\{.*?\}\}/g;

/** The words of a line that are worth checking. Names inside a sentence aren't. */
export function wordsToCheck(line: string): string[] {
  const text = withoutFields(line);
  const words: string[] = [];
  for (const { 0: run, index: start } of text.matchAll(/\S+/g)) {
    if (NO_PROSE.test(run)) continue;
    for (const { 0: word, index } of run.matchAll(WORDS)) {
      const [first = '', ...rest] = word.normalize();
      const isCapital = first !== first.toLocaleLowerCase();
      const isMixed = rest.some((letter) => letter !== letter.toLocaleLowerCase());
      if (rest.length < 2 || isMixed) continue;
      if (isCapital && !BEFORE_SENTENCE.test(text.slice(0, start + index))) continue;
      words.push(word);
    }
  }
  return [...new Set(words)];
}

/** Where a word stands in a line, not glued to other letters. */
export function placesOf(word: string, line: string): number[] {
  const text = withoutFields(line);
  const places: number[] = [];
  for (let at = text.indexOf(word); at >= 0; at = text.indexOf(word, at + 1)) {
    const isGlued = GLUE_END.test(text.slice(0, at)) || GLUE.test(text.slice(at + word.length));
    if (!isGlued) places.push(at);
  }
  return places;
}

const GLUE = /^[\p{L}\p{M}\p{N}]/u;
const GLUE_END = /[\p{L}\p{M}\p{N}]$/u;

const withoutFields = (line: string) => line.replace(FIELDS, (field) => ' '.repeat(field.length));
