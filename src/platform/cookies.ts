import { PRODUCT_WEB_DOMAINS } from './deployment';

export const ONE_YEAR_S = 31_536_000;

/** All cookies of the page as one text; empty where they can't be read. */
export function pageCookies(): string {
  try {
    return document.cookie;
  } catch {
    return '';
  }
}

/** Sets one cookie from its name, value and attributes; where cookies are blocked nothing happens. */
export function writeCookie(cookie: string): void {
  try {
    // biome-ignore lint/suspicious/noDocumentCookie: the asynchronous cookie store is missing in some browsers
    document.cookie = cookie;
  } catch {
    // As if the browser had forgotten it.
  }
}

export function readCookie(cookies: string, name: string): string | null {
  for (const piece of cookies.split(/;\s*/)) {
    const equals = piece.indexOf('=');
    if (equals > 0 && piece.slice(0, equals) === name) return decoded(piece.slice(equals + 1));
  }
  return null;
}

function decoded(value: string): string | null {
  try {
    return decodeURIComponent(value);
  } catch {
    return null;
  }
}

export function belongsToDomain(host: string, domain: string): boolean {
  return domain !== '' && (host === domain || host.endsWith(`.${domain}`));
}

/** The cookie attribute that shares a cookie among the product's sites; empty on any other host. */
export function sharedDomainAttribute(host: string, domains = PRODUCT_WEB_DOMAINS): string {
  const domain = domains.find((candidate) => belongsToDomain(host, candidate));
  return domain ? `; domain=.${domain}` : '';
}
