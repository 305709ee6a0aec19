import { expect, test } from 'vitest';
import { CELLS, COLUMNS, mapaDeCambios, mismoAspecto, unirCambios } from './signature';

const screen = (bright: Record<number, number> = {}, aspecto = 0.5625) => ({
  aspecto,
  celdas: Float32Array.from({ length: CELLS }, (_, cell) => bright[cell] ?? 100),
});
const changed = (map: Uint8Array) => [...map.keys()].filter((cell) => map[cell]);
const at = (column: number, row: number) => row * COLUMNS + column;

test('a cell has changed when its brightness differs by more than 12', () => {
  const after = screen({ 0: 112, 5: 112.5, 7: 87, [CELLS - 1]: 0 });
  expect(changed(mapaDeCambios(screen(), after))).toEqual([5, 7, CELLS - 1]);
});

test('a cell moves, with those around it, once it changed in three maps', () => {
  const corner = at(63, 35);
  const edge = at(0, 10);
  const twice = at(30, 20);
  const map = (...cells: number[]) =>
    Uint8Array.from({ length: CELLS }, (_, cell) => (cells.includes(cell) ? 1 : 0));
  const maps = [map(corner, edge, twice), map(corner, edge, twice), map(corner, edge), map()];
  expect(changed(unirCambios(maps))).toEqual([
    ...[at(0, 9), at(1, 9), at(0, 10), at(1, 10), at(0, 11), at(1, 11)],
    ...[at(62, 34), at(63, 34), at(62, 35), corner],
  ]);
});

test('windows of another shape are other screens', () => {
  expect(mismoAspecto(screen(), screen({}, 0.58))).toBe(true);
  expect(mismoAspecto(screen(), screen({}, 0.6))).toBe(false);
});
