import { normalizarNombre } from '../../records/names';

/** What a name may not touch, or it is a part of another word. */
const LETTER = '[\\w\\u00c0-\\u017e]';

const whole = (pattern: string, flags: string) =>
  new RegExp(`(?<!${LETTER})${pattern}(?!${LETTER})`, flags);

const literally = (text: string) => text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&');

/** Every word of a text as it stands there. */
export const wordsOf = (text: string): Set<string> => new Set(text.match(/[\w\u00c0-\u017e]+/g));

/** Whether a text names somebody, however it is written. */
export function mentionsName(text: string, name: string): boolean {
  return whole(literally(normalizarNombre(name)), 'i').test(normalizarNombre(text));
}

const ACCENTED: Record<string, string> = {
  a: '[aáàâäã]',
  e: '[eéèêë]',
  i: '[iíìîï]',
  o: '[oóòôöõ]',
  u: '[uúùûü]',
  n: '[nñ]',
  c: '[cç]',
  ' ': '\\s+',
};

/** Finds a name with or without its accents. */
const accentTolerantPattern = (name: string): string =>
  Array.from(normalizarNombre(name), (sign) => ACCENTED[sign] ?? literally(sign)).join('');

/** Writes a person's whole name wherever a text has the short one. A surname that follows isn't doubled. */
export function linkPersonName(text: string, rawName: string, canonicalName: string): string {
  const [short, full] = [normalizarNombre(rawName), normalizarNombre(canonicalName)];
  if (!short) return text;
  const surname = canonicalName.trim().split(/\s+/).slice(short.split(' ').length).join(' ');
  const rest = full.startsWith(`${short} `) ? `(?:\\s+${accentTolerantPattern(surname)})?` : '';
  const pattern = whole(accentTolerantPattern(rawName) + rest, 'gi');
  return text.replace(pattern, () => canonicalName);
}
