/*
 * Checks connectionsOf against a small made-up workspace with two projects, two organizations,
 * three people and a category. The helper `of` runs it for one id and flattens each connection to
 * a line of text, so the tests can compare order, state and direction at once.
 */
import { expect, test } from 'vitest';
import type { EntityDossier, EntityInsights, EntityRelation } from '../../records/atlas';
import type { KnowledgeEntity } from '../../records/entity';
import { connectionsOf } from './connections';
import { hierarchyOf } from './hierarchy';

const entity = (id: number, canonical_name: string, type: KnowledgeEntity['type'], rest = {}) =>
  ({ id, canonical_name, type, ...rest }) as KnowledgeEntity;
const people = (...names: string[]) => ({
  relations_cache: {
    relations: names.map((entity_name) => ({ entity_name, entity_type: 'person' })),
  },
});
const allEntities = [
  entity(1, 'Portal', 'project', people('Ana', 'Leo')),
  entity(2, 'Login', 'project', people('Eva')),
  entity(3, 'Acme', 'organization'),
  entity(4, 'Beta', 'organization'),
  entity(5, 'Ana', 'person'),
  entity(6, 'Leo', 'person'),
  entity(7, 'Eva', 'person'),
  entity(8, 'Datos', 'category'),
];
/**
 * Each row reads from, to, type, and its index becomes its id. The last two join the same
 * organizations in opposite directions.
 */
const relations = [
  [2, 1, 'hierarchy'],
  [5, 2, 'hierarchy'],
  [1, 3, 'hierarchy'],
  [4, 3, 'client'],
  [3, 4, 'client'],
].map(
  ([from_entity_id, to_entity_id, relation_type], id) =>
    ({ id, from_entity_id, to_entity_id, relation_type }) as EntityRelation,
);
const entityById = new Map(allEntities.map((each) => [String(each.id), each]));
const insights = { relations: [{ id: 8, together: 4, lift: 3 }] } as EntityInsights;
const dossier = {
  tasks: [{ related_entities: { people: ['eva'], projects: ['Portal'], clients: ['Beta'] } }],
  definitions: [],
} as unknown as EntityDossier;

/**
 * The arrow points away from the entity if it is the source; connections without a direction get
 * none.
 */
const of = (id: number) =>
  connectionsOf(entityById.get(String(id)) as KnowledgeEntity, {
    allEntities,
    entityById,
    workspaceRelations: relations,
    dossier,
    insights,
    jerarquia: hierarchyOf(relations, entityById),
  }).map(({ entity: { canonical_name }, state, isSource }) =>
    [canonical_name, state, ...(isSource === undefined ? [] : [isSource ? '→' : '←'])].join(' '),
  );

// Ana is saved and also among Portal's people, yet comes once, as saved. Eva is in both the cache
// and a task.
test('each is there once, and what is saved counts before what only seems so', () => {
  expect(of(2)).toEqual([
    'Portal saved →',
    'Ana saved ←',
    'Leo inherited',
    'Acme inherited',
    'Datos suggested',
    'Eva suggested',
    'Beta suggested',
  ]);
});

// For Acme and Beta the row met first wins, so Beta → Acme sets the direction seen from both.
test('the older row of a client tells who provides', () => {
  expect(of(4)[0]).toBe('Acme saved →');
  expect(of(3).slice(0, 2)).toEqual(['Portal saved ←', 'Beta saved ←']);
  expect(of(8)).toEqual([]);
});
