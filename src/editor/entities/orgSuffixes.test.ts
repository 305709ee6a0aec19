import { expect, test } from 'vitest';
import type { KnowledgeEntity } from '../../records/entity';
import { withOrgSuffixes } from './orgSuffixes';

const entity = (id: number, type: KnowledgeEntity['type'], canonical_name: string) => ({
  id,
  type,
  canonical_name,
});

const entities = [
  entity(1, 'person', 'Ana'),
  entity(2, 'client', ' Mar '),
  entity(3, 'organization', 'Sur'),
  entity(4, 'project', 'Puerto'),
  entity(5, 'entity', 'Urgente'),
  { ...entity(6, 'person', 'Nueva'), _local: true },
];

test.each([
  ['one organisation', [[1, 2]], { Ana: 'Mar' }],
  [
    'two organisations',
    [
      [1, 2],
      [3, 1],
    ],
    {},
  ],
  [
    'a project before an organisation',
    [
      [5, 2],
      [4, 5],
    ],
    { Urgente: 'Puerto' },
  ],
  [
    'two projects alike, then the organisation',
    [
      [5, 4],
      [4, 5],
      [5, 3],
    ],
    { Urgente: 'Sur' },
  ],
  ['what isn’t saved', [[1, 6]], {}],
  ['nothing', [], {}],
])('with %s', (_, pairs, suffixes) => {
  const relations = pairs.map(([from = 0, to = 0]) => ({ from_entity_id: from, to_entity_id: to }));
  const named = withOrgSuffixes(entities, relations);
  expect(named).toHaveLength(5);
  expect(
    Object.fromEntries(
      named.flatMap(({ canonical_name: name, _orgSuffix: suffix }) =>
        suffix ? [[name, suffix]] : [],
      ),
    ),
  ).toEqual(suffixes);
});
