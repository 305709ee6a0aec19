import { commonLengths } from './commonLengths';
import {
  aplanarBloques,
  type Bloque,
  parrafoDeTexto,
  parsearBloques,
  textoDeBloque,
  tieneContenido,
} from './richContent';

/** What became of a line: `old` and `new` are its places in both texts. */
export type LineChange =
  | { kind: 'keep' | 'edit'; old: number; new: number }
  | { kind: 'del'; old: number }
  | { kind: 'ins'; new: number };

/** Beyond this, comparing takes longer than anybody waits. */
const MOST_PAIRS = 16_000_000;

/** How one list of lines became another. Lines are the same only when they are identical. */
export function diffDeRenglones(before: readonly string[], after: readonly string[]): LineChange[] {
  const changes: LineChange[] = [];
  // Most is written at the end: what comes before needs no comparing.
  let start = 0;
  while (start < Math.min(before.length, after.length) && before[start] === after[start]) {
    changes.push({ kind: 'keep', old: start, new: start++ });
  }
  const columns = after.length - start;
  const rows = before.length - start;
  const common =
    rows * columns > MOST_PAIRS ? [] : commonLengths(before, after, start, rows, columns);
  const inCommon = (old: number, next: number) =>
    common[(old - start) * (columns + 1) + next - start] ?? 0;
  let [old, next] = [start, start];
  while (old < before.length || next < after.length) {
    const below = inCommon(old + 1, next);
    const beside = inCommon(old, next + 1);
    if (old < before.length && next < after.length && before[old] === after[next]) {
      changes.push({ kind: 'keep', old: old++, new: next++ });
    } else if (old < before.length && (next === after.length || below >= beside)) {
      add(changes, { kind: 'del', old: old++ });
    } else {
      add(changes, { kind: 'ins', new: next++ });
    }
  }
  return changes;
}

/** A line that goes where another one comes was edited. */
function add(changes: LineChange[], change: Extract<LineChange, { kind: 'del' | 'ins' }>): void {
  const last = changes.at(-1);
  const [gone, come] = last?.kind === 'del' ? [last, change] : [change, last];
  if (gone.kind === 'del' && come?.kind === 'ins') {
    changes[changes.length - 1] = { kind: 'edit', old: gone.old, new: come.new };
  } else {
    changes.push(change);
  }
}

/**
 * Brings plain text, as `textoDeBloques` gave it and somebody edited it, back into the stored rich text.
 * Blocks whose line stayed keep everything; the others keep what they can.
 */
export function fusionarTextoEnBloques(stored: string, text: string): string {
  const lines = text.split('\n');
  const blocks = parsearBloques(stored);
  if (!blocks?.length) return JSON.stringify(lines.map(parrafoDeTexto));

  const flat = aplanarBloques(blocks);
  const changes = diffDeRenglones(
    flat.map(({ block }) => textoDeBloque(block)),
    lines,
  );
  const dropped: Place[] = [];
  let anchor: Place | null = null;
  for (const change of changes) {
    const place = change.kind === 'ins' ? undefined : flat[change.old];
    const line = change.kind === 'del' ? '' : (lines[change.new] ?? '');
    if (change.kind === 'ins') anchor = insert(parrafoDeTexto(line), anchor, blocks);
    else if (place && change.kind === 'del') dropped.push(place);
    else if (place) anchor = change.kind === 'keep' ? place : rewrite(place, line);
  }
  // The inner ones first: what is left in a block moves up to where it was.
  for (const { block, container } of dropped.reverse()) {
    container.splice(container.indexOf(block), 1, ...(block.children ?? []));
  }
  return JSON.stringify(blocks.length > 0 ? blocks : [parrafoDeTexto('')]);
}

interface Place {
  block: Bloque;
  container: Bloque[];
}

/** Right after the line above it, which may have others nested in it. */
function insert(block: Bloque, above: Place | null, blocks: Bloque[]): Place {
  const nested = above?.block.children;
  const container = !above ? blocks : nested?.length ? nested : above.container;
  const at = container === above?.container ? container.indexOf(above.block) + 1 : 0;
  container.splice(at, 0, block);
  return { block, container };
}

function rewrite({ block, container }: Place, line: string): Place {
  const { content } = parrafoDeTexto(line);
  if (tieneContenido(block)) {
    block.content = content;
    return { block, container };
  }
  const { children } = block;
  const paragraph = { ...parrafoDeTexto(line), ...(children ? { children } : {}) };
  container[container.indexOf(block)] = paragraph;
  return { block: paragraph, container };
}
