import { expect, it, test } from 'vitest';
import { coincidencias, searchBy } from './search';

test.each([
  ['', true],
  ['pena  CONTRATO', true],
  ['norte peña', true],
  ['contrato sur', false],
])('a row answers %j: %j', (query, expected) => {
  const row = { name: 'Contrato de Peña', place: 'Norte', note: null };
  const byText = searchBy<typeof row>(({ name, place, note }) => [name, place, note]);
  expect(byText(query)(row)).toBe(expected);
});

it.each([
  [
    'Reunión de Íñigo',
    'inigo reun',
    [
      [0, 4],
      [11, 16],
    ],
  ],
  ['İzmir y Ana', 'ana', [[8, 11]]],
  ['Presupuesto', 'presu presupuesto', [[0, 11]]],
  ['Mañana con Ana', 'ana', [[11, 14]]],
  ['Nada', 'x', []],
])('marks in %j what answers %j', (texto, query, marcas) => {
  expect(coincidencias(texto, query)).toEqual(marcas);
});
