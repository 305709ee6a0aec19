import { expect, test } from 'vitest';
import { withTemplate } from './ownTemplates';

const own = (id: string) => ({ id, label: id, structure: '# x' });

test.each([
  ['changes one', { id: 'a', label: ' A ', structure: '# y' }, ['a A', 'b b']],
  ['takes the place of the oldest', { label: 'C', structure: '# y' }, ['b b', 'doc_7 C']],
  ['needs a structure', { label: 'C', structure: ' ' }, undefined],
])('a draft %s', (_, draft, entries) => {
  const rules = { most: 2, prefix: 'doc_', now: 7 };
  const saved = withTemplate([own('a'), own('b')], draft, rules);
  expect(saved?.list.map(({ id, label }) => `${id} ${label}`)).toEqual(entries);
});
