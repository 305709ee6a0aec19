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
  ['7 : 45 pm', '19:45'],
  ['3:30PM', '15:30'],
  ['3 p.m.', '15:00'],
  ['12:05 am', '00:05'],
  ['12 pm', '12:00'],
  ['15:30 pm', '15:30'],
  ['25', '23:00'],
  ['2575', '23:59'],
  ['abc', null],
  ['', null],
  [undefined, null],
])('reads %s as %s', (text, time) => {
  expect(parseHora(text)).toBe(time);
});
