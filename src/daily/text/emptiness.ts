import { bloquesALineas } from '../../records/lines/noteText';
import { type Bloque, objectsIn, parsearBloques } from '../../records/richContent';

/** The first word of blocks that no table comes before: its cells count for nothing. */
const FIRST_WORD = /"type":"(?:text","text":"[\p{L}\p{N}]|tableContent")/u;

/** Whether a stored text has any words. It is asked at every letter, and most texts say something near their beginning. */
export function tieneTexto(content: string): boolean {
  if (content.startsWith('[{') && FIRST_WORD.exec(content)?.[0].includes('text')) return true;
  const blocks = parsearBloques(content);
  const text = blocks ? bloquesALineas(blocks).join('') : content.replace(/<[^>]*>/g, '');
  return text.replace(/&nbsp;|&#\d+;|\u200b|\s/g, '') !== '';
}

/** The same text without the empty lines at its end. */
export function recortarFinalVacio(content: string): string {
  const blocks = parsearBloques(content);
  if (!blocks) return content.replace(EMPTY_END, '').trim() || content;
  const last = blocks.findLastIndex((block) => !isEmptyLine(block));
  const kept = blocks.slice(0, Math.max(1, last + 1));
  return kept.length === blocks.length ? content : JSON.stringify(kept);
}

const EMPTY_END = /(?:<p[^>]*>(?:\s|&nbsp;|<br\s*\/?>)*<\/p>|<br\s*\/?>|\s)+$/i;

/** A line that holds nothing at all: an image, a table or a chip is something. */
export const isEmptyLine = ({ content, children = [] }: Bloque): boolean =>
  Array.isArray(content) &&
  children.length === 0 &&
  objectsIn<{ type?: string; text?: string }>(content).every(
    ({ type, text = '' }) => type === 'text' && !text.replaceAll('\u200b', '').trim(),
  );
