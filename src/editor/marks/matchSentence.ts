import { oneLine } from '../../records/oneLine';
import type { DeclaredMarker } from './declaredMarker';
import type { IntelSentence } from './types';

/** A line as sentences are compared with it. */
export interface LineText {
  whole: string;
  /** Without its marker. */
  rest: string;
  /** Its marker says what the line is, so that even few words tell which sentence it holds. */
  isDeclared: boolean;
}

const plain = (text: string) => oneLine(text.replaceAll('\u200b', ''));

export const lineText = (text: string, marker: DeclaredMarker | null): LineText => ({
  whole: plain(text),
  rest: plain(marker ? marker.resto : text),
  isDeclared: marker !== null && marker.cls !== 'R',
});

/** A sentence as lines are searched for it. */
export interface Sought {
  sentence: IntelSentence;
  text: string;
  beginning: string;
}

export function sought(sentence: IntelSentence): Sought {
  const text = plain(sentence.text);
  return { sentence, text, beginning: text.slice(0, 20) };
}

/** The line is the sentence, holds it, or only begins like it: the rest may have been edited since. */
export type Likeness = 'is' | 'holds' | 'begins';

export function likenessOf(
  { whole, rest, isDeclared }: LineText,
  { text, beginning }: Sought,
): Likeness | null {
  const isLike =
    text.length >= 8
      ? whole.includes(beginning) || rest.includes(beginning)
      : isDeclared && text.length >= 2 && rest.startsWith(text);
  if (!isLike) return null;
  if (rest === text || whole === text) return 'is';
  return whole.includes(text) || rest.includes(text) ? 'holds' : 'begins';
}
