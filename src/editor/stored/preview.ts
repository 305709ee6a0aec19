import { escaparHtml } from '../../records/html';
import {
  aplanarBloques,
  type Bloque,
  objectsIn,
  parsearBloques,
  textoInline,
} from '../../records/richContent';
import { htmlToElement } from '../htmlToElement';

/** A stored text or an assistant's answer as HTML to look at: a line for each block, without what is in it. */
export function previewHtml(content: string): string {
  const blocks = parsearBloques(content);
  return blocks ? objectsIn<Bloque>(blocks).map(lineOf).filter(Boolean).join('\n') : content.trim();
}

function lineOf({ type, props, content }: Bloque): string {
  const words = escaparHtml(textoInline(content));
  if (!words) return '';
  if (type === 'bulletListItem') return `<ul><li>${words}</li></ul>`;
  if (type === 'numberedListItem') return `<ol><li>${words}</li></ol>`;
  const level = type === 'heading' ? Number(props?.level) || 2 : 0;
  return level ? `<h${level}>${words}</h${level}>` : `<p>${words}</p>`;
}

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
