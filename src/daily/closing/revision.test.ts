import { expect, test } from 'vitest';
import { readNote } from '../../records/lines/findings';
import type { LineState } from '../../records/lines/types';
import type { ProvisionalLine } from '../../records/provisional';
import { indexAtlas } from '../names/atlasIndex';
import { conLoQueLlego, type Entrada, pedidoDeCierre, revisionDelDia } from './revision';
import { changed, undone } from './useEntradas';

const NOTE = `Llamar a Tomás Quiroga mañana
Mandar el presupuesto
Pagar la luz
Comprar pan
Comprar pan
Portal
Revisar lo que llegó ayer
Decidimos usar el azul en el Portal`;

const atlas = indexAtlas([
  { id: 1, canonical_name: 'Tomás Quiroga', type: 'person' },
  { id: 2, canonical_name: 'Portal', type: 'project' },
  { id: 3, canonical_name: 'Ana', type: 'person' },
]);
const known = { people: ['Tomás Quiroga', 'Ana'], orgs: [], projects: ['Portal'] };
const line = (text: string, change: Partial<ProvisionalLine>): ProvisionalLine => ({
  id: 1,
  text,
  date: '2026-03-09',
  due_date: null,
  done: false,
  names: {},
  related_entities: {},
  ...change,
});
const state = (change: Partial<LineState>): LineState => ({
  estado: null,
  taskId: null,
  segmentId: 1,
  dismissed: false,
  ...change,
});

test('a day is closed with what was done to its lines', () => {
  const review = revisionDelDia({
    findings: readNote({ text: NOTE, date: '2026-03-09', known }),
    atlas,
    conocidos: new Map([['Eva', { id: 4, canonical_name: 'Eva Luna' }]]),
    provisionales: [
      line('Mandar el presupuesto', {
        due_date: '2026-03-20',
        names: { relatedPersons: ['Ana', 'Eva'] },
      }),
    ],
    estados: {
      'pagar la luz': state({ estado: 'hecha' }),
      'comprar pan': state({ estado: 'cancelada', dismissed: true }),
      'revisar lo que llego ayer': state({ taskId: 7 }),
    },
    ocultos: new Set(['def_decidimos usar el azul en el portal']),
  });
  expect(review.entradas.filter(({ yaEsTarea }) => yaEsTarea)).toMatchObject([
    { title: 'Revisar lo que llegó ayer', selected: true },
  ]);
  const { tasks, definitions } = pedidoDeCierre(review);
  expect(tasks).toMatchObject([
    {
      title: 'Llamar a Tomás Quiroga mañana',
      selected: true,
      due_date: '2026-03-10',
      related_entities: { people: [{ id: 1, name: 'Tomás Quiroga' }] },
    },
    {
      title: 'Mandar el presupuesto',
      due_date: '2026-03-20',
      related_entities: {
        people: [
          { id: 3, name: 'Ana' },
          { id: 4, name: 'Eva Luna' },
        ],
      },
    },
    { title: 'Pagar la luz', selected: true, hecha: true },
    { title: 'Comprar pan', selected: false },
    { title: 'Revisar lo que llegó ayer', due_date: null },
  ]);
  expect(definitions).toMatchObject([{ selected: false }]);
});

test('what a line gives to somebody is theirs, whoever closes the day', () => {
  const people = [
    { id: 1, canonical_name: 'Tomás Quiroga', type: 'person' as const },
    { id: 2, canonical_name: 'Clara', type: 'person' as const, es_yo: true },
  ];
  const text = [
    'Tomás has to send the invoice',
    'Zoe tiene que pagar la luz',
    'Clara tiene que firmar el contrato',
    'Mandarle el contrato a Tomás',
  ].join('\n');
  const known = { people: ['Tomás Quiroga', 'Clara'], orgs: [], projects: [] };
  const { entradas } = revisionDelDia({
    findings: readNote({ text, date: '2026-03-09', known }),
    atlas: indexAtlas(people),
    conocidos: new Map(people.slice(0, 1).map((tomas) => ['Tomás', tomas])),
    provisionales: [],
    estados: {},
    ocultos: new Set(),
  });
  expect(entradas.map(({ owner, assignee_entity_id }) => [owner, assignee_entity_id])).toEqual([
    ['otro', 1],
    ['otro', undefined],
    [undefined, 2],
    [undefined, undefined],
  ]);
});

test('what colleagues write while a day is looked through is saved, and what they take out of it is not', () => {
  const of = (...lines: string[]) => ({
    entities: { people: [], projects: [], organizations: [] },
    entradas: lines.map(
      (line, id): Entrada => ({ id, tipo: 'task', title: line, line, selected: true }),
    ),
  });
  const seen = of('Pagar la luz', 'Comprar pan', 'Reservar sa', 'Llamar');
  Object.assign(seen.entradas[0] ?? {}, { title: 'Pagar la luz y el gas' });
  Object.assign(seen.entradas[2] ?? {}, { selected: false });
  const now = of('Reservar sala para el lunes', 'Llamar', 'Mandar el acta');
  expect(conLoQueLlego(seen, now).entradas.map(({ title, selected }) => [title, selected])).toEqual(
    [
      ['Pagar la luz y el gas', true],
      ['Reservar sala para el lunes', false],
      ['Llamar', true],
      ['Mandar el acta', true],
    ],
  );
});

test('of more changes than thirty, the last thirty can be undone', () => {
  const at = (id: number): Entrada[] => [{ id, tipo: 'task', selected: true, title: '' }];
  let estado = { entradas: at(0), antes: [] as Entrada[][] };
  const steps = Array.from({ length: 31 }, (_, step) => step + 1);
  for (const step of steps) estado = changed(estado, at(step)) as typeof estado;
  for (const _ of steps) estado = undone(estado) as typeof estado;
  expect(estado.entradas).toEqual(at(1));
});
