import type { Node } from 'prosemirror-model';
import { flatTextOf } from '../drawing/flatText';
import { type Field, fieldsIn } from './fields';

/** A field with its place in the document. */
export type PlacedField = Field;

const NONE: readonly PlacedField[] = [];

/** Every field of a document, in its order. What didn't change since isn't read again. */
export function fieldsOfDocument(doc: Node): readonly PlacedField[] {
  const known = read.get(doc);
  if (known) return known;
  let fields: PlacedField[] | undefined;
  doc.forEach((node, offset) => {
    const inside = node.isTextblock ? fieldsOfBlock(node) : fieldsOfDocument(node);
    if (inside.length === 0) return;
    fields ??= [];
    for (const field of inside) fields.push(moved(field, offset + 1));
  });
  const found = fields ?? NONE;
  read.set(doc, found);
  return found;
}

/** By node, counted from where its content begins. */
const read = new WeakMap<Node, readonly PlacedField[]>();

function fieldsOfBlock(block: Node): readonly PlacedField[] {
  const known = read.get(block);
  if (known) return known;
  const { text, positions } = flatTextOf(block, 0);
  const found = fieldsIn(text).map((field) => ({
    ...field,
    from: positions[field.from] ?? 0,
    to: positions[field.to] ?? 0,
  }));
  read.set(block, found);
  return found;
}

const moved = (field: PlacedField, by: number) => ({
  ...field,
  from: field.from + by,
  to: field.to + by,
});
