import { expect, test } from 'vitest';
import { type LadoDeMenu, ladoDelMenu, posicionDelMenu, rectDeAncla } from './placement';

const page = { width: 1000, height: 800 };
const anchor = (left: number, top: number, width = 40, height = 20) =>
  rectDeAncla({ x: left, y: top, width, height });

test.each<[string, number, number, LadoDeMenu | 'auto', LadoDeMenu]>([
  ['below where it fits', 100, 300, 'auto', 'abajo'],
  ['above where only that fits', 700, 300, 'auto', 'arriba'],
  ['below where neither fits', 400, 700, 'auto', 'abajo'],
  ['where it is told to', 700, 300, 'abajo', 'abajo'],
  // 762 + 20 + 8 + 0 + 10 is exactly the height of the page.
  ['below with no room to spare', 662, 100, 'auto', 'abajo'],
  ['above when one pixel is missing', 663, 100, 'auto', 'arriba'],
])('a menu opens %s', (_, top, height, wanted, side) => {
  expect(ladoDelMenu(anchor(100, top), height, page, 'barra', wanted)).toBe(side);
});

test.each([
  ['a bar is centred', 'barra', 'abajo', anchor(480, 100), { left: 400, top: 128, flecha: 100 }],
  ['a bar stays inside', 'barra', 'abajo', anchor(950, 100), { left: 790, top: 128, flecha: 180 }],
  ['its arrow too', 'barra', 'abajo', anchor(990, 100, 4), { left: 790, top: 128, flecha: 186 }],
  ['a bar above', 'barra', 'arriba', anchor(480, 300), { left: 400, top: 242, flecha: 100 }],
  ['a list ends with its anchor', 'lista', 'abajo', anchor(480, 100), { left: 320, top: 124 }],
  ['a list begins at a point', 'lista', 'abajo', anchor(480, 100, 0, 0), { left: 480, top: 104 }],
  ['a list is pushed up', 'lista', 'abajo', anchor(480, 770), { left: 320, top: 740 }],
] as const)('%s', (_, form, side, box, position) => {
  expect(posicionDelMenu(box, { width: 200, height: 50 }, page, form, side)).toEqual(position);
});

test('a menu larger than the page begins at its margin', () => {
  const menu = { width: 1200, height: 900 };
  expect(posicionDelMenu(anchor(500, 400), menu, page, 'lista', 'abajo')).toEqual({
    left: 10,
    top: 10,
  });
});

test('an anchor may be given by its edges', () => {
  expect(rectDeAncla({ top: 1, left: 2, bottom: 11, right: 32 })).toMatchObject({
    ancho: 30,
    alto: 10,
  });
});
