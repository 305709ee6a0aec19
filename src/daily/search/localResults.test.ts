import { expect, test } from 'vitest';
import { localResults } from './localResults';

test('finds words, not their markup, and tells what stands around them', () => {
  const long = 'palabra '.repeat(20);
  const days = [
    {
      date: '3',
      content: JSON.stringify([
        { type: 'paragraph', content: [{ type: 'text', text: 'Íñigo  vino' }] },
      ]),
    },
    { date: '2', content: `<p>${long}con INIGO ${long}</p>` },
    { date: '1', content: '<p>Nada</p>' },
  ];
  const [near, far, ...others] = localResults(days, ' iñigo ');
  expect(near).toEqual({ date: '3', snippet: 'Íñigo vino' });
  expect(far?.snippet).toMatch(/^….{36}con INIGO .{74}…$/);
  expect(others).toEqual([]);
  expect(localResults(days, 'paragraph')).toEqual([]);
});
