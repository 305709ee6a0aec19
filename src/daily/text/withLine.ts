import { escaparHtml } from '../../records/html';
import { parrafoDeTexto, parsearBloques } from '../../records/richContent';
import { isEmptyLine } from './emptiness';

/** A stored text with one line more at its end, in place of an empty one that stands there. */
export function withLine(content: string, text: string): string {
  const blocks = parsearBloques(content);
  if (!blocks) return `${content}<p>${escaparHtml(text)}</p>`;
  const last = blocks.at(-1);
  const kept = last && isEmptyLine(last) ? blocks.slice(0, -1) : blocks;
  return JSON.stringify([...kept, parrafoDeTexto(text)]);
}
