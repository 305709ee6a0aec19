import { expect, test } from 'vitest';
import { escaparHtml, htmlATexto } from './html';

test.each([
  ['<p>Uno</p><p>dos</p>', 'Uno\ndos'],
  ['<h2 class="x">Uno</h2>dos<br/><p>tres</p><ul><li>cuatro</li></ul>', 'Uno\ndos\ntres\ncuatro'],
  ['<blockquote>Uno</blockquote><p>d<b>o</b>s</p>', 'Uno\ndos'],
  ['<p>Uno</p><p></p><p>\u200b</p><p></p><p>dos</p>', 'Uno\n\ndos'],
  ['1&nbsp;&lt; 2 &amp;lt;', '1 < 2 &lt;'],
])('%s', (html, text) => expect(htmlATexto(html)).toBe(text));

test('what was escaped reads as it was written', () => {
  const written = 'a < b && c > "&lt;"';
  expect(escaparHtml(written)).not.toMatch(/[<>]/);
  expect(htmlATexto(escaparHtml(written))).toBe(written);
});

test('a text full of "<" that nothing closes is read at once', () => {
  const open = 'a <b '.repeat(200_000);
  expect(htmlATexto(`<p>Uno</p>${open}`)).toBe(`Uno\n${open.trim()}`);
});
