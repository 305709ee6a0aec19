/*
 * Checks hierarchyOf on small hand-made graphs: a tree of mixed kinds, two organizations tied by
 * client and partner rows, and a loop. Pairs given to `of` read from part to whole, and their
 * order decides which parent comes first.
 */
import { expect, test } from 'vitest';
import type { EntityRelation } from '../../records/atlas';
import type { KnowledgeEntity } from '../../records/entity';
import { hierarchyOf } from './hierarchy';

const entity = (id: number, type: KnowledgeEntity['type'], people: string[] = []) => ({
  id,
  type,
  canonical_name: `${type} ${id}`,
  relations_cache: {
    relations: people.map((entity_name) => ({ entity_name, entity_type: 'person' })),
  },
});
/**
 * The person's name carries the id, so 'P2' in a result shows that entity 2 was the parent read.
 */
const [portal, login, form, other] = [1, 2, 3, 4].map((id) => entity(id, 'project', [`P${id}`]));
const entities = [portal, login, form, other, entity(8, 'client'), entity(9, 'organization')];
const entityById = new Map(entities.map((each) => [String(each?.id), each as KnowledgeEntity]));
const of = (...pairs: [from: number, to: number][]) =>
  hierarchyOf(
    pairs.map(
      ([from_entity_id, to_entity_id], id) =>
        ({ id, from_entity_id, to_entity_id, relation_type: 'hierarchy' }) as EntityRelation,
    ),
    entityById,
  );
const ids = (list: KnowledgeEntity[]) => list.map(({ id }) => id);

test('what an entity is part of is the first of its kind that it points to', () => {
  const { getParent, getSiblings, isAncestorOf, getParentPersons, getInheritedOrgs } = of(
    ...([
      [3, 9],
      [3, 2],
      [3, 4],
      [2, 1],
      [4, 1],
      [1, 8],
    ] as [number, number][]),
  );
  // The row from 3 to 9 comes first but leads to an organization, so 2 wins, ahead of the later 4.
  // Inherited organizations follow 3, 2, 1: 3 gives 9, 2 gives none, 1 gives the client 8.
  expect(getParent(3)?.id).toBe(2);
  expect(ids(getSiblings(2))).toEqual([4]);
  expect(isAncestorOf(1, 3)).toBe(true);
  expect(getParentPersons(3)).toEqual(['P2']);
  expect(ids(getInheritedOrgs(3))).toEqual([9, 8]);
  expect(getInheritedOrgs(9)).toEqual([]);
});

test('a client is no part of who provides, nor a partner', () => {
  const acme = { ...entity(1, 'organization', ['Eva']), type: 'organization' as const };
  const beta = { ...entity(2, 'organization', ['Leo']), type: 'organization' as const };
  const both = new Map([acme, beta].map((each) => [String(each.id), each as KnowledgeEntity]));
  for (const relation_type of ['client', 'partner'] as const) {
    const rows = [
      { id: 1, from_entity_id: 1, to_entity_id: 2, relation_type },
      { id: 2, from_entity_id: 2, to_entity_id: 1, relation_type },
    ];
    // Were these rows counted as parts, the answers would be ['Leo'] and ['Eva'].
    const { getParentPersons } = hierarchyOf(rows, both);
    expect([getParentPersons(1), getParentPersons(2)]).toEqual([[], []]);
  }
});

test('a circle of relations ends', () => {
  // From 1 the walk takes 2 and 3, then meets 1 again and stops; 9 comes through 2.
  const { getAncestors, getInheritedOrgs } = of([1, 2], [2, 3], [3, 1], [2, 9]);
  expect(ids(getAncestors(1))).toEqual([2, 3]);
  expect(ids(getInheritedOrgs(1))).toEqual([9]);
});
