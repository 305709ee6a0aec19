import type { Node } from 'prosemirror-model';

/** What was found in a text block, whose content begins at `at`. */
export interface InBlock<Found> {
  at: number;
  found: Found;
}

/**
 * Gathers what `read` finds in the text blocks of a document, in their order. Blocks that didn't change aren't
 * read again, so nothing outside a block may count.
 */
export function blockReader<Found>(read: (block: Node) => Found | null) {
  const known = new WeakMap<Node, readonly InBlock<Found>[]>();

  function inside(node: Node): readonly InBlock<Found>[] {
    if (node.isTextblock) {
      const found = read(node);
      return found === null ? NONE : [{ at: 0, found }];
    }
    const all: InBlock<Found>[] = [];
    node.forEach((child, offset) => {
      for (const { at, found } of gather(child)) all.push({ at: at + offset + 1, found });
    });
    return all.length > 0 ? all : NONE;
  }

  function gather(node: Node): readonly InBlock<Found>[] {
    const all = known.get(node) ?? inside(node);
    known.set(node, all);
    return all;
  }
  return gather;
}

const NONE: readonly never[] = [];
