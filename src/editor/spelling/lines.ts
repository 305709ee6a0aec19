import type { Node } from 'prosemirror-model';

/** The words of one block. */
export interface Line {
  id: string;
  text: string;
  /** Where its first sign stands in the document; the others follow one by one. */
  start: number;
}

/** A block that didn't change is the same object as before. */
const texts = new WeakMap<Node, string>();

/** Every block that has words, except code and tables. */
export function linesIn(document: Node): Line[] {
  const lines: Line[] = [];
  document.descendants((block, at) => {
    const content = block.type.name === 'blockContainer' ? block.firstChild : null;
    if (content?.isTextblock && !content.type.spec.code) {
      const text = textOf(content);
      if (text.trim()) lines.push({ id: block.attrs.id, text, start: at + 2 });
    }
    return !block.isTextblock;
  });
  return lines;
}

function textOf(content: Node): string {
  const known = texts.get(content);
  if (known !== undefined) return known;
  const text = content.children.map((piece) => piece.text ?? ' '.repeat(piece.nodeSize)).join('');
  texts.set(content, text);
  return text;
}
