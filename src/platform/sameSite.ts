const ANY_ORIGIN = 'https://same.site';

/**
 * The one test of a path that came from outside (address, storage, message) before the page goes
 * there. Browsers drop tabs and line breaks from addresses and read "\" as "/", so "/<TAB>/other"
 * would leave the site.
 */
export function esRutaPropia(value: unknown): value is string {
  if (typeof value !== 'string' || !value.startsWith('/')) return false;
  if (value.startsWith('//') || value.startsWith('/\\') || hasControlCharacter(value)) return false;
  try {
    return new URL(value, ANY_ORIGIN).origin === ANY_ORIGIN;
  } catch {
    return false;
  }
}

/** The path when it stays on this site, else null. */
export function destinoSeguro(value: unknown): string | null {
  return esRutaPropia(value) ? value : null;
}

function hasControlCharacter(text: string): boolean {
  return [...text].some((character) => character < ' ' || character === '\u007f');
}
