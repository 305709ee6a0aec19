const MARKS = /[\u0300-\u036f]/g;

/** A text without case and accents, in which every character still knows where it came from. */
export interface FoldedText {
  text: string;
  /** Where the character at `index` stands in the original; for the end, where that ends. */
  sourceOf(index: number): number;
}

/** An accent may be a character of its own, which then is gone: places after it move. */
export function foldText(original: string): FoldedText {
  const lower = original.toLowerCase();
  if (/^[\0-\x7f]*$/.test(lower)) return { text: lower, sourceOf: (index) => index };

  const letters: string[] = [];
  const sources: number[] = [];
  let source = 0;
  for (const character of lower.length === original.length ? lower : original) {
    const plain = character.normalize('NFD').replace(MARKS, '').toLowerCase();
    const letter = plain === '\u00a0' ? ' ' : plain;
    letters.push(letter);
    for (let index = 0; index < letter.length; index++) sources.push(source);
    source += character.length;
  }
  return { text: letters.join(''), sourceOf: (index) => sources[index] ?? original.length };
}
