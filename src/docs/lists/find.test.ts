import { expect, test } from 'vitest';
import type { Document } from '../../records/document';
import { placeOfNew } from './find';

test.each([
  ['an own document', {}, 1],
  ['one that was shared alone', { shared: true, tree_permission: null }, null],
  ['a shared tree to read', { shared: true, tree_permission: 'view' }, null],
  ['a shared tree to write in', { shared: true, tree_permission: 'edit' }, 1],
])('what is made in %s', (_case, document, place) => {
  expect(placeOfNew([{ id: 1, ...document } as Document], 1)).toBe(place);
});
