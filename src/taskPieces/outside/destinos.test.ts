import { expect, test } from 'vitest';
import type { KnowledgeEntity } from '../../records/entity';
import type { CuentaExterna } from '../../records/outsideTools';
import type { RelatedEntities, ScreenTask } from '../../records/task';
import { destinoInicial, destinosDe, proyectosCon } from './destinos';

const place = (external_id: string, name: string, fields = {}) => ({
  id: Number(external_id),
  external_id,
  name,
  account_id: 1,
  space_name: 'Producto',
  sync_enabled: true,
  is_default_target: false,
  ...fields,
});
const accounts: CuentaExterna[] = [
  {
    id: 1,
    status: 'active',
    created_at: '2027-01-10T00:00:00Z',
    lists: [
      place('11', 'Web'),
      place('12', 'App', { is_default_target: true }),
      place('13', 'Sólo traer', { sync_direction: 'in' }),
      place('14', 'Apagada', { sync_enabled: false }),
      place('15', 'Doble'),
      place('16', 'Doble'),
    ],
  },
  { id: 2, status: 'caida', created_at: '2026-01-10T00:00:00Z', lists: [place('21', 'Caída')] },
];
const destinos = destinosDe(accounts);
const entidades: KnowledgeEntity[] = [
  { id: 1, canonical_name: 'Sitio', type: 'project', aliases: ['cu_list_11'] },
  { id: 2, canonical_name: 'App', type: 'project' },
];
const contexto = { herramienta: 'clickup', destinos, entidades } as const;

test('tasks go to what is in use both ways, over a connection that works', () => {
  expect(destinos.opciones.map(({ external_id }) => external_id)).toEqual(['11', '12', '15', '16']);
  expect(destinos).toMatchObject({ porDefecto: '12', conectadaDesde: '2027-01-10T00:00:00Z' });
});

const after = { created_at: '2027-02-01T00:00:00Z' };
const inList = (id: string, name = '', space_name = 'Producto') => ({
  source_type: 'clickup',
  related_entities: { clickup_list: { id, name, space_name } },
});

test.each<[string, Partial<ScreenTask> | null, RelatedEntities, string | null]>([
  ['a new one', null, {}, '12'],
  ['a new one of a project', null, { projects: [{ id: 1, name: 'Sitio' }] }, '11'],
  ['a project by its name alone', null, { projects: [{ id: 9, name: 'Web' }] }, '11'],
  ['a choice', null, { clickup_target_list_id: 'none' }, 'none'],
  ['older than the connection', { created_at: '2027-01-01T00:00:00Z' }, {}, null],
  ['younger than the connection', after, {}, '12'],
  ['born in a list', inList('11'), {}, '11'],
  ['born in a list that takes none', inList('13'), {}, null],
  ['born in one of two of that name', inList('', 'Doble'), {}, null],
  ['born in Jira', { ...after, source_type: 'jira' }, {}, null],
])('%s', (_name, task, related, expected) => {
  const stored = task && ({ id: 1, title: '', status: 'pending', ...task } as ScreenTask);
  expect(destinoInicial(contexto, stored, stored?.related_entities ?? related)).toBe(expected);
});

test('the project of the place takes the place of the one before', () => {
  const related = {
    projects: [
      { id: 2, name: 'App', clickup_locked: true },
      { id: 3, name: 'Otro' },
    ],
  };
  expect(proyectosCon(contexto, related, '11')).toMatchObject([
    { id: 1, clickup_locked: true },
    { id: 3 },
  ]);
  expect(proyectosCon(contexto, related, 'none')).toMatchObject([{ id: 3 }]);

  const ofJira = {
    herramienta: 'jira',
    destinos,
    entidades: [
      { id: 4, canonical_name: 'Web', type: 'project', aliases: ['jira_proj_12'] },
      { id: 5, canonical_name: 'Lanzamiento', type: 'project', aliases: ['jira_epic_7'] },
    ] satisfies KnowledgeEntity[],
  } as const;
  const locked = [4, 5].map((id) => ({ id, name: '', jira_locked: true }));
  expect(proyectosCon(ofJira, { projects: locked }, '11')).toMatchObject([{ id: 5 }]);
});
