import { expect, test } from 'vitest';
import { enOrden, entradaPedida } from './entries';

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
