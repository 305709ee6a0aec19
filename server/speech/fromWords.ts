import type { TimedText, Transcript } from '../../src/records/speech';

/** A pause after which something new begins, in seconds. */
const PAUSE = 0.8;

/** Single words as a text, whose segments end with a sentence or a pause. */
export function fromWords(words: readonly TimedText[]): Omit<Transcript, 'language'> {
  const segments: TimedText[] = [];
  for (const word of words) {
    const last = segments.at(-1);
    if (last && !/[.!?…]$/.test(last.text) && word.start - last.end < PAUSE) {
      last.text += ` ${word.text}`;
      last.end = word.end;
    } else {
      segments.push({ ...word });
    }
  }
  return {
    text: segments.map(({ text }) => text).join(' '),
    segments,
    words: words.map(({ text: word, start, end }) => ({ start, end, word })),
  };
}
