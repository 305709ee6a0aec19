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
  let above: Bloque[] = [];
  for (const { depth, ...line } of lines) {
    const block: Bloque = line;
    const parent = above.slice(0, depth).findLast(({ type }) => !COLUMNS.has(type));
    if (parent) parent.children = [...(parent.children ?? []), block];
    else blocks.push(block);
    above = [...above.slice(0, parent ? above.indexOf(parent) + 1 : 0), block];
  }
  return blocks;
}
