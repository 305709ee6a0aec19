// @vitest-environment jsdom
import { expect, test } from 'vitest';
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
