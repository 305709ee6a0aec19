import { expect, test } from 'vitest';
import type { Document } from '../../../records/document';
import type { TreeItem } from '../rows';
import { type DropTarget, placeAt, positionIn } from './place';

const doc = (id: number, parent: number | null, order: number, more: object = {}) =>
  ({
    id,
    parent_document_id: parent,
    order,
    name: `${id}`,
    workspace_id: 'w',
    ...more,
  }) as Document;

const DOCUMENTS = [
  doc(1, null, 0),
  doc(2, null, 1000),
  doc(3, null, 2000),
  doc(4, 1, 0),
  doc(5, 4, 0),
  doc(6, null, 500, { shared: true, is_shared_root: true }),
  doc(7, 6, 0, { shared: true }),
];
const document = (id: number) =>
  ({ type: 'document', record: DOCUMENTS.find((each) => each.id === id) }) as TreeItem;
const canvasIn = (parent_document_id: number) =>
  ({ type: 'canvas', record: { id: 1, parent_document_id } }) as TreeItem;

const fileIn = (document_id: number, workspace_id: string) =>
  ({ type: 'file', record: { id: 1, document_id, workspace_id } }) as TreeItem;

const at = (id: number, position: 'before' | 'inside' | 'after' = 'inside'): DropTarget => ({
  id,
  position,
});

test.each<[string, TreeItem, DropTarget, object | null]>([
  ['into an empty document', document(3), at(5), { parent: 5, order: 0 }],
  ['behind what lies in it', document(3), at(1), { parent: 1, order: 1000 }],
  ['before the first', document(4), at(1, 'before'), { parent: null, order: -1000 }],
  ['between two', document(1), at(3, 'before'), { parent: null, order: 1500 }],
  ['behind one', document(4), at(2, 'after'), { parent: null, order: 1500 }],
  ['behind the last', document(1), at(3, 'after'), { parent: null, order: 3000 }],
  ['into what lies in it', document(1), at(5), null],
  ['beside what lies in it', document(1), at(4, 'after'), null],
  ['to the top', document(4), 'root', { parent: null, order: 3000 }],
  ['to the top, where it is', document(1), 'root', null],
  ['a canvas into another document', canvasIn(1), at(2), { parent: 2 }],
  ['a canvas to where it is', canvasIn(1), at(1), null],
  ['a canvas to the top', canvasIn(1), 'root', null],
  ['into what others share', document(2), at(6), null],
  ['beside what lies in it', document(2), at(7, 'after'), null],
  [
    'what others share, to a place of the person’s own',
    document(6),
    at(1),
    { parent: 1, order: 1000 },
  ],
  ['out of what others share', document(7), 'root', null],
  ['a file out of what others share', fileIn(6, 'other'), at(2), null],
  ['a file into another document', fileIn(1, 'w'), at(2), { parent: 2 }],
])('%s', (_, dragged, target, place) => {
  expect(placeAt(dragged, target, DOCUMENTS)).toEqual(place);
});

test('the upper and the lower quarter of a row lie between documents', () => {
  const row = { top: 100, height: 28 };
  const found = [106, 107, 121, 122].map((y) => positionIn(row, y, document(1)));
  expect(found).toEqual(['before', 'inside', 'inside', 'after']);
  expect(positionIn(row, 101, canvasIn(1))).toBe('inside');
});
