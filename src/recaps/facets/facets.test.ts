import { expect, test } from 'vitest';
import { shownFacets } from '../../items/facets';
import { dedupeSuggestions, facetsOf } from './facets';

const DAY = 86_400_000;
const NOW = Date.parse('2027-03-20T12:00:00Z');
const entity = (type: string, id: number, name = `${type} ${id}`) => ({ type, id, name });
const recap = (age: number, ...entities: ReturnType<typeof entity>[]) => ({
  created_at: Number.isNaN(age) ? 'ayer' : new Date(NOW - age).toISOString(),
  date: '',
  entities,
});
const norte = entity('project', 1, 'Norte');

test('each recap counts once; a subject needs two', () => {
  const groups = facetsOf(
    [
      recap(0, norte, norte, entity('category', 2), entity('category', 3), entity('tool', 4)),
      recap(DAY, norte, entity('category', 2)),
    ],
    NOW,
  );
  expect(groups.project).toMatchObject([{ label: 'Norte', count: 2, earliest: NOW - DAY }]);
  expect(groups.category.map(({ id }) => id)).toEqual([2]);
});

test.each([
  [[12 * DAY], true],
  [[12 * DAY + 1], false],
  [[0, Number.NaN], false],
  [[Number.NaN, 0], false],
])('with recaps of these ages, %j, it is new: %s', (ages, isNew) => {
  const recaps = ages.map((age) => recap(age, norte));
  expect(facetsOf(recaps, NOW).project[0]?.isNew).toBe(isNew);
});

test('the most frequent stand first, then by name, and hiding one brings in no other', () => {
  const projects = Array.from({ length: 41 }, (_, id) => entity('project', id, `P${100 + id}`));
  const often = entity('project', 50, 'Último');
  const early = entity('project', 51, 'Ánfora');
  const { project } = facetsOf(
    [recap(0, ...projects.slice(1), often, early), recap(0, often)],
    NOW,
  );
  expect(project.slice(0, 3).map(({ label }) => label)).toEqual(['Último', 'Ánfora', 'P101']);
  expect(shownFacets(project, '', [], 40)).toHaveLength(40);
  expect(shownFacets(project, '', ['e:project:50'], 40)).toHaveLength(39);
  expect(shownFacets(project, ' ÚLT', []).map(({ id }) => id)).toEqual([50]);
});

test('of names that say the same only the longest is offered, within its type', () => {
  const named = (type: string, name: string) => ({ type, name, count: 1 });
  const kept = dedupeSuggestions([
    named('organization', 'Ácme'),
    named('organization', 'Acme  S.A.'),
    named('organization', 'acme s.a.'),
    named('organization', 'S.A. Acme'),
    named('project', 'Acme'),
    named('project', ' '),
  ]);
  expect(kept.map(({ type, name }) => `${type} ${name}`)).toEqual([
    'organization Acme  S.A.',
    'project Acme',
  ]);
});
