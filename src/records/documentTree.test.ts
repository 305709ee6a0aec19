import { expect, test } from 'vitest';
import { documentTree } from './documentTree';

const doc = (id: number, parent_document_id: number | null) => ({
  id,
  name: `D${id}`,
  parent_document_id,
});
const names = (documents: { name: string }[]) => documents.map(({ name }) => name).join(' ');

const tree = documentTree([doc(3, 2), doc(1, null), doc(2, 1), doc(4, 1), doc(5, 99)]);

test('a path leads from the top down to the document', () => {
  expect(names(tree.path('3'))).toBe('D1 D2 D3');
  expect(names(tree.path(5))).toBe('D5');
  expect([tree.path(99), tree.path(null)]).toEqual([[], []]);
});

test('what lies in a folder that is not in the list stands at the top', () => {
  expect(names(tree.children(null))).toBe('D1 D5');
  expect(names(tree.children('1'))).toBe('D2 D4');
});

test('below a document lies everything at any depth, also in a ring', () => {
  expect([...tree.subtree(1)]).toEqual(['1', '2', '4', '3']);
  const ring = documentTree([doc(1, 2), doc(2, 1)]);
  expect([...ring.subtree(1)]).toEqual(['1', '2']);
  expect(names(ring.path(1))).toBe('D2 D1');
});
