import { expect, test } from 'vitest';
import type { TaskStatus } from '../../records/task';
import { tareasRepetidas } from './changes';

test('tasks of one title are found, unless only one of them is open', () => {
  const task = (id: number, title: string, status: TaskStatus = 'pending') => ({
    ...{ id, title, status },
  });
  const found = tareasRepetidas([
    ...[task(1, 'Pintar'), task(2, ' pintar'), task(3, 'Pintar la sala')],
    ...[task(4, 'Lijar'), task(5, 'Lijar', 'completed')],
  ]);
  expect([...found]).toEqual([1, 2]);
});
