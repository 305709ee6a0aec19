import { expect, test } from 'vitest';
import type { MiembroDeFrente } from '../records/projectPanel';
import { enOrden, entradaPedida, sinRepetir } from './entries';

const portal = { id: 7, nombre: 'Portal de clientes' };
const weeks = { id: 0, frente: { clave: 'semanas', nombre: 'Reuniones semanales' } };
const panel = { proyectos: [portal, weeks], abandonados: [{ id: 9, nombre: 'Viejo' }] };

test.each([
  ['semanas', weeks],
  ['7', portal],
  ['portal de CLIENTES', portal],
  ['9', panel.abandonados[0]],
  ['Nadie', null],
])('a link to %s finds its entry', (asked, entry) => {
  expect(entradaPedida(panel, asked)).toBe(entry);
});

test('what nobody has put in order stands first', () => {
  expect(enOrden(['a', 'b', 'new'], ['b', 'a'], (key) => key)).toEqual(['new', 'b', 'a']);
});

test.each<[string, MiembroDeFrente[][], number[]]>([
  ['with the watchlist that follows it', [[{ id: 1 }]], [-1, 2]],
  ['where a watchlist follows its client', [[{ id: 9, tipo: 'organization' }, { id: 1 }]], [1, 2]],
  ['where two watchlists follow it', [[{ id: 1 }], [{ id: 1 }, { id: 2 }]], [-1, 2]],
])('the time of a project counts once, %s', (_, lists, counted) => {
  const watchlists = lists.map((miembros, index) => ({ id: -1 - index, frente: { miembros } }));
  const week = sinRepetir({ proyectos: [...watchlists, { id: 1 }, { id: 2 }] });
  expect(week.map(({ id }) => id)).toEqual(counted);
});
