// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { onDataChanged } from '../dataChanged';
import { markOwnWrite, settleOwnWrite } from '../echo';
import { eventBus, type RowId } from '../events';
import { changeCollector } from './changeCollector';

const heard: unknown[] = [];
eventBus.on('tasks:updated', (payload) => heard.push(payload.filas));
eventBus.on('workspace:documents:changed', (payload) => heard.push(payload.filas));

beforeEach(() => {
  heard.length = 0;
  vi.useFakeTimers();
});
afterEach(() => vi.useRealTimers());

const rows = (from: number, count: number) => Array.from({ length: count }, (_, i) => from + i);

test.each([
  ['the rows of a burst', [rows(1, 3), rows(3, 2)], [1, 2, 3, 4], 4],
  ['that they are many, and which', [rows(1, 20), rows(1, 1), rows(30, 1)], null, 21],
  ['that nobody knows which they are', [rows(1, 20), undefined, rows(1, 1)], null, undefined],
])('one event tells %s', (_case, bursts, filas, named) => {
  const ids = vi.fn();
  const stop = eventBus.on('tasks:updated', (told) => ids(told.ids?.length));
  const receive = changeCollector('w');
  for (const some of bursts) {
    receive({ tabla: 'tasks', op: 'INSERT', filas: some });
    vi.advanceTimersByTime(399);
  }
  expect(heard).toEqual([]);
  vi.advanceTimersByTime(1);
  expect(heard).toEqual([filas]);
  expect(ids).toHaveBeenCalledWith(named);
  stop();
});

test('the echo of an own save is dropped, and nothing else', () => {
  const receive = changeCollector('w');
  const announce = (op: string, ...filas: RowId[]) => {
    receive({ tabla: 'documents', op, filas });
    vi.advanceTimersByTime(400);
    return heard.splice(0);
  };
  markOwnWrite('documents', 42);
  expect(announce('UPDATE', 42)).toEqual([]);
  expect(announce('UPDATE', '42')).toEqual([]);
  expect(announce('DELETE', 42)).toEqual([[42]]);
  expect(announce('PLACE', 42)).toEqual([[42]]);
  expect(announce('UPDATE', 42, 43)).toEqual([[42, 43]]);
  settleOwnWrite('documents', 42);
  vi.advanceTimersByTime(5_000);
  expect(announce('UPDATE', 42)).toEqual([[42]]);
});

test.each([
  ['an entity takes its relations along', 'knowledge_entities', 'workspace:relations:changed'],
  ['a series takes its repetitions along', 'calendar_events', 'workspace:events:changed'],
] as const)('%s where it is deleted', (_case, tabla, event) => {
  const reload = vi.fn();
  eventBus.on(event, ({ filas }) => filas || reload());
  const receive = changeCollector('w');
  receive({ tabla, op: 'INSERT', filas: [1] });
  vi.advanceTimersByTime(400);
  expect(reload).not.toHaveBeenCalled();
  receive({ tabla, op: 'DELETE', filas: [1] });
  vi.advanceTimersByTime(400);
  expect(reload).toHaveBeenCalledTimes(1);
});

test('a clip that arrives is told to whoever follows no list, and once to the lists', () => {
  const [anybody, list, rows] = [vi.fn(), vi.fn(), vi.fn()];
  onDataChanged(['clip'], anybody);
  onDataChanged(['clip'], list, { withoutFeed: true });
  eventBus.on('workspace:clips:changed', rows);
  changeCollector('w')({ tabla: 'web_clips', op: 'INSERT', filas: [7] });
  vi.advanceTimersByTime(1_000);
  expect([anybody, list, rows].map(({ mock }) => mock.calls.length)).toEqual([1, 0, 1]);
});
