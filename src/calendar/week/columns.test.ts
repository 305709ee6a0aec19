/*
 * Checks how overlapping stretches are spread over columns, and the CSS that a column becomes.
 */
import { expect, test } from 'vitest';
import { columnasDeSolapados, geometriaDeColumna } from './columns';

/**
 * Takes hours, where 9.5 is minute 570, and writes each place as `col/cols` in the order given.
 */
const at = (...times: [number, number][]) =>
  columnasDeSolapados(times.map(([from, to]) => ({ sMin: from * 60, eMin: to * 60 })))
    .map(({ col, cols }) => `${col}/${cols}`)
    .join(' ');

// In the chain the third stretch reuses column 0, free since 10, yet all three share a width of
// two columns.
test.each<[string, [number, number][], string]>([
  ['nothing', [], ''],
  [
    'one after the other',
    [
      [9, 10],
      [10, 11],
    ],
    '0/1 0/1',
  ],
  [
    'a chain',
    [
      [9, 10],
      [9.5, 11],
      [10.5, 12],
    ],
    '0/2 1/2 0/2',
  ],
  [
    'in any order',
    [
      [10, 11],
      [9, 10],
      [9.5, 10.5],
    ],
    '0/2 0/2 1/2',
  ],
  [
    'a long one beside short ones',
    [
      [9, 12],
      [9, 10],
      [10, 11],
      [13, 14],
    ],
    '1/2 0/2 0/2 0/1',
  ],
])('lays out %s', (_, times, expected) => expect(at(...times)).toBe(expected));

test('leaves a gap between columns', () => {
  expect(geometriaDeColumna({ col: 0, cols: 1 }).left).toBe('2px');
  // This column ends at 50% - 1px and the next begins at 50% + 2px, which leaves 3 pixels between
  // them.
  expect(geometriaDeColumna({ col: 1, cols: 4 })).toEqual({
    left: 'calc(25% + 2px)',
    width: 'calc(25% - 3px)',
  });
});
