/*
 * Pins down the planner's minute arithmetic: which gaps stay free between busy stretches, how
 * shared minutes add up, and how clock text and minutes convert at their edges. Gaps treat
 * overlapping busy stretches as one, while the sum counts each of them.
 */
import { expect, test } from 'vitest';
import { aHora, aMinutos, huecosLibres, minutosOcupados, type Rango } from './minutes';

test.each<[string, Rango[], Rango[]]>([
  ['nothing busy', [], [[540, 720]]],
  [
    'overlapping, and out of order',
    [
      [630, 690],
      [600, 660],
    ],
    [
      [540, 600],
      [690, 720],
    ],
  ],
  ['all of it busy', [[500, 800]], []],
  [
    'only touching',
    [
      [500, 540],
      [720, 800],
    ],
    [[540, 720]],
  ],
  [
    'one inside another',
    [
      [550, 700],
      [560, 570],
    ],
    [
      [540, 550],
      [700, 720],
    ],
  ],
])('the free part of 9 to 12 with %s', (_, busy, free) => {
  expect(huecosLibres([540, 720], busy)).toEqual(free);
});

test('what a stretch shares with busy ones counts each time', () => {
  const busy: Rango[] = [
    [590, 610],
    [650, 700],
  ];
  expect(minutosOcupados(600, 60, busy)).toBe(20);
  // The added stretch lies wholly inside 590 to 610, yet its five minutes count again: 10 + 10 +
  // 5.
  expect(minutosOcupados(600, 60, [...busy, [600, 605]])).toBe(25);
});

test.each([
  ['09:30', 570],
  ['9:5', 545],
  ['09:30:59', 570],
  ['nueve', 0],
  ['', 0],
  [null, 0],
])('%j is minute %s', (text, minutes) => {
  expect(aMinutos(text)).toBe(minutes);
});

test('the end of the day is still a time of that day', () => {
  expect([aHora(1440), aHora(-5), aHora(545.4)]).toEqual(['23:59', '00:00', '09:05']);
});
