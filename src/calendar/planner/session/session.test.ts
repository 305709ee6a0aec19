import { expect, test } from 'vitest';
import type { ScreenTask } from '../../../records/task';
import {
  cuotaCambiada,
  eventOfBlock,
  NEW_SESSION,
  pickedIds,
  tasksToPlace,
  withDuration,
  withKnownTasks,
  withOwner,
  withPick,
  withProposal,
  withSwap,
} from './session';

const task = (id: string, fields: Partial<ScreenTask> = {}) =>
  ({ id, title: id, status: 'pending', ...fields }) as unknown as ScreenTask;
const tasks = new Map(
  [task('a'), task('b', { due_date: '2027-03-09' }), task('c')].map((each) => [
    String(each.id),
    each,
  ]),
);
const block = { taskId: 'a', dateStr: '2027-03-08', startMin: 540, durMin: 60 };

test('a task is in one bucket at most, and leaves with its block', () => {
  const both = withPick(withPick(NEW_SESSION, 'a', 'critico'), 'b', 'medio');
  const moved = withPick(both, 'a', 'operativa');
  expect(moved.picks).toEqual({ critico: [], medio: ['b'], operativa: ['a'] });
  const proposed = withProposal(moved, block);
  expect(withPick(proposed, 'a', 'operativa')).toMatchObject({ ...both, picks: { operativa: [] } });
  expect(withSwap(proposed, 'c', 'a', 'operativa')).toMatchObject({
    picks: { operativa: ['c'] },
    proposals: [],
  });
  // One that is done meanwhile would fill its quota for good.
  expect(pickedIds(withKnownTasks(moved, new Map([['b', task('b')]])))).toEqual(['b']);
});

test('a quota stays between what is picked and nine', () => {
  const quota = { critico: 1, medio: 3, operativa: 9 };
  expect(cuotaCambiada(quota, 'medio', -1, 2)).toMatchObject({ medio: 2 });
  expect(cuotaCambiada(quota, 'medio', -1, 3)).toBeNull();
  expect(cuotaCambiada(quota, 'operativa', 1, 0)).toBeNull();
});

test('who follows a task up needs little time for it, at any hour', () => {
  const picked = withProposal(withPick(withPick(NEW_SESSION, 'a', 'critico'), 'b', 'medio'), block);
  const followed = withOwner(picked, 'a', 'otro');
  expect(followed.proposals).toEqual([{ ...block, durMin: 15 }]);
  expect(tasksToPlace(withDuration(followed, 'b', 90), tasks, new Set())).toEqual([
    { id: 'a', owner: 'otro', energy: 'shallow', durMin: 15, hasta: null },
    { id: 'b', owner: 'yo', energy: 'deep', durMin: 90, hasta: '2027-03-09' },
  ]);
  expect(tasksToPlace(followed, tasks, new Set(['a'])).map(({ id }) => id)).toEqual(['b']);
});

test('an event ends with its day', () => {
  const late = { ...block, startMin: 23 * 60 + 30 };
  const event = eventOfBlock(late, task('a'), { owner: 'otro', collectionId: null });
  expect(event).toMatchObject({
    title: 'Seguimiento: a',
    start_time: '23:30',
    end_time: '23:59',
  });
});
