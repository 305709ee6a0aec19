import { expect, test } from 'vitest';
import { markdownWithoutMedia, withoutMedia } from './withoutMedia';

const OWN = '<p>Plano<img alt="a > b" src="https://own.com/a?b=1&amp;c=2"></p>';

test.each([
  [OWN, OWN],
  ['<img src=https://own.com/a?b=1&c=2>', '<img src=https://own.com/a?b=1&c=2>'],
  [
    'a < b <b>c</b> <input type="checkbox" checked> <i',
    'a < b <b>c</b> <input type="checkbox" checked> <i',
  ],
  ['<p>a<img src="https://evil.com/?d=secret"></p>', '<p>a</p>'],
  ['a<IMG\n alt=">" SRC = \'//evil.com\' />b', 'ab'],
  ['<im<img src="https://evil.com">g src="https://evil.com">', '<im g src="https://evil.com">'],
  ['<img/src="https://evil.com">', '&lt;img/src="https://evil.com">'],
  ['<img src="https://evil.com', '&lt;img src="https://evil.com'],
  ['<video><source src="https://evil.com"></video>', '<video></video>'],
  ['<input type=image src=//evil.com>', ''],
])('of %j, %j is left, however it is cut', async (html, left) => {
  for (const size of [1, 3, 7, 1000]) {
    async function* pieces() {
      for (let at = 0; at < html.length; at += size) yield html.slice(at, at + size);
    }
    let read = '';
    for await (const piece of withoutMedia(pieces(), OWN)) read += piece;
    expect(read, `in pieces of ${size}`).toBe(left);
  }
});

test('pictures in Markdown become links', () => {
  expect(markdownWithoutMedia('Ver !![a](https://evil.com) <img src="//evil.com">')).toBe(
    'Ver [a](https://evil.com) ',
  );
});
