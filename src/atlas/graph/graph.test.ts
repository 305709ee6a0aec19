import { expect, test } from 'vitest';
import type { EntityRelation } from '../../records/atlas';
import type { KnowledgeEntity } from '../../records/entity';
import { buildAtlasGraph, focusedOn } from './build';
import { AT_REST, layoutOf, settle } from './layout';
import { atlasSolidity } from './solidity';

const entities = [1, 2, 3, 4, 5].map(
  (id) =>
    ({ id, canonical_name: `E${id}`, type: id === 5 ? 'project' : 'person' }) as KnowledgeEntity,
);
const relation = (from_entity_id: number, to_entity_id: number, relation_type = 'hierarchy') =>
  ({ id: 1, from_entity_id, to_entity_id, relation_type }) as EntityRelation;
const edges = {
  wiki: [
    [1, 2],
    [2, 3],
  ] as [number, number][],
  semantic: [{ from_id: 3, to_id: 2, npmi: 0.5, together: 4 }],
  sombras: [{ from_id: 1, to_id: 3, veces: 2 }],
};
const relations = [
  relation(1, 2, 'client'),
  relation(2, 1, 'client'),
  relation(1, 2, 'team'),
  relation(5, 1),
];

test('two entities share one link that was found, and none beside a saved one', () => {
  const drawn = (filter: KnowledgeEntity['type'] | null) =>
    buildAtlasGraph(entities, relations, edges, filter as 'person' | null).links.map(
      ({ from, to, layer, type }) => [from, to, type ?? layer].join(' '),
    );
  expect(drawn(null)).toEqual([
    '1 2 client',
    '1 2 team',
    '5 1 hierarchy',
    '2 3 wiki',
    '1 3 sombra',
  ]);
  expect(drawn('person')).toEqual(['1 2 client', '1 2 team', '2 3 wiki', '1 3 sombra']);
});

test('who has no link is not drawn, and a focus shows an entity with its neighbours', () => {
  const graph = buildAtlasGraph(entities, relations, edges, null);
  expect(graph.nodes.map(({ id }) => id)).toEqual(['1', '2', '3', '5']);
  const near = focusedOn(graph, '5');
  expect(near.nodes.map(({ id }) => id)).toEqual(['1', '5']);
  expect(near.links).toHaveLength(1);
  expect(focusedOn(graph, '4')).toBe(graph);
});

test('a layout comes to rest with nobody on top of somebody, and who is pinned stays', () => {
  const graph = buildAtlasGraph(entities, relations, edges, null);
  const layout = layoutOf(graph, () => ({ x: 40, y: 40 }));
  layout.pinned[0] = 1;
  settle(layout);
  expect(layout.alpha).toBeLessThan(AT_REST);
  expect([layout.x[0], layout.y[0]]).toEqual([40, 40]);
  const places = graph.nodes.map((node, index) => ({
    ...node,
    x: layout.x[index],
    y: layout.y[index],
  }));
  for (const [index, one] of places.entries()) {
    for (const other of places.slice(index + 1)) {
      const distance = Math.hypot((one.x ?? 0) - (other.x ?? 0), (one.y ?? 0) - (other.y ?? 0));
      expect(distance).toBeGreaterThan(one.r + other.r);
    }
  }
});

test('how solid an atlas is', () => {
  const ids = Array.from({ length: 10 }, (_, id) => `${id}`);
  const saved: [string, string][] = [
    ['0', '1'],
    ['1', '2'],
    ['2', '3'],
  ];
  expect(
    atlasSolidity(ids, saved, [
      ['4', '5'],
      ['5', '5'],
      ['0', 'x'],
    ]),
  ).toEqual({
    total: 10,
    conDirectas: 4,
    soloIndirectas: 2,
    aisladas: 4,
    componentes: 6,
    mayor: 4,
    score: 46,
  });
  expect(atlasSolidity([], [], [])).toBeNull();
});
