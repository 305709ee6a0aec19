import { expect, test } from 'vitest';
import { docTemplatesFor, withDocTemplate } from './docTemplates';

const own = (id: string) => ({ id, label: id, structure: '# x' });

test('a workspace offers the kinds of its type, and two of its own', () => {
  const stored = [own(''), own('a'), { id: 'b' }, own('c'), own('d')] as never;
  const ids = docTemplatesFor({ ws_type: 'study', doc_templates: stored }).map(({ id }) => id);
  const builtIn = ['study_guide', 'qa_review', 'brief', 'unify', 'outline', 'actions'];
  expect(ids).toEqual([...builtIn, 'a', 'c']);
  expect(docTemplatesFor(null)).toHaveLength(4);
});

test.each([
  ['changes one', { id: 'a', label: ' A ', structure: '# y' }, ['a A', 'b b']],
  ['takes the place of the oldest', { label: 'C', structure: '# y' }, ['b b', 'doc_7 C']],
  ['needs a structure', { label: 'C', structure: ' ' }, undefined],
])('a draft %s', (_, draft, entries) => {
  const saved = withDocTemplate([own('a'), own('b')], { instruction: '', ...draft }, 7);
  expect(saved?.list.map(({ id, label }) => `${id} ${label}`)).toEqual(entries);
});
