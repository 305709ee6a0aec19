import type { Transcript } from '../../src/records/speech';

const LONGEST_PHRASE = 20;
const REPEATS = 4;
/** People do say "no, no, no, no", and numbers with many zeros. */
const WORDS = 12;

/** Speech models fall into saying one phrase until their time is up. Then it is said once. */
export const withoutLoops = (heard: Transcript): Transcript => ({
  ...heard,
  text: saidOnce(heard.text),
  segments: heard.segments.map((segment) => ({ ...segment, text: saidOnce(segment.text) })),
});

export function saidOnce(text: string): string {
  const words = text.split(' ');
  const plain = words.map((word) => word.toLowerCase().replace(/[^\p{L}\p{N}]/gu, ''));
  const kept: string[] = [];
  for (let at = 0; at < words.length; ) {
    const loop = loopAt(plain, at);
    kept.push(...words.slice(at, at + (loop?.phrase ?? 1)));
    at += loop?.whole ?? 1;
  }
  return kept.join(' ');
}

/** The shortest phrase that is said again and again from there, in words, and how far that goes. */
function loopAt(words: readonly string[], start: number) {
  for (let phrase = 1; phrase <= LONGEST_PHRASE; phrase += 1) {
    let end = start + phrase;
    while (end < words.length && words[end] === words[end - phrase]) end += 1;
    const whole = end - start;
    if (whole >= WORDS && whole >= REPEATS * phrase) return { phrase, whole };
  }
  return null;
}
