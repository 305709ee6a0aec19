/** Text as it stands between tags. */
export function escaparHtml(text: string): string {
  return text.replaceAll('&', '&amp;').replaceAll('<', '&lt;').replaceAll('>', '&gt;');
}

/** Text as it stands within the quotes of an attribute. */
export const escaparAtributo = (text: string): string =>
  escaparHtml(text).replaceAll('"', '&quot;');

const ENTITIES: Record<string, string> = { nbsp: ' ', amp: '&', lt: '<', gt: '>' };

/** The characters themselves, in place of the names that they have between tags. */
export const sinEntidades = (html: string): string =>
  html.replace(/&(nbsp|amp|lt|gt);/g, (entity, name: string) => ENTITIES[name] ?? entity);

/** The texts of an HTML and the tags between them, taking turns. A "<" that nothing closes is text. */
export function textosYEtiquetas(html: string): string[] {
  // Looked for where none can follow, the end of a tag would be searched from every "<" to the end of the text.
  const end = html.lastIndexOf('>') + 1;
  const pieces = html.slice(0, end).split(/(<[^>]*>)/);
  return [...pieces.slice(0, -1), (pieces.at(-1) ?? '') + html.slice(end)];
}

const SALTO = /^<(?:br\b|\/(?:p|div|li|h[1-6]|tr|blockquote|pre)\s*>)/i;

/** The words of an HTML text, in the lines in which they are read. */
export function htmlATexto(html: string): string {
  const lines = textosYEtiquetas(html).map((piece, index) =>
    index % 2 === 0 ? piece : SALTO.test(piece) ? '\n' : '',
  );
  return sinEntidades(lines.join(''))
    .replace(/[\u200b\ufeff]/g, '')
    .replace(/\n{3,}/g, '\n\n')
    .trim();
}

/** Whether there is anything to see: a page that scripts would make has neither words nor pictures yet. */
export const muestraAlgo = (html: string): boolean =>
  /<(?:img|picture|video|audio)[\s>]/i.test(html) || htmlATexto(html).trim() !== '';
