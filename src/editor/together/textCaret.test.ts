import { expect, test } from 'vitest';
import { caretAfter } from './textCaret';

test.each([
  ['words before it', [{ retain: 2 }, { insert: 'abc' }], 5, 8],
  ['words where it stands', [{ retain: 5 }, { insert: 'abc' }], 5, 5],
  ['words behind it', [{ retain: 7 }, { insert: 'abc' }], 5, 5],
  ['words taken out before it', [{ retain: 1 }, { delete: 3 }], 5, 2],
  ['words taken out around it', [{ retain: 3 }, { delete: 9 }], 5, 3],
  ['a name for another', [{ delete: 4 }, { insert: 'Lucía' }, { retain: 3 }], 6, 7],
])('after %s a cursor goes on from the same letter', (_, delta, before, after) => {
  expect(caretAfter(delta, before)).toBe(after);
});
