import { textosYEtiquetas } from '../html';
import { isRecord } from '../isRecord';
import { type Bloque, objectsIn, parsearBloques } from '../richContent';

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
export function bloquesALineas(blocks: readonly Bloque[], depth = 0): string[] {
  return objectsIn<Bloque>(blocks).flatMap(({ type = '', content, children = [] }) => {
    const text = textoDeInline(content)
      .replace(/[ \t]+/g, ' ')
      .trim();
    const line = `${'  '.repeat(depth)}${LISTS.has(type) ? '- ' : ''}${text}`;
    return [...(text ? [line] : []), ...bloquesALineas(children, depth + 1)];
  });
}

/** The plain text of a stored note, one line for each block or list item. */
export function textoPlano(content: string): string {
  const blocks = parsearBloques(content);
  if (Array.isArray(blocks)) return bloquesALineas(blocks).join('\n');
  let depth = 0;
  const text = textosYEtiquetas(content)
    .map((piece, index) => {
      if (index % 2 === 0) return piece.replace(/[\r\n]+/g, ' ');
      const [, closing, name = ''] = /^<(\/?)\s*([a-z0-9]+)/i.exec(piece) ?? [];
      const tag = name.toLowerCase();
      if (tag === 'ul' || tag === 'ol') {
        depth = Math.max(0, depth + (closing ? -1 : 1));
        return closing ? '' : '\n';
      }
      if (tag === 'li' && !closing) return `\n${'  '.repeat(Math.max(0, depth - 1))}- `;
      return tag === 'br' || (closing && /^(?:li|p|h[1-6]|div)$/.test(tag)) ? '\n' : '';
    })
    .join('')
    .replace(/&(nbsp|amp|lt|gt);/g, (_, name: string) => CHARACTERS[name] ?? '');
  return text.split('\n').map(tidyLine).filter(Boolean).join('\n');
}

const CHARACTERS: Record<string, string> = { nbsp: ' ', amp: '&', lt: '<', gt: '>' };

function tidyLine(line: string): string {
  const [, bullet = ''] = /^( *- )/.exec(line) ?? [];
  const rest = line
    .slice(bullet.length)
    .replace(/[ \t\u00a0]+/g, ' ')
    .trim();
  return rest && bullet + rest;
}
