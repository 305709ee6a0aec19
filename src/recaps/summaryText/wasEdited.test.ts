import { expect, test } from 'vitest';
import { wasEdited } from './wasEdited';

const blocks = (...lines: string[]) =>
  JSON.stringify(
    lines.map((text) => ({ type: 'paragraph', content: [{ type: 'text', text }], children: [] })),
  );

test.each([
  ['what the AI wrote', blocks('Plan', 'Ana manda la propuesta'), false],
  ['a word more', blocks('Plan', 'Ana manda la propuesta hoy'), true],
  ['nothing', blocks(''), false],
])('%s: %s', (_, shown, edited) => {
  expect(wasEdited(shown, '## Plan\n- [ ] **Ana** manda la propuesta')).toBe(edited);
});

test('a summary that was written by hand', () => {
  expect(wasEdited('<p>Mío</p>', null)).toBe(true);
});
