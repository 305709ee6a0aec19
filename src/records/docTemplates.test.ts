import { expect, test } from 'vitest';
import { docTemplatesFor } from './docTemplates';

const own = (id: string) => ({ id, label: id, structure: '# x' });

test('a workspace offers the kinds of its type, and two of its own', () => {
  const stored = [own(''), own('a'), { id: 'b' }, own('c'), own('d')] as never;
  const ids = docTemplatesFor({ ws_type: 'study', doc_templates: stored }).map(({ id }) => id);
  const builtIn = ['study_guide', 'qa_review', 'brief', 'unify', 'outline', 'actions'];
  expect(ids).toEqual([...builtIn, 'a', 'c']);
  expect(docTemplatesFor(null)).toHaveLength(4);
});
