import type { Bloque } from '../../../src/records/richContent';

/** A block as Markdown tells it: by itself, whatever it lies in. */
export interface Line {
  /** Without what lies in it, unless it is an item of a list: in those Markdown shows that, too. */
  block: Bloque;
  /** The same, as it is found in what `within` says of others. */
  whole: Bloque;
  /** The blocks that it lies in, from the outermost. */
  within: readonly Bloque[];
}

const COLUMNS = new Set<string | undefined>(['columnList', 'column']);
const isItem = ({ type }: Bloque) => type?.endsWith('ListItem') === true;

export function linesOf(blocks: readonly Bloque[], within: readonly Bloque[] = []): Line[] {
  return blocks.flatMap((whole) => {
    const { children = [] } = whole;
    if (isItem(whole) || (children.length === 0 && !COLUMNS.has(whole.type))) {
      return [{ block: whole, whole, within }];
    }
    const inside = linesOf(children, [...within, whole]);
    return COLUMNS.has(whole.type)
      ? inside
      : [{ block: { ...whole, children: [] }, whole, within }, ...inside];
  });
}

/** A block of a new text, and the line that it was, where it kept its place among the others. */
export interface Placed {
  block: Bloque;
  line?: Line;
}

/** Puts blocks back into what they lay in. A new one goes where both of its neighbours are. */
export function nested(placed: readonly Placed[]): Bloque[] {
  const blocks: Bloque[] = [];
  const holders = new Map<Bloque, Bloque>();
  let above: Line | undefined;
  let below = 0;
  placed.forEach(({ block, line }, at) => {
    while (below < placed.length && (below < at || !placed[below]?.line)) below += 1;
    const within = line?.within ?? placeOfNew(block, above, placed[below]?.line?.within ?? []);
    let list = blocks;
    for (const holder of within) {
      let held = holders.get(holder);
      if (!held && COLUMNS.has(holder.type)) {
        held = { ...holder, children: [] };
        holders.set(holder, held);
        list.push(held);
      }
      // Of a line that is gone, what lay in it moves up.
      if (held) list = held.children ??= [];
    }
    list.push(block);
    above = { block, whole: line?.whole ?? block, within };
    holders.set(above.whole, block);
  });
  return withWholeColumns(blocks);
}

function placeOfNew(
  block: Bloque,
  above: Line | undefined,
  below: readonly Bloque[],
): readonly Bloque[] {
  if (!above) return [];
  const path = [...above.within, above.whole];
  const parted = path.findIndex((holder, depth) => holder !== below[depth]);
  const shared = path.slice(0, parted < 0 ? path.length : parted);
  // Between two columns, or at the end of a list, it goes on with what stands above it.
  const goesOn = isItem(block) && block.type === above.block.type;
  return goesOn || shared.at(-1)?.type === 'columnList' ? above.within : shared;
}

/** One column alone is none. */
const withWholeColumns = (blocks: readonly Bloque[]): Bloque[] =>
  blocks.flatMap((block) => {
    if (!block.children?.length) return [block];
    const children = withWholeColumns(block.children);
    if (block.type !== 'columnList') return [{ ...block, children }];
    const columns = children.filter((column) => column.children?.length);
    return columns.length > 1
      ? [{ ...block, children: columns }]
      : columns.flatMap((column) => column.children ?? []);
  });
