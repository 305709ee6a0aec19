import { expect, test } from 'vitest';
import { occurrences, withoutOverlaps } from './matches';

test.each([
  ['aaa', 'aa', [0, 1]],
  ['El Plan, el plan', 'PLAN', [3, 12]],
  ['cancion', 'canción', []],
  ['İstanbul es grande', 'es', [9]],
  ['algo', '', []],
])('%s holds «%s» at %j', (text, query, found) => expect(occurrences(text, query)).toEqual(found));

test('what is replaced at once doesn’t overlap', () => {
  const matches = [0, 1, 2, 5].map((from) => ({ from, to: from + 2 }));
  expect(withoutOverlaps(matches).map(({ from }) => from)).toEqual([0, 2, 5]);
});
