import type { Node } from 'prosemirror-model';
import { NO_TEXT } from '../../records/coediting';

/** The text of a block in one piece, and where in the document each of its characters stands. */
export interface FlatText {
  text: string;
  /** One more than there are characters: the last one is the end. */
  positions: number[];
}

/** `at` is where the content of the block begins. */
export function flatTextOf(block: Node, at: number): FlatText {
  const pieces: string[] = [];
  const positions: number[] = [];
  const add = (parent: Node, start: number) => {
    parent.forEach((node, offset) => {
      const position = start + offset;
      if (!node.isText && !node.isLeaf) {
        add(node, position + 1);
        return;
      }
      const text = node.text ?? NO_TEXT;
      pieces.push(text);
      for (let index = 0; index < text.length; index++) positions.push(position + index);
    });
  };
  add(block, at);
  positions.push(at + block.content.size);
  return { text: pieces.join(''), positions };
}
