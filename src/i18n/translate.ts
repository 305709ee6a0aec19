import { idiomaActual } from './language';

export type TranslationValues = Record<string, string | number>;

/** Every room keeps the English of its own texts in its messages.en.ts. */
const fragments = import.meta.glob<Record<string, string>>('../**/messages.en.ts', {
  eager: true,
  import: 'default',
});

const english = new Map(Object.values(fragments).flatMap((fragment) => Object.entries(fragment)));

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
