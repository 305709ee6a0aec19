// @vitest-environment jsdom
import { expect, test } from 'vitest';
import { Posicion } from './position';

/** Lanes of 10 px a day, of which 100 days are in view. */
function lanes(dias: number) {
  let left = 0;
  const grid = {
    clientWidth: 1000,
    scrollWidth: dias * 10,
    get scrollLeft() {
      return Math.min(left, grid.scrollWidth - grid.clientWidth);
    },
    set scrollLeft(next: number) {
      left = Math.max(0, next);
    },
  };
  const position = new Posicion(() => grid as HTMLElement);
  const draw = (desde: string, dias: number) => {
    grid.scrollWidth = dias * 10;
    position.medir({ desde, dias, px: 10 }, 100);
  };
  return { grid, position, draw };
}

test('the lanes stay where they were opened until somebody takes them', () => {
  const { grid, position, draw } = lanes(400);
  draw('1970-01-01', 400);
  expect(grid.scrollLeft).toBe(1000);
  draw('1970-01-31', 400);
  expect(grid.scrollLeft).toBe(700);
  position.tomar();
  draw('1970-01-01', 400);
  expect(grid.scrollLeft).toBe(1000);
});

test('the same days stay in view, also where nobody has told yet that they were scrolled to', () => {
  const { grid, position, draw } = lanes(400);
  draw('1970-01-01', 400);
  position.tomar();
  grid.scrollLeft = 1500;
  draw('1969-12-22', 410);
  expect(grid.scrollLeft).toBe(1600);
  expect(position.momentoEn(0)).toBe(150);
});

test('lanes that are too short for a while lose no place', () => {
  const { grid, position, draw } = lanes(400);
  draw('1970-01-01', 400);
  position.tomar();
  draw('1970-01-01', 150);
  expect(grid.scrollLeft).toBe(500);
  draw('1970-01-01', 400);
  expect(grid.scrollLeft).toBe(1000);
});
