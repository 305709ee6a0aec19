import type { CSSProperties } from 'react';
import { coloresDeEtiqueta } from '../../ui/colours';

const known = new Map<string, CSSProperties>();

/**
 * A colour and the ink that can be read on its tint, for whatever is drawn in it. They are names of their own, so
 * that a style sheet has the last word: what is cancelled or late has another colour.
 */
export function tintOf(colour: string, isDark: boolean): CSSProperties {
  const key = `${colour} ${isDark}`;
  const style =
    known.get(key) ??
    ({
      '--given': colour,
      '--given-ink': coloresDeEtiqueta(colour, isDark).texto,
    } as CSSProperties);
  known.set(key, style);
  return style;
}
