import { expect, it } from 'vitest';
import { computeDayZones } from './dayZones';
import type { Rango } from './minutes';
import { aHora, aMinutos } from './minutes';
import { computeWeekCapacity, type PlannerTask, placeTasksOnWeek } from './placement';

const DAYS = ['2026-09-21', '2026-09-22', '2026-09-23', '2026-09-24', '2026-09-25'];
const zones = computeDayZones();
const at = (from: string, to: string): Rango => [aMinutos(from), aMinutos(to)];
const meeting = new Map([['2026-09-21', [at('09:00', '10:07')]]]);

const task = (id: string, fields: Partial<PlannerTask> = {}): PlannerTask => ({
  id,
  owner: 'yo',
  energy: 'deep',
  durMin: 60,
  hasta: null,
  ...fields,
});
const told = (blocks: { taskId: string; dateStr: string; startMin: number }[]) =>
  blocks.map(
    ({ taskId, dateStr, startMin }) => `${taskId} ${dateStr.slice(-2)} ${aHora(startMin)}`,
  );

it('puts demanding work into the peak, what is due in time, and spreads the rest', () => {
  const tasks = [
    task('A'),
    task('B'),
    task('C', { durMin: 90, hasta: '2026-09-22' }),
    task('D', { owner: 'otro', energy: 'shallow', durMin: 15 }),
    task('E', { energy: 'shallow', durMin: 30 }),
    task('F', { energy: 'shallow', durMin: 30, hasta: '2026-09-10' }),
  ];
  const { placed, unplaced } = placeTasksOnWeek({ tasks, days: DAYS, zones, busyByDate: meeting });
  expect(told(placed)).toEqual([
    ...['C 22 09:00', 'A 23 09:00', 'B 24 09:00', 'D 25 11:00', 'F 21 11:00', 'E 21 11:30'],
  ]);
  expect(unplaced).toEqual([]);
});

const full = new Map(DAYS.map((day) => [day, [at('09:00', '18:00')]]));
const night = new Map(DAYS.map((day) => [day, [at('00:00', '24:00')]]));

it.each([
  ['outside the work day where that is full', full, true, ['A 21 08:00'], 0],
  ['nowhere where nothing is free', night, true, [], undefined],
  ['over what is there where the person wants it so', night, false, ['A 21 09:00'], 60],
])('places a task %s', (_, busyByDate, soloLibres, expected, overlap) => {
  const week = { tasks: [task('A')], days: DAYS, zones, busyByDate, soloLibres };
  const { placed } = placeTasksOnWeek(week);
  expect(told(placed)).toEqual(expected);
  expect(placed[0]?.pisa).toBe(overlap);
});

it('proposes nothing for hours that are over', () => {
  const ahora = { day: '2026-09-21', minute: aMinutos('16:00') };
  const week = { tasks: [task('A', { hasta: '2026-09-21' })], days: DAYS, zones, ahora };
  const { placed } = placeTasksOnWeek({ ...week, busyByDate: new Map() });
  expect(told(placed)).toEqual(['A 21 16:00']);
});

it('measures how full a week is, and counts what is booked twice once', () => {
  expect(computeWeekCapacity({ days: DAYS, zones, busyByDate: meeting })).toEqual({
    capacidad: 2025,
    ocupado: 67,
    libre: 1958,
    pct: 3,
  });
  const twice = new Map([['2026-09-21', [at('09:00', '10:00'), at('09:30', '10:00')]]]);
  expect(computeWeekCapacity({ days: DAYS, zones, busyByDate: twice }).ocupado).toBe(60);
  expect(computeWeekCapacity({ zones })).toEqual({ capacidad: 0, ocupado: 0, libre: 0, pct: 0 });
});
