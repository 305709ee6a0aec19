import type { DeclaredMarker } from './declaredMarker';

/** A line as sentences are compared with it. */
export interface LineText {
  whole: string;
  /** Without its marker. */
  rest: string;
  /** Its marker says what the line is, so that even few words tell which sentence it holds. */
  isDeclared: boolean;
}

const plain = (text: string) => text.replaceAll('\u200b', '').replace(/\s+/g, ' ').trim();

export const lineText = (text: string, marker: DeclaredMarker | null): LineText => ({
  whole: plain(text),
  rest: plain(marker ? marker.resto : text),
  isDeclared: marker !== null && marker.cls !== 'R',
});

/** Whether a line holds a sentence, by how that begins: the rest may have been edited since. */
export function holdsSentence({ whole, rest, isDeclared }: LineText, sentence: string): boolean {
  const text = plain(sentence);
  const beginning = text.slice(0, 20);
  if (text.length >= 8 && (whole.includes(beginning) || rest.includes(beginning))) return true;
  return isDeclared && text.length >= 2 && rest.startsWith(text.slice(0, 50));
}
