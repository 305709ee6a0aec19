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
    return list.length === 0 || list.some(isRecord) ? list : null;
  } catch {
    return null;
  }
}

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
