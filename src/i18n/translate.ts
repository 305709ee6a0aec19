import { english } from './english';
import { idiomaActual } from './language';

export type TranslationValues = Record<string, string | number>;

const PLACEHOLDER = /\{\{(\p{L}+)\}\}/gu;

/**
 * The key is the Spanish text itself, so a text without a translation shows in Spanish. Markers in
 * single braces, such as {n}, belong to the caller.
 */
export function traducir(text: string, values?: TranslationValues): string {
  const found = idiomaActual() === 'en' ? (english.get(text) ?? text) : text;
  if (!values) return found;
  return found.replace(PLACEHOLDER, (placeholder, name: string) =>
    Object.hasOwn(values, name) ? String(values[name]) : placeholder,
  );
}
