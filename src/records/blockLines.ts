import { type Bloque, objectsIn } from './richContent';

/** A block without those below it. */
export interface Line extends Bloque {
  /** In how many others it lies. */
  depth: number;
}

/** What stands side by side stays together. */
const COLUMNS = new Set<string | undefined>(['columnList', 'column']);

/** All lines of a text, from above to below. */
export const linesOf = (blocks: readonly Bloque[], depth = 0): Line[] =>
  objectsIn<Bloque>(blocks).flatMap((block) => {
    const children = objectsIn<Bloque>(block.children);
    if (children.length === 0 || COLUMNS.has(block.type)) return [{ ...block, depth }];
    return [{ ...block, children: [], depth }, ...linesOf(children, depth + 1)];
  });

/** The blocks that consist of these lines. */
export function blocksOfLines(lines: readonly Line[]): Bloque[] {
  const blocks: Bloque[] = [];
  /** The block above at each depth. */
  const above: Bloque[] = [];
  for (const { depth, ...line } of lines) {
    const block: Bloque = line.children ? { ...line, children: [...line.children] } : line;
    let level = Math.min(depth, above.length);
    while (level > 0 && COLUMNS.has(above[level - 1]?.type)) level -= 1;
    const parent = above[level - 1];
    if (!parent) blocks.push(block);
    else if (parent.children) parent.children.push(block);
    else parent.children = [block];
    above.splice(level, above.length, block);
  }
  return blocks;
}
