import { expect, it } from 'vitest';
import { wrapLine } from './fitText';

it.each([
  ['Una idea por nota', 9, ['Una idea', 'por nota']],
  ['abcdefgh ij', 5, ['abcde', 'fgh', 'ij']],
  ['abcdefg hi', 5, ['abcde', 'fg hi']],
  ['', 5, ['']],
  ['a  b', 9, ['a  b']],
])('wraps %j at %i letters', (line, width, lines) => {
  expect(wrapLine(line, width, ({ length }) => length)).toEqual(lines);
});
