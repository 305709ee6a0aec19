/*
 * Pins down which typed texts become web addresses, including a host with a port, which must not
 * be read as a scheme.
 */
import { expect, test } from 'vitest';
import { webAddressOf } from './webAddress';

test.each([
  [' example.com/nota ', 'https://example.com/nota'],
  ['HTTP://example.com', 'http://example.com/'],
  ['localhost:3000/a', 'https://localhost:3000/a'],
  ['ftp://example.com', null],
  ['mailto:a@b.example', null],
  ['javascript:alert(1)', null],
  ['dos palabras', null],
  ['https://', null],
])('"%s" is %s', (typed, address) => expect(webAddressOf(typed)).toBe(address));
