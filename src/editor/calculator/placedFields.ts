import type { Node } from 'prosemirror-model';
import { flatTextOf } from '../drawing/flatText';
import { blockReader } from '../drawing/readBlocks';
import { type Field, fieldsIn } from './fields';

const readFields = blockReader((block) => {
  const { text, positions } = flatTextOf(block, 0);
  const fields = fieldsIn(text).map((field) => movedTo(field, (place) => positions[place] ?? 0));
  return fields.length > 0 ? fields : null;
});

/** Every field, with its places in the document. */
export const fieldsOfDocument = (doc: Node): Field[] =>
  readFields(doc).flatMap(({ at, found }) =>
    found.map((field) => movedTo(field, (place) => place + at)),
  );

const movedTo = (field: Field, place: (place: number) => number): Field => ({
  ...field,
  from: place(field.from),
  to: place(field.to),
});
