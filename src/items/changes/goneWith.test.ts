import { expect, test } from 'vitest';
import type { Document } from '../../records/document';
import { goneWith } from './goneWith';
import { keyOf, refOf } from './item';

const document = (id: number, parent_document_id: number | null) =>
  ({ id, parent_document_id, name: `${id}` }) as Document;
const documents = [document(1, null), document(2, 1), document(3, 2), document(4, null)];

test.each([
  [['document:1'], { 'document:1': ['1', '2', '3'] }],
  [['document:3', 'document:1', 'canvas:2'], { 'document:1': ['1', '2', '3'], 'canvas:2': ['2'] }],
  [['document:4', 'file:4'], { 'document:4': ['4'], 'file:4': ['4'] }],
])('with %s goes what lies in it, once', (keys, expected) => {
  const { topmost } = goneWith(keys.map(refOf), documents);
  const gone = topmost.map(({ item, ids }) => [keyOf(item), [...ids]]);
  expect(Object.fromEntries(gone)).toEqual(expected);
});

test('the tabs of what is gone close, and those of files that lay in it', () => {
  const { closes } = goneWith([refOf('document:1')], documents);
  const file = (document_id: number) =>
    ({ ...refOf('file:9'), file: { document_id } }) as Parameters<typeof closes>[0];
  const tabs = [...['document:3', 'document:4', 'canvas:1'].map(refOf), file(2), file(4)];
  expect(tabs.map(closes)).toEqual([true, false, false, true, false]);
});
