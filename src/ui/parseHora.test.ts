import { expect, test } from 'vitest';
import { parseHora } from './parseHora';

test.each([
  ['9', '09:00'],
  ['930', '09:30'],
  ['0930', '09:30'],
  ['9.30', '09:30'],
  ['9:5', '09:05'],
  ['9:', '09:00'],
  ['12:345', '12:34'],
  ['7 : 45 pm', '07:45'],
  ['25', '23:00'],
  ['2575', '23:59'],
  ['abc', null],
  ['', null],
  [undefined, null],
])('reads %s as %s', (text, time) => {
  expect(parseHora(text)).toBe(time);
});
