/** What has been written of a sentence that goes on: its last words. */
export interface Fragment {
  /** At most three. `distance` is how many characters there are from the word's first one to the end. */
  words: { text: string; distance: number }[];
  /** The last word is finished: a blank follows it. */
  isClosed: boolean;
}

const KEPT_WORDS = 3;

/** `text` ends where something is being written. */
export const fragmentOf = (text: string): Fragment =>
  lastWordsOf(text.slice(text.search(/[^.!?\n]*$/)));

/** The same, whatever sentences the words belong to. */
export const lastWordsOf = (text: string): Fragment => ({
  words: Array.from(text.matchAll(/[^\s\u200b]+/g), ({ 0: word, index }) => ({
    text: word,
    distance: text.length - index,
  })).slice(-KEPT_WORDS),
  isClosed: /[\s\u200b]$/.test(text),
});

/** Its last `count` words as one phrase, whatever blanks stand between them. */
export const phraseOf = ({ words, isClosed }: Fragment, count = words.length): string =>
  words.length === 0
    ? ''
    : `${words
        .slice(-count)
        .map(({ text }) => text)
        .join(' ')}${isClosed ? ' ' : ''}`;
