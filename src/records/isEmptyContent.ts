import { htmlATexto } from './html';
import { aplanarBloques, type Bloque, parsearBloques, textoInline } from './richContent';

/** Blocks that are nothing without words. */
const LINES = new Set([
  'paragraph',
  'heading',
  'bulletListItem',
  'numberedListItem',
  'checkListItem',
  'toggleListItem',
  'quote',
  'codeBlock',
]);

const SHOWS_SOMETHING = /<(?:img|video|audio|table|hr|iframe)\b/i;

/** Whether a stored rich text says and shows nothing. */
export function isEmptyContent(content: string | null | undefined): boolean {
  const blocks = parsearBloques(content ?? '');
  if (!blocks) return !SHOWS_SOMETHING.test(content ?? '') && !htmlATexto(content ?? '');
  return aplanarBloques(blocks).every(({ block }) => isEmptyBlock(block));
}

const isEmptyBlock = ({ type = 'paragraph', content }: Bloque) =>
  LINES.has(type) &&
  !textoInline(content)
    .replace(/[\u200b\ufeff]/g, '')
    .trim();
