import { expect, test } from 'vitest';
import { moveColumn, orderColumns } from './columnOrder';

const columns = [...'ABCD'].map((id) => ({ id }));

test.each([
  ['A', 'C', 'BCAD'],
  ['D', 'B', 'ADBC'],
  ['B', 'B', 'ABCD'],
  ['X', 'B', 'ABCD'],
])('%s dropped on %s gives %s', (dragged, target, order) => {
  expect(moveColumn([...'ABCD'], dragged, target).join('')).toBe(order);
});

test('columns that were never dragged come last', () => {
  const order = (stored: string[]) => orderColumns(columns, stored).map(({ id }) => id);
  expect(order(['C', 'X', 'A'])).toEqual([...'CABD']);
  expect(order([])).toEqual([...'ABCD']);
});
