import { expect, test } from 'vitest';
import type { KnowledgeEntity } from '../../records/entity';
import { indexAtlas } from './atlasIndex';
import { completeRelatedEntities } from './completeRelatedEntities';

const entities: KnowledgeEntity[] = [
  { id: 1, canonical_name: 'Tomás Quiroga', type: 'person', aliases: ['TQ'] },
  { id: 2, canonical_name: 'Pampa Sur', type: 'client' },
  { id: 3, canonical_name: 'Portal Nuevo', type: 'project' },
  { id: 4, canonical_name: 'Sitio Viejo', type: 'project' },
];
const tied = (...pairs: [number, number][]) =>
  indexAtlas(
    entities,
    pairs.map(([from_entity_id, to_entity_id]) => ({ from_entity_id, to_entity_id })),
  );
const tomas = { text: '', relatedPersons: ['tomas quiroga'] };

test.each([
  [
    'the project of the person, not that of the organization',
    { ...tomas, relatedOrganizations: ['Pampa Sur'] },
    tied([2, 4], [3, 1]),
    { relatedProjects: ['Portal Nuevo'] },
  ],
  [
    'the organization of the project, where the person has none',
    { ...tomas, relatedProjects: ['Portal Nuevo'] },
    tied([3, 2]),
    { relatedOrganizations: ['Pampa Sur'] },
  ],
  [
    'the person',
    { text: '', relatedProjects: ['Portal Nuevo'], relatedOrganizations: ['Pampa Sur'] },
    tied([1, 3]),
    { relatedPersons: ['Tomás Quiroga'] },
  ],
])('two tell the third: %s', (_, item, atlas, added) => {
  expect(completeRelatedEntities(item, atlas)).toEqual({ ...item, ...added });
});

test('one tells nothing', () => {
  expect(completeRelatedEntities(tomas, tied([1, 2], [1, 3]))).toBe(tomas);
});
