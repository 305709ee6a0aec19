// @vitest-environment jsdom
import { expect, test } from 'vitest';
import { direccionSegura } from './safeAddress';

test.each([
  ['https://example.com/a b', 'https://example.com/a%20b'],
  ['/storage/v1/object/x.png', 'http://localhost:3000/storage/v1/object/x.png'],
  ['blob:http://localhost:3000/1', 'blob:http://localhost:3000/1'],
  ['javascript:go()', null],
  [' java\nscript:go()', null],
  ['data:text/html,<script>go()</script>', null],
  ['file:///etc/passwd', null],
  ['', null],
  [undefined, null],
])('the address %s', (address, safe) => {
  expect(direccionSegura(address)).toBe(safe);
});
