/*
 * Checks that `mergeLightRecords` lays a light row over the full one with the same id, so that the
 * new name wins and the old notes stay.
 */
import { expect, test } from 'vitest';
import { type Meeting, mergeLightRecords } from './meeting';

test('a list that was read anew takes no text away that had been read', () => {
  const row = (id: number, fields: Partial<Meeting>) =>
    ({ id, workspace_id: 'w', name: '', date: '2027-01-01', ...fields }) as Meeting;
  const before = [row(1, { name: 'Semanal', notes: 'Todo' }), row(2, { _light: true })];
  const now = [row(1, { name: 'Mensual', _light: true }), row(2, { _light: true })];
  // Row 1 has its notes and no longer counts as light; row 2 never had any to keep.
  expect(mergeLightRecords(before, now)).toEqual([
    row(1, { name: 'Mensual', notes: 'Todo', _light: false }),
    now[1],
  ]);
});
