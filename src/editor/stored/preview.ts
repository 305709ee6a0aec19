import {
  aplanarBloques,
  type Bloque,
  parsearBloques,
  textoInline,
} from '../../records/richContent';
import { htmlToElement } from '../htmlToElement';
import { blocksJsonToHtml } from './blocksJsonToHtml';

/** A stored text or an assistant's answer as HTML to look at, without its empty lines. */
export const previewHtml = (content: string): string =>
  blocksJsonToHtml(content).replaceAll('<p></p>', '').trim();

const LINE_ENDS = 'p, h1, h2, h3, h4, h5, h6, li, td, th, div, blockquote, pre, br';

/** The words of a stored text, in lines. */
export function contentToPlainText(content: string | null | undefined): string {
  const blocks = parsearBloques(content ?? '');
  return (blocks ? textOfBlocks(blocks) : textOfHtml(content ?? ''))
    .replace(/\n{3,}/g, '\n\n')
    .trim();
}

const textOfBlocks = (blocks: Bloque[]) =>
  aplanarBloques(blocks)
    .map(({ block }) => textoInline(block.content))
    .filter(Boolean)
    .join('\n');

function textOfHtml(html: string): string {
  const element = htmlToElement(html);
  for (const end of element.querySelectorAll(LINE_ENDS)) {
    if (end.tagName === 'BR') end.replaceWith('\n');
    else end.append('\n');
  }
  // What lies in a point of a list has lines of its own.
  for (const list of element.querySelectorAll('li > :is(ul, ol)')) {
    if (!list.previousSibling?.textContent?.endsWith('\n')) list.before('\n');
  }
  return element.textContent ?? '';
}
