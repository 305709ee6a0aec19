/*
 * Runs `atlasRows` over one small set of entities and compares the result as a line of text, with
 * a dot before a name for each level of depth. The cases cover nesting, sorting, pins, the kind
 * filter and search.
 */
import { expect, test } from 'vitest';
import type { KnowledgeEntity } from '../../records/entity';
import { atlasRows } from './rows';

/**
 * Uno and Dos name each other as parent, which makes the circle that no root leads to.
 */
const PARENTS: Record<string, string> = { Alta: 'Portal', Baja: 'Portal', Uno: 'Dos', Dos: 'Uno' };
const entity = (canonical_name: string, fields: Partial<KnowledgeEntity> = {}) =>
  ({ id: canonical_name, canonical_name, type: 'project', ...fields }) as KnowledgeEntity;
const entities = [
  entity('Baja', { updated_at: '2027-01-01' }),
  entity('Yo', { type: 'person', es_yo: true }),
  entity('Uno', { updated_at: '2027-01-09' }),
  entity('Portal', { updated_at: '2027-01-05' }),
  entity('Ábaco', { type: 'client' }),
  entity('Alta', { updated_at: '2027-01-08' }),
  entity('Dos', { updated_at: '2027-01-02' }),
];
/**
 * Has to return the very object from `entities`, since the rows recognise a listed parent by
 * identity.
 */
const getParent = (id: string | number) =>
  entities.find((each) => each.id === PARENTS[String(id)]) ?? null;

const ALL = { search: '', typeFilter: null, sort: 'alpha_asc', pinned: new Set<string>() } as const;

// By date, Uno is the newest and yet comes after Ábaco, which has no date: circled projects follow
// all the others.
test.each<[wanted: Partial<Parameters<typeof atlasRows>[2]>, rows: string]>([
  [{}, 'Ábaco, Portal, .Alta, .Baja, Dos, Uno'],
  [{ sort: 'modified_desc' }, 'Portal, .Alta, .Baja, Ábaco, Uno, Dos'],
  [{ pinned: new Set(['Portal']) }, 'Ábaco, Alta, Baja, Dos, Uno'],
  [{ typeFilter: 'organization' }, 'Ábaco'],
  [{ search: 'al' }, 'Alta, Portal'],
])('%j', (wanted, expected) => {
  const rows = atlasRows(entities, { getParent }, { ...ALL, ...wanted });
  const names = rows.map((row) => '.'.repeat(row.depth) + row.entity.canonical_name);
  expect(names.join(', ')).toBe(expected);
});
