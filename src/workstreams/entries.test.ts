import { expect, test } from 'vitest';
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

test('the time of a project counts once, with the watchlist that follows it', () => {
  const frente = { nombre: 'Clientes', miembros: [{ id: 1 }] };
  const week = sinRepetir({ proyectos: [{ id: -7, frente }, { id: 1 }, { id: 2 }] });
  expect(week.map(({ id }) => id)).toEqual([-7, 2]);
});
