import { expect, test } from 'vitest';
import { type OpcionesFlotantes, posicionFlotante } from './posicionFlotante';

const page = { ancho: 1000, alto: 800 };
const anchor = (left: number, top: number) => ({ left, top, right: left + 40, bottom: top + 20 });

test.each<[string, ReturnType<typeof anchor>, OpcionesFlotantes, [number, number], object]>([
  ['below its anchor', anchor(100, 100), {}, [200, 100], { top: 126, left: 100 }],
  [
    'by the right edges',
    anchor(500, 100),
    { alinear: 'derecha' },
    [200, 100],
    { top: 126, left: 340 },
  ],
  ['above, having more room there', anchor(100, 600), {}, [200, 300], { top: 294, left: 100 }],
  ['below, pushed up, at equal room', anchor(100, 390), {}, [200, 500], { top: 288, left: 100 }],
  ['beside its anchor', anchor(100, 100), { lado: 'costado' }, [200, 100], { top: 100, left: 146 }],
  [
    'on the left at the right edge',
    anchor(900, 100),
    { lado: 'costado' },
    [200, 100],
    { top: 100, left: 694 },
  ],
  ['at the margin when too tall', anchor(100, 100), {}, [200, 900], { top: 12, left: 100 }],
])('a popover stands %s', (_, ancla, options, [ancho, alto], place) => {
  expect(posicionFlotante(ancla, { ancho, alto }, page, options)).toEqual(place);
});
