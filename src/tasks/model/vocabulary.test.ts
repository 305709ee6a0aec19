import { expect, test } from 'vitest';
import { normalizarTablero } from '../../records/board';
import { nuevaHoja, nuevoGrupo } from '../../records/conditions';
import { opcionesSubnivel, resumenDeTablero, subgrupoEfectivo } from './vocabulary';

test('rows are split by anything but what they are', () => {
  expect(subgrupoEfectivo('people', 'persona')).toBe('ninguno');
  expect(subgrupoEfectivo('urgency', 'persona')).toBe('persona');
  expect(subgrupoEfectivo('grid', 'otro')).toBe('ninguno');
  expect(opcionesSubnivel('org')).toEqual(['persona', 'proyecto', 'etiqueta']);
  expect(opcionesSubnivel('status')).toHaveLength(4);
});

test('a board is summed up in one line', () => {
  const board = normalizarTablero({
    vista: 'people',
    layout: 'trello',
    recorte: { dim: 'persona', id: 1, nombre: 'Ana' },
  });
  const about = (...ids: string[]) => ({
    ...board,
    condiciones: { raiz: nuevoGrupo('all', [...ids.map((id) => nuevaHoja('person', id))]) },
  });
  expect(resumenDeTablero(board)).toBe('Kanban · Persona · Ana');
  expect(resumenDeTablero(about('1'))).toBe('Kanban · Persona · Ana · 1 condición');
  expect(resumenDeTablero(about('1', '2', ''))).toBe('Kanban · Persona · Ana · 2 condiciones');
});
