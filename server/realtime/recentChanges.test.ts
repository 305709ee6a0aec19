import { afterEach, expect, test, vi } from 'vitest';
import { ANNOUNCED_TABLES } from '../../src/records/kinds';
import { createRecentChanges } from './recentChanges';

const [norte, sur] = ['ws-cambios-norte', 'ws-cambios-sur'];
const EVERY_TABLE = ANNOUNCED_TABLES.map((tabla) => ({ tabla }));
const change = (...filas: number[]) => ({ tabla: 'tasks', op: 'UPDATE', filas });

afterEach(() => void vi.useRealTimers());

test('repeats what a workspace was told since, and that all has changed where that is not known', () => {
  vi.useFakeTimers();
  const { keep, told } = createRecentChanges();
  expect(told(norte, -1)).toEqual(EVERY_TABLE);
  vi.advanceTimersByTime(600_000);
  expect(told(norte, -30_000)).toEqual([]);
  keep(norte, change(1));
  vi.advanceTimersByTime(10_000);
  keep(norte, change(2));
  keep(sur, change(3));
  keep('canvas-1', { elements: [] });
  vi.advanceTimersByTime(1_000);
  expect(told(norte)).toEqual([]);
  expect(told(norte, -5_000)).toEqual([change(2)]);
  expect(told(norte, -20_000)).toEqual([change(1), change(2)]);
  expect(told(norte, -600_001)).toEqual(EVERY_TABLE);
  expect(told('canvas-1', -5_000)).toEqual([]);
});

test('keeps little, however much is changed', () => {
  vi.useFakeTimers();
  const { keep, told } = createRecentChanges();
  vi.advanceTimersByTime(60_000);
  keep(norte, change(...Array(101).keys()));
  for (let letter = 0; letter < 501; letter++) keep(norte, change(1));
  expect(told(norte, -20_000)).toEqual([{ ...change(), filas: null }, change(1)]);
  vi.advanceTimersByTime(1_000);
  for (let row = 2; row < 501; row++) keep(norte, change(row));
  expect(told(norte, -20_000)).toEqual(EVERY_TABLE);
  expect(told(norte, -500)).toHaveLength(499);
});
