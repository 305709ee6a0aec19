import { htmlATexto } from './html';
import { oneLine } from './oneLine';
import {
  aplanarBloques,
  type Bloque,
  objectsIn,
  parsearBloques,
  textoInline,
  tieneContenido,
} from './richContent';

/** The words of a stored rich text, blocks or HTML, as one line. */
export const plainTextOfContent = (content: string | null | undefined): string =>
  linesOfContent(content ?? '').join(' ');

/** The same to be read there, in which a line that ends without a stop doesn't run into the next one. */
export const told = (lines: readonly string[]): string =>
  lines
    .map((line, index) => {
      if (index === lines.length - 1) return line;
      return /[.!?…:;,]$/.test(line) ? `${line} ` : `${line} · `;
    })
    .join('');

/** The lines of a stored rich text that have words, also those in tables. */
export function linesOfContent(content: string): string[] {
  const blocks = parsearBloques(content);
  if (blocks) return linesOfBlocks(blocks);
  // The blank keeps cells of a row apart.
  return withWords(htmlATexto(content.replace(/<(?=t[dh][\s>])/gi, ' <')).split('\n'));
}

export const linesOfBlocks = (blocks: Bloque[]): string[] =>
  withWords(aplanarBloques(blocks).map(({ block }) => wordsOf(block)));

/** Without the lines that only keep others apart, which hold a sign without width. */
const withWords = (lines: readonly string[]) =>
  lines.map((line) => oneLine(line.replace(/\u200b/g, ''))).filter(Boolean);

function wordsOf(block: Bloque): string {
  if (tieneContenido(block)) return textoInline(block.content);
  const table = block.content as { rows?: unknown } | undefined;
  return objectsIn<{ cells?: unknown }>(table?.rows)
    .flatMap(({ cells }) => objectsIn<unknown[] | { content?: unknown }>(cells))
    .map((cell) => textoInline(Array.isArray(cell) ? cell : cell.content))
    .join(' ');
}
