/** What somebody typed as the address of a page; null for what names none. Most leave out how it begins. */
export function webAddressOf(typed: string): string | null {
  const text = typed.trim();
  if (/\s/.test(text)) return null;
  // "localhost:3000" has a port and no scheme.
  const hasScheme = /^[a-z][a-z\d+.-]*:(?!\d)/i.test(text);
  const url = URL.parse(hasScheme ? text : `https://${text}`);
  return url && /^https?:$/.test(url.protocol) ? url.href : null;
}
