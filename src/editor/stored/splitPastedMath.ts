import type { Bloque } from '../../records/richContent';
import { HeldFormulas } from './formulas';

/** The blocks of a pasted text with formulas in it, line by line; null for any other text. */
export function splitPastedMath(text: string): Bloque[] | null {
  const held = new HeldFormulas(text, { inline: true });
  if (held.isEmpty) return null;
  const blocks = held.lines().flatMap((line): Bloque[] => {
    const [only] = line;
    if (typeof only === 'object' && only.isDisplayed) {
      return only.code ? [{ type: 'math', props: { code: only.code } }] : [];
    }
    const content = line.map((piece) =>
      typeof piece === 'string'
        ? { type: 'text', text: piece, styles: {} }
        : { type: 'inlinemath', props: { code: piece.code } },
    );
    return content.length > 0 ? [{ type: 'paragraph', content }] : [];
  });
  return blocks.length > 0 ? blocks : null;
}
