/** Text as it stands between tags. */
export function escaparHtml(text: string): string {
  return text.replaceAll('&', '&amp;').replaceAll('<', '&lt;').replaceAll('>', '&gt;');
}

const ENTITIES: Record<string, string> = { nbsp: ' ', amp: '&', lt: '<', gt: '>' };

/** The words of an HTML text, in the lines in which they are read. */
export function htmlATexto(html: string): string {
  return html
    .replace(/<br\b[^>]*>|<\/(?:p|div|li|h[1-6]|tr|blockquote|pre)\s*>/gi, '\n')
    .replace(/<[^>]*>/g, '')
    .replace(/&(nbsp|amp|lt|gt);/g, (entity, name: string) => ENTITIES[name] ?? entity)
    .replace(/[\u200b\ufeff]/g, '')
    .replace(/\n{3,}/g, '\n\n')
    .trim();
}
