/**
 * An address from stored or foreign content as the page may open it: a web address, something the
 * page itself holds in memory, or a place on this site. Anything else, such as "javascript:", is null.
 */
export function direccionSegura(value: unknown): string | null {
  if (typeof value !== 'string' || !value.trim()) return null;
  try {
    const { protocol, href } = new URL(value, window.location.origin);
    return SAFE.has(protocol) ? href : null;
  } catch {
    return null;
  }
}

const SAFE = new Set(['http:', 'https:', 'blob:']);
