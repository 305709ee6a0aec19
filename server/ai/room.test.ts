import { expect, test } from 'vitest';
import { fitting, sharing } from './room';

test('long texts are cut, all at the same length, and short ones stay', () => {
  expect(sharing(['aaaaaaaa', 'b', 'cccccc'], 9)).toEqual(['aaaa', 'b', 'cccc']);
  expect(sharing(['aa', 'b'], 9)).toEqual(['aa', 'b']);
  expect(sharing(['aa', 'b'], -1)).toEqual(['', '']);
});

test('a question fits into the context that the model has, and says all where nobody has told', () => {
  const note = 'n'.repeat(900);
  const week = ['a'.repeat(3000), 'b'.repeat(50), 'c'.repeat(3000)];
  const material = { Note: note, Week: week, Before: ['d'.repeat(400)] };
  const lengths = (aiContext: number | null) =>
    fitting({ aiContext }, 'task', material).map(([, text]) => text.length);
  expect(lengths(null)).toEqual([900, 6054, 400]);
  expect(lengths(1000)).toEqual([900, 696, 400]);
  const [, [, text] = ['', '']] = fitting({ aiContext: 1000 }, 'task', material);
  const [[, lines] = ['', '']] = fitting({ aiContext: 10 }, '', {
    Titles: { lines: ['Pagar la luz', 'Llamar a Ana'] },
  });
  expect(lines).toBe('Pagar la luz');
  expect(text).toMatch(/^a{321}\n\nb{50}\n\nc{321}$/);
});
