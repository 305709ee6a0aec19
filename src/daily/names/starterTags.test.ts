import { expect, test } from 'vitest';
import { estaVacio, starterTags } from './starterTags';

test('proposes each name once, people first, and no more than twelve', () => {
  const people = Array.from({ length: 13 }, (_, index) => `Persona ${index}`);
  expect(starterTags([{ people, projects: ['Portal'] }])).toHaveLength(12);
  const notes = [{ clients: ['Acme', 'Ana'] }, { people: [' Ana ', { name: 'Beto' }, ''] }];
  const beto = { id: 1, canonical_name: 'beto', es_yo: true };
  expect(starterTags(notes, [beto])).toEqual([
    { type: 'person', canonical_name: 'Ana' },
    { type: 'organization', canonical_name: 'Acme' },
  ]);
  expect([estaVacio([beto]), estaVacio([beto, { id: 2, canonical_name: 'Ana' }])]).toEqual([
    true,
    false,
  ]);
});
