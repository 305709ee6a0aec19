import type { Node, NodeType, Schema } from 'prosemirror-model';

type Children = readonly Node[];

/**
 * What two people do to one block at the same moment can leave it with two lines, or with two lists below
 * it. The library that draws a shared text takes such a block out of it, words and all, for everybody.
 * With this it gets one that holds all of them.
 */
export function keepWhole(schema: Schema): void {
  const make = schema.node;
  schema.node = function (type, attrs, content, marks) {
    try {
      return make.call(this, type, attrs, content, marks);
    } catch (error) {
      const nodeType = typeof type === 'string' ? schema.nodes[type] : type;
      const mended = nodeType && Array.isArray(content) && mend(nodeType, attrs, content);
      if (mended) return mended;
      throw error;
    }
  };
}

function mend(type: NodeType, attrs: Node['attrs'] | null | undefined, content: Children) {
  const children =
    type.name === 'blockContainer' ? oneLineOneList(type, attrs?.id, content) : content;
  // Also gives what has become empty the least that it must hold.
  return type.createAndFill(attrs, [...children]);
}

/** The first line stays, every other one goes to the blocks below it. */
function oneLineOneList(container: NodeType, id: unknown, content: Children): Children {
  const { blockGroup } = container.schema.nodes;
  const [line, ...others] = distinct(content.filter(({ type }) => type !== blockGroup));
  const below = [
    // Everybody who sees the block has to call them the same.
    ...others.map((other, index) => container.create({ id: `${id}+${index + 1}` }, other)),
    ...content.filter(({ type }) => type === blockGroup).flatMap((list) => list.children),
  ];
  const list = below.length > 0 && blockGroup ? [blockGroup.create(null, below)] : [];
  return line ? [line, ...list] : list;
}

/** Two who change the kind of one line leave its words twice: the longer text has what both wrote. */
function distinct(lines: Children): Children {
  return lines.filter((line, index) => {
    if (!line.isTextblock) return true;
    const text = line.textContent;
    return !lines.some(({ textContent: other }, place) => {
      const isSame = other === text;
      return place !== index && other.includes(text) && (!isSame || place < index);
    });
  });
}
