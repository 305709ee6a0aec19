import { between } from '../between';
import { sinEntidades, textosYEtiquetas } from '../html';
import { isRecord } from '../isRecord';
import { type Bloque, objectsIn, parsearBloques } from '../richContent';
import { LEVELS } from './outline';

const LISTS = new Set(['bulletListItem', 'numberedListItem', 'checkListItem']);

/** The words of a line. What is only drawn in it, such as a name's pill, has none. */
export function textoDeInline(content: unknown): string {
  if (!Array.isArray(content)) return '';
  return content
    .filter(isRecord)
    .map((piece) => {
      if (piece.type === 'text') return String(piece.text ?? '');
      return piece.type === 'link' ? textoDeInline(piece.content) : '';
    })
    .join('');
}

/** Blocks as lines with their outline: two blanks a level, and a dash where they stand in a list. */
export const bloquesALineas = (blocks: readonly Bloque[], depth = 0): string[] =>
  linesOf(blocks, depth, ({ content }) => tidy(textoDeInline(content)));

function linesOf(
  blocks: readonly Bloque[],
  depth: number,
  textOf: (block: Bloque) => string,
): string[] {
  return objectsIn<Bloque>(blocks).flatMap((block) => {
    const { type = '', children = [] } = block;
    const text = textOf(block);
    const line = `${indented(depth)}${LISTS.has(type) ? '- ' : ''}${text}`;
    return [...(text ? [line] : []), ...linesOf(children, depth + 1, textOf)];
  });
}

const indented = (depth: number) => '  '.repeat(between(depth, 0, LEVELS));

const tidy = (text: string) => text.replace(/[ \t]+/g, ' ').trim();

/**
 * The same for whoever reads what the lines say: those that were ticked or struck through begin with
 * "[x] ", and code says nothing.
 */
export function textoDeRenglones(content: string): string {
  const blocks = parsearBloques(content);
  if (!blocks) return textOfHtml(content, true);
  return linesOf(blocks, 0, (block) => {
    const text = block.type === 'codeBlock' ? '' : tidy(textoDeInline(block.content));
    return text && isDone(block) ? `[x] ${text}` : text;
  }).join('\n');
}

const isDone = ({ type, props, content }: Bloque) =>
  (type === 'checkListItem' && props?.checked === true) ||
  objectsIn<{ text?: string; styles?: { strike?: boolean } }>(content).every(
    ({ text, styles }) => !text?.trim() || styles?.strike === true,
  );

/** The plain text of a stored note, one line for each block or list item. */
export function textoPlano(content: string): string {
  const blocks = parsearBloques(content);
  return blocks ? bloquesALineas(blocks).join('\n') : textOfHtml(content);
}

function textOfHtml(content: string, isReading = false): string {
  let depth = 0;
  let isCode = false;
  const text = textosYEtiquetas(content)
    .map((piece, index) => {
      if (index % 2 === 0) return isCode ? '' : piece.replace(/[\r\n]+/g, ' ');
      const [, closing, name = ''] = /^<(\/?)\s*([a-z0-9]+)/i.exec(piece) ?? [];
      const tag = name.toLowerCase();
      if (tag === 'pre') isCode = isReading && !closing;
      if (tag === 'input' && isReading && /\schecked\b/i.test(piece)) return '[x] ';
      if (tag === 'ul' || tag === 'ol') {
        depth = Math.max(0, depth + (closing ? -1 : 1));
        return closing ? '' : '\n';
      }
      if (tag === 'li' && !closing) return `\n${indented(depth - 1)}- `;
      return tag === 'br' || (closing && /^(?:li|p|h[1-6]|div)$/.test(tag)) ? '\n' : '';
    })
    .join('');
  return sinEntidades(text).split('\n').map(tidyLine).filter(Boolean).join('\n');
}

function tidyLine(line: string): string {
  const [, bullet = ''] = /^( *- )/.exec(line) ?? [];
  const rest = line
    .slice(bullet.length)
    .replace(/[ \t\u00a0]+/g, ' ')
    .trim();
  return rest && bullet + rest;
}
