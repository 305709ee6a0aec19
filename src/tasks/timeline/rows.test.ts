import { expect, test } from 'vitest';
import type { Subnivel } from '../../records/board';
import type { ScreenTask } from '../../records/task';
import type { ColumnaDeVista } from '../views/columns';
import { type ArrastreDeTimeline, ejeDe, movimientosEntreFilas } from './drag';
import { lineasDelTimeline, lineasEntre } from './lines';
import { filasDelTimeline, responsableDeTarea, tramosOcultosPorFila } from './rows';

const ana = { id: 1, name: 'Ana' };
const beto = { id: 2, name: 'Beto' };
const portal = { id: 7, name: 'Portal' };
const app = { id: 8, name: 'App' };

const task = (title: string, fields: Partial<ScreenTask> = {}): ScreenTask => ({
  id: title,
  title,
  status: 'pending',
  ...fields,
});
const column = (id: string, label: string, ...tasks: ScreenTask[]): ColumnaDeVista => ({
  id,
  label,
  tasks,
  color: 'red',
  nacimiento: null,
});

const tasks = [
  task('sin fecha', { related_entities: { people: [ana] } }),
  task('tarde', { due_date: '2025-03-20', assignee_entity_id: 1 }),
  task('de dos', { due_date: '2025-03-10', related_entities: { people: [ana, beto] } }),
  task('temprano', { due_date: '2025-03-01', related_entities: { people: [beto] } }),
];
const columns = [column('__no_project__', 'Sin proyecto'), column('7', 'Portal', ...tasks)];
const rowsBy = (subgrupo: Subnivel, options = {}) =>
  filasDelTimeline(columns, { subgrupo, ...options });

test('rows are split by who has a task in charge, or seems to', () => {
  const [first, last] = rowsBy('persona', {
    nombreDePersona: (id: string) => (id === '1' ? 'Ana Paz' : undefined),
  });
  const drawn = first?.grupos.map(
    ({ nombre, supuesto, items }) =>
      `${nombre}${supuesto ? '?' : ''}: ${items.map((item) => item.task.title).join()}`,
  );
  expect(drawn).toEqual(['Ana Paz: tarde,sin fecha', 'Beto?: temprano', 'Sin asignar: de dos']);
  expect([first?.sinFecha, first?.tramo?.desde, last?.col.id]).toEqual([
    ...[1, '2025-03-01', '__no_project__'],
  ]);
  expect(responsableDeTarea(task('x', { related_entities: { people: [ana, beto] } }))).toBeNull();
});

test('a task of two projects stands in both groups; without groups there is one, unnamed', () => {
  const both = task('x', { related_entities: { projects: [portal, app] } });
  const split = filasDelTimeline([column('1', 'Ana', both)], { subgrupo: 'proyecto' });
  expect(split[0]?.grupos.map(({ nombre }) => nombre)).toEqual(['App', 'Portal']);
  expect(rowsBy('ninguno')[0]?.grupos.map(({ id }) => id)).toEqual(['__todo__']);
  expect(rowsBy('ninguno', { soloCol: 'nadie' })).toEqual([]);
});

test('closed work that is not listed widens its column and its group', () => {
  const closed = task('x', {
    due_date: '2025-05-01',
    related_entities: { projects: [portal], people: [beto] },
  });
  const ocultos = tramosOcultosPorFila([closed, task('y')], 'proyecto', 'persona');
  const [row] = rowsBy('persona', { ocultos });
  expect(row?.tramoTotal).toMatchObject({ desde: '2025-03-01', hasta: '2025-05-01' });
  expect(row?.grupos.map(({ tramoTotal }) => tramoTotal?.hasta)).toEqual([
    ...[undefined, '2025-05-01', undefined],
  ]);
});

test('lines stand one under the other, and those in view are found', () => {
  const nueva = { colId: '7', texto: '' };
  const { lista, alto } = lineasDelTimeline(rowsBy('persona'), { plegadas: [], nueva });
  expect(lista.map(({ tipo }) => tipo).join(' ')).toBe(
    'col nueva grupo tarea tarea grupo tarea grupo tarea col',
  );
  expect(alto).toBe(2 * 34 + 8 * 26);
  expect(lineasEntre(lista, 60, 86).map(({ y }) => y)).toEqual([34, 60]);
  const folded = lineasDelTimeline(rowsBy('persona'), { plegadas: ['7'], nueva });
  expect(folded.lista.map(({ tipo }) => tipo)).toEqual(['col', 'nueva', 'col']);
});

const from = { colId: '7', grupoId: '1' };
const filas = filasDelTimeline(
  [
    column('7', 'Portal', ...tasks),
    column('8', 'App', task('z', { related_entities: { people: [beto] } })),
  ],
  { subgrupo: 'persona' },
);
test.each([
  ['its own header', '7', '__todo__', []],
  ['the header of another column', '8', '__todo__', ['proyecto 7 → App']],
  ['somebody else', '7', '2', ['persona 1 → Beto']],
  ['somebody else in another column', '8', '2', ['proyecto 7 → App', 'persona 1 → Beto']],
  ['nobody', '7', '__sin__', ['persona 1 → null']],
])('dropped on %s', (_, colId, grupoId, moves) => {
  const found = movimientosEntreFilas(
    from,
    { colId, grupoId },
    { nivel: 'proyecto', subgrupo: 'persona', filas },
  );
  expect(found.map(({ dimension, de, a }) => `${dimension} ${de} → ${a?.name ?? null}`)).toEqual(
    moves,
  );
});

test.each<[ArrastreDeTimeline['modo'], number, number, 'x' | 'y' | null]>([
  ['mover', 4, -4, null],
  ['mover', -5, 5, 'x'],
  ['izq', 3, 6, 'y'],
  ['nuevo', 1, 9, 'x'],
  ['fila', 9, 1, 'y'],
])('a press on "%s" that travels %i and %i goes along %s', (modo, dx, dy, eje) => {
  expect(ejeDe(modo, dx, dy)).toBe(eje);
});
