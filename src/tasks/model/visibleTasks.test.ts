import { expect, test } from 'vitest';
import type { KnowledgeEntity } from '../../records/entity';
import type { ScreenTask } from '../../records/task';
import { relacionadas } from '../../records/taskRelations';
import {
  activeFilterCount,
  estadosDeFiltros,
  type Filtros,
  filtrosDeEstados,
  hasActiveFilters,
  SIN_FILTROS,
} from './filters';
import { enriquecedor } from './inference';
import { tareasPorEstado, tareasVisibles } from './visibleTasks';

const task = (title: string, fields: Partial<ScreenTask> = {}): ScreenTask => ({
  id: title,
  title,
  status: 'pending',
  urgency: 'sin_fecha',
  ...fields,
});

const tasks = [
  task('abierta', { related_entities: { people: [{ id: 7, name: 'Ana Pérez' }] } }),
  task('en curso', { status: 'wip', due_date: '2040-01-01' }),
  task('apartada', { backlog: true }),
  task('urgente', { urgent: true, remind_time: '09:00:00' }),
  task('hecha', { status: 'completed', hecha: true, urgent: true }),
  task('cancelada', { status: 'cancelled', hecha: true }),
];

test.each<[Partial<Filtros>, string]>([
  [{}, 'en curso, abierta, urgente'],
  [{ backlog: true, canceladas: true }, 'en curso, abierta, apartada, urgente, cancelada'],
  [{ estado: 'pending', hechas: true }, 'en curso, abierta, urgente'],
  [{ estado: 'completed' }, 'hecha, cancelada'],
  [{ wip: true, urgente: true }, 'en curso, urgente'],
  [{ recordatorios: true }, 'urgente'],
  [{ personas: ['7'] }, 'abierta'],
  [{ fecha: 'with' }, 'en curso'],
  [{ texto: ' PEREZ  ana ' }, 'abierta'],
])('%j lets through: %s', (filtros, titles) => {
  const visible = tareasVisibles(tasks, { ...SIN_FILTROS, ...filtros });
  expect(visible.map(({ title }) => title).join(', ')).toBe(titles);
});

test('a view of every state leaves none out, and filters the rest but for what is new', () => {
  const filtros = { ...SIN_FILTROS, texto: 'a' };
  expect(tareasPorEstado(tasks, filtros, (id) => id === 'urgente')).toHaveLength(5);
});

test('a search is a filter that is not counted', () => {
  const filtros = { ...SIN_FILTROS, texto: 'x' };
  expect([hasActiveFilters(filtros), activeFilterCount(filtros)]).toEqual([true, 0]);
  expect(hasActiveFilters({ ...SIN_FILTROS, texto: '  ' })).toBe(false);
  expect(activeFilterCount({ ...filtros, personas: ['1'], fecha: 'with', estado: 'pending' })).toBe(
    3,
  );
  const estados = { ...estadosDeFiltros(SIN_FILTROS), pendientes: true, hechas: true };
  expect(estadosDeFiltros({ ...SIN_FILTROS, ...filtrosDeEstados(estados) })).toEqual(estados);
});

const atlas: KnowledgeEntity[] = [
  { id: 1, canonical_name: 'Juan', type: 'person' },
  { id: 2, canonical_name: 'C++', type: 'project' },
  { id: 3, canonical_name: 'IA', type: 'project' },
  { id: 4, canonical_name: 'Acme', type: 'organization' },
  { id: 5, canonical_name: 'mail', type: 'entity' },
  { id: 6, canonical_name: 'Acme Norte', type: 'project', aliases: ['Delta'] },
  { id: 7, canonical_name: 'Mercedes Funes', type: 'person' },
  { id: 8, canonical_name: 'Luz', type: 'person' },
];

test.each([
  ['Llamar a JUAN.', 'Juan'],
  ['Escribir a Juana', ''],
  ['Pasar C++ a C', 'C++'],
  ['La IA manda mail', ''],
  ['Cerrar Acme Norte con Juan', 'Juan,Acme Norte'],
  ['Mandarle el plan a Mercedes', 'Mercedes Funes'],
  ['Mandarle el plan a Mercedes Paz', ''],
  ['Cerrar Delta', 'Acme Norte'],
  ['Pagar la luz', ''],
])('"%s" names %s', (title, names) => {
  const rich = enriquecedor(atlas)(task(title));
  const found = (['persona', 'org', 'proyecto', 'etiqueta'] as const).flatMap((dimension) =>
    relacionadas(rich, dimension),
  );
  expect(found.map(({ name }) => name).join()).toBe(names);
});

test('what a task has already is only renamed', () => {
  const enrich = enriquecedor(atlas);
  const old = task('Acme con Juan', {
    related_entities: { clients: [{ id: 4, name: 'ACME SA' }], people: [{ id: 9, name: 'juan' }] },
  });
  const rich = enrich(old);
  expect(relacionadas(rich, 'org')).toMatchObject([{ id: 4, name: 'Acme' }]);
  expect(relacionadas(rich, 'persona')).toHaveLength(1);
  expect(enrich(old)).toBe(rich);
  const plain = task('Nada');
  expect(enrich(plain)).toBe(plain);
});
