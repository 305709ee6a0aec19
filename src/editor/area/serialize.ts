import { nodeToBlock } from '@blocknote/core';
import type { Node } from 'prosemirror-model';

/** Blocks that didn't change since are written once: a long text is reported at every letter. */
const written = new WeakMap<Node, string>();

/** The whole text as it is stored. */
export function serialize(doc: Node): string {
  const blocks: string[] = [];
  doc.firstChild?.forEach((node) => {
    const block = written.get(node) ?? JSON.stringify(nodeToBlock(node, doc));
    written.set(node, block);
    blocks.push(block);
  });
  return `[${blocks.join(',')}]`;
}
