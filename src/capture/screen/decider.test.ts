import { expect, test } from 'vitest';
import { crearDecisorDePantalla, manchaMayor } from './decider';
import { CELLS, COLUMNS } from './signature';

const screen = (bright: number[] = [], aspecto = 0.5625) => ({
  aspecto,
  celdas: Float32Array.from({ length: CELLS }, (_, cell) => (bright.includes(cell) ? 200 : 100)),
});
const at = (column: number, row: number) => row * COLUMNS + column;
/** None touches another. */
const scattered = (count: number) =>
  Array.from({ length: count }, (_, index) =>
    at(1 + 2 * (index % 31), 1 + 2 * Math.floor(index / 31)),
  );
const line = (length: number, row = 10) => Array.from({ length }, (_, index) => at(5 + index, row));

function looked(...bright: number[][]) {
  const decider = crearDecisorDePantalla();
  decider.tomar(screen());
  decider.analizada([screen()]);
  return decider.decidir(bright.map((cells) => screen(cells)));
}

test.each([
  ['nothing', [], 'misma pantalla'],
  ['69 cells here and there', scattered(69), 'misma pantalla'],
  ['70 cells here and there', scattered(70), 'cambió'],
  ['a patch of 19', line(19), 'misma pantalla'],
  ['a patch of 20', line(20), 'cambió'],
  ['the whole first row', Array.from({ length: COLUMNS }, (_, column) => column), 'misma pantalla'],
])('%s changed: %s', (_name, bright, motivo) => {
  expect(looked(bright)).toMatchObject({ motivo, analizar: motivo === 'cambió' });
});

test('the first screen is analysed, and the first of each shape', () => {
  const decider = crearDecisorDePantalla();
  expect(decider.decidir([]).motivo).toBe('sin firma');
  expect(decider.decidir([screen()]).motivo).toBe('primera');
  decider.analizada([screen(), null]);
  expect(decider.decidir([screen(), null]).motivo).toBe('sin firma');
  expect(decider.decidir([screen([], 1.6)]).motivo).toBe('otra ventana');
  decider.analizada([screen([], 1.6), screen([], 1), screen([], 0.75)]);
  expect(decider.decidir([screen([], 1.6)]).motivo).toBe('misma pantalla');
  expect(decider.decidir([screen()]).motivo).toBe('otra ventana');
});

test('a clock stops counting after it changed three times, a slide never does', () => {
  const decider = crearDecisorDePantalla();
  decider.analizada([screen()]);
  for (const second of [0, 1, 2, 3]) decider.tomar(screen(second % 2 ? line(25) : []));
  expect(decider.decidir([screen(line(25))]).motivo).toBe('misma pantalla');
  expect(decider.decidir([screen(line(25, 20))]).motivo).toBe('cambió');

  const slides = crearDecisorDePantalla();
  const slide = Array.from({ length: 600 }, (_, index) =>
    at(5 + (index % 50), 5 + Math.floor(index / 50)),
  );
  slides.analizada([screen()]);
  for (const second of [0, 1, 2, 3]) slides.tomar(screen(second % 2 ? slide : []));
  expect(slides.decidir([screen(slide)]).motivo).toBe('cambió');
});

test('a patch goes on over corners, and not around the edge', () => {
  const map = new Uint8Array(CELLS);
  for (const cell of [at(63, 3), at(0, 4), at(10, 10), at(11, 11), at(12, 10)]) map[cell] = 1;
  expect(manchaMayor(map)).toBe(3);
});
