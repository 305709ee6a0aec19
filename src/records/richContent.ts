import { htmlATexto } from './html';
import { isRecord } from './isRecord';

/** A block of a stored rich text, as far as its words go. */
export interface Bloque {
  type?: string;
  props?: Record<string, unknown>;
  /** Pieces of a line, or a table. */
  content?: unknown;
  children?: Bloque[];
}

/** The same with the ids by which an editor tells its blocks apart. */
export const conIds = (blocks: readonly Bloque[], newId: () => string): Bloque[] =>
  blocks.map((block) => ({
    id: newId(),
    ...block,
    children: conIds(block.children ?? [], newId),
  }));

/** The blocks of a stored rich text, or null where it is HTML, also HTML that merely begins with "[". */
export function parsearBloques(body: string): Bloque[] | null {
  const text = body.trim();
  if (!text) return [];
  if (!text.startsWith('[')) return null;
  try {
    const list = JSON.parse(text);
    return list.length === 0 || list.some(isRecord) ? wholeBlocks(list) : null;
  } catch {
    return null;
  }
}

/** Whoever may write in a text may store anything in it: what is broken there costs none of the rest. */
const wholeBlocks = (list: unknown): Bloque[] =>
  objectsIn<Bloque>(list).map((block) => {
    const { type, props, content, children } = block;
    return {
      ...block,
      ...(type !== undefined && typeof type !== 'string' && { type: 'paragraph' }),
      ...(props !== undefined && { props: wholeProps(props) }),
      ...(Boolean(content) && { content: wholeContent(content) }),
      ...(children !== undefined && { children: wholeBlocks(children) }),
    };
  });

function wholeContent(content: unknown): unknown {
  if (typeof content === 'string') return content;
  if (Array.isArray(content)) return wholeLine(content);
  const { rows, ...table } = recordIn(content);
  if (!Array.isArray(rows)) return [];
  const wholeRows = objectsIn<{ cells?: unknown }>(rows).map(({ cells, ...row }) => ({
    ...row,
    cells: Array.isArray(cells) ? cells.map(wholeCell) : [],
  }));
  return { ...table, rows: wholeRows };
}

function wholeCell(cell: unknown): unknown {
  if (!isRecord(cell) || Array.isArray(cell)) return wholeLine(cell);
  const { type = 'tableCell', content, props } = cell;
  if (type !== 'tableCell') return wholeLine([cell]);
  return { ...cell, type, content: wholeLine(content), props: wholeProps(props) };
}

function wholeLine(line: unknown): unknown {
  if (typeof line === 'string') return line;
  return (Array.isArray(line) ? line : []).flatMap((piece) => {
    if (typeof piece === 'string') return piece;
    if (!isRecord(piece) || typeof piece.type !== 'string') return [];
    if (piece.type === 'text') return typeof piece.text === 'string' ? piece : [];
    return {
      ...piece,
      ...('props' in piece && { props: wholeProps(piece.props) }),
      ...(piece.type === 'link' && {
        content: wholeLine(piece.content || String(piece.href ?? '')),
      }),
    };
  });
}

function wholeProps(props: unknown): Record<string, unknown> {
  const given = recordIn(props);
  if (!Object.values(given).some(isRecord)) return given;
  return Object.fromEntries(Object.entries(given).filter(([, value]) => !isRecord(value)));
}

const recordIn = (value: unknown): Record<string, unknown> =>
  isRecord(value) && !Array.isArray(value) ? value : {};

/** Every block, each before those inside it, with the list that holds it. */
export function aplanarBloques(blocks: Bloque[]): { block: Bloque; container: Bloque[] }[] {
  return objectsIn<Bloque>(blocks).flatMap((block) => [
    { block, container: blocks },
    ...aplanarBloques(block.children ?? []),
  ]);
}

/** What a stored list holds, whoever wrote it. */
export function objectsIn<Item extends object>(list: unknown): Item[] {
  return Array.isArray(list) ? (list.filter(isRecord) as Item[]) : [];
}

export const tieneContenido = ({ content }: Bloque): boolean =>
  Array.isArray(content) || typeof content === 'string';

/** The words of a line, with the names of what it mentions. */
export function textoInline(content: unknown): string {
  if (typeof content === 'string') return content;
  return Array.isArray(content) ? content.map(textOfPiece).join('') : '';
}

interface Piece {
  type?: string;
  text?: string;
  content?: unknown;
  props?: Record<string, unknown>;
}

function textOfPiece(piece: string | Piece | null): string {
  if (typeof piece === 'string') return piece;
  if (piece?.type === 'text') return piece.text ?? '';
  if (piece?.type === 'link') return textoInline(piece.content);
  const { name, title, label, latex, code } = piece?.props ?? {};
  return String(name || title || label || latex || code || '');
}

/** The line of a block. What has no words is named, so that it keeps its place among the lines. */
export function textoDeBloque(block: Bloque): string {
  if (tieneContenido(block)) return textoInline(block.content);
  return block.type ? `⟨${WORDLESS[block.type] ?? block.type}⟩` : '';
}

const WORDLESS: Record<string, string> = {
  image: 'imagen',
  video: 'video',
  audio: 'audio',
  file: 'archivo',
  table: 'tabla',
  mermaid: 'diagrama',
  math: 'fórmula',
};

/** A stored rich text as one that can be typed into, a line for each block. */
export function textoDeBloques(body: string): string {
  const blocks = parsearBloques(body);
  if (!blocks) return htmlATexto(body);
  return aplanarBloques(blocks)
    .map(({ block }) => textoDeBloque(block))
    .join('\n');
}

export const parrafoDeTexto = (text: string): Bloque => ({
  type: 'paragraph',
  props: {},
  content: text ? [{ type: 'text', text, styles: {} }] : [],
});
