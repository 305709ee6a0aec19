import { expect, test } from 'vitest';
import { normalizarTablero } from './board';
import { contarCondiciones, nuevaHoja, nuevoGrupo, podarCondiciones } from './conditions';

test('whatever was stored becomes a board that can be drawn', () => {
  for (const stored of [null, 'x', [], {}, { vista: 'x', layout: 3, estados: 'x', condiciones: 1 }])
    expect(normalizarTablero(stored)).toMatchObject({
      nombre: '',
      vista: 'urgency',
      layout: 'list',
      subgrupo: 'ninguno',
      columnas: null,
      condiciones: { raiz: { op: 'all', hijos: [] } },
    });
});

test.each([
  ['people', 'grid', 'trello'],
  ['people', 'timeline', 'timeline'],
  ['status', 'timeline', 'list'],
  ['urgency', undefined, 'list'],
])('the view "%s" stored with the layout "%s" shows as "%s"', (vista, layout, shown) => {
  expect(normalizarTablero({ vista, layout }).layout).toBe(shown);
});

test('a board keeps what it has, its own id included, and nothing of who received it', () => {
  const board = normalizarTablero({
    id: 'b1',
    nombre: 'Portal',
    vista: 'grid',
    layout: 'trello',
    recorte: { dim: 'persona', id: 7, nombre: 'Ana' },
    columnas: { fixed: [1, '1', 2], autoShow: false },
    estados: { hechas: true },
    condiciones: { raiz: nuevoGrupo('any', [nuevaHoja('project', '3')]) },
    compartido: true,
    permiso: 'edit',
  });
  expect(board).toMatchObject({
    id: 'b1',
    recorte: { dim: 'persona', id: '7', nombre: 'Ana' },
    columnas: { fixed: ['1', '2'], autoShow: false },
    estados: { hechas: true, backlog: false },
  });
  expect(Object.keys(board)).not.toContain('compartido');
  expect(normalizarTablero(JSON.parse(JSON.stringify(board)))).toEqual(board);
});

test('conditions without an entity count for nothing and are pruned with their groups', () => {
  const kept = nuevaHoja('person', '7');
  const raiz = nuevoGrupo('any', [nuevaHoja(), nuevoGrupo('all', [nuevaHoja()]), kept]);
  expect(contarCondiciones({ condiciones: { raiz } })).toBe(1);
  expect(podarCondiciones({ raiz }).raiz).toEqual({ ...raiz, hijos: [kept] });
  expect(podarCondiciones({ raiz: nuevoGrupo('any', [nuevaHoja()]) }).raiz).toMatchObject({
    op: 'all',
    hijos: [],
  });
});
