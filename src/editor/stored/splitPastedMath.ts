import type { Bloque } from '../../records/richContent';
import { INLINE_MATH_PATTERN } from '../inlineMath';

const DISPLAY_MATH = /\$\$([\s\S]*?)\$\$/;

/** The blocks of a pasted text with formulas in it; null for any other text. */
export function splitPastedMath(text: string): Bloque[] | null {
  // What stands between the formulas, and the formulas, take turns.
  const pieces = text.split(DISPLAY_MATH);
  if (pieces.length === 1 && !text.match(INLINE_MATH_PATTERN)) return null;
  const blocks = pieces.flatMap((piece, index) =>
    index % 2 === 1 ? displayed(piece.trim()) : linesOf(piece),
  );
  return blocks.length > 0 ? blocks : null;
}

const displayed = (code: string): Bloque[] => (code ? [{ type: 'math', props: { code } }] : []);

const linesOf = (text: string): Bloque[] =>
  text
    .split(/\r?\n/)
    .filter((line) => line.trim())
    .map((line) => ({ type: 'paragraph', content: itemsOf(line.trimEnd()) }));

const itemsOf = (line: string) =>
  line
    .split(INLINE_MATH_PATTERN)
    .map((piece, index) =>
      index % 2 === 1
        ? { type: 'inlinemath', props: { code: piece.trim() } }
        : { type: 'text', text: piece, styles: {} },
    )
    .filter((item) => item.type !== 'text' || item.text);
