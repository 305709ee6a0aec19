import { expect, test } from 'vitest';
import type { TaskStatus } from '../../records/task';
import { conCambio, tareasRepetidas } from './changes';

test('tasks of one title are found, unless only one of them is open', () => {
  const task = (id: number, title: string, status: TaskStatus = 'pending') => ({
    id,
    title,
    status,
  });
  const found = tareasRepetidas([
    ...[task(1, 'Pintar'), task(2, ' pintar'), task(3, 'Pintar la sala')],
    ...[task(4, 'Lijar'), task(5, 'Lijar', 'completed')],
  ]);
  expect([...found]).toEqual([1, 2]);
});

test.each([
  [{ due_date: '2027-03-07' }, '2027-03-03'],
  // The editor moves the end with the due date, and leaves the beginning alone.
  [{ due_date: '2027-03-07', end_date: '2027-03-07' }, '2027-03-01'],
  [{ title: 'Otro' }, '2027-03-01'],
])('%j lets the task begin on %s', (cambio, start) => {
  const dates = { start_date: '2027-03-01', end_date: '2027-03-05', due_date: '2027-03-05' };
  const changed = conCambio({ id: 1, title: 'Pintar', status: 'pending', ...dates }, cambio);
  expect(changed.start_date).toBe(start);
});
