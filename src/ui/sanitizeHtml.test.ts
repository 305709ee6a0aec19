// @vitest-environment jsdom
import { expect, test } from 'vitest';
import { direccionSegura } from '../platform/safeAddress';
import { sanitizeHtml } from './sanitizeHtml';

test.each([
  [null, ''],
  [7, '7'],
  ['<b onclick="go()">Hola</b><script>go()</script>', '<b>Hola</b>'],
  ['<a href="javascript:go()">x</a>', '<a>x</a>'],
  [
    '<a href="https://a.b" target="_blank" rel="opener">x</a>',
    '<a href="https://a.b" target="_blank" rel="noopener noreferrer">x</a>',
  ],
])('the HTML %s', (html, safe) => {
  const parsed = document.createElement('div');
  parsed.innerHTML = safe;
  const cleaned = document.createElement('div');
  cleaned.innerHTML = sanitizeHtml(html);
  expect(cleaned.isEqualNode(parsed)).toBe(true);
});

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
