import { expect, test } from 'vitest';
import { unfenced } from './unfenced';

async function* piecesOf(text: string, size: number) {
  for (let at = 0; at < text.length; at += size) yield text.slice(at, at + size);
}

test.each([
  ['```html\n<p>Hola</p>\n```', '<p>Hola</p>'],
  ['\n```\n<p>Hola</p>\n```\n', '<p>Hola</p>'],
  ['<p>Un `código` y `otro`</p>', '<p>Un `código` y `otro`</p>'],
  ['a  b\n\nc', 'a  b\n\nc'],
  ['``` ', ''],
  [
    'Claro, acá está:\n\n```markdown\n# Hola\n\n- a\n```\n\n¿Querés que ajuste algo?',
    '# Hola\n\n- a',
  ],
  ['```markdown\nAsí:\n```sh\nnpm i\n```\nListo\n```', 'Así:\n```sh\nnpm i\n```\nListo'],
  ['```markdown\nAsí:\n```\nnpm i\n```\nListo\n```', 'Así:\n```\nnpm i\n```\nListo'],
  ['Así se instala:\n\n```sh\nnpm i\n```', 'Así se instala:\n\n```sh\nnpm i\n```'],
  ['```js\nlet a\n```\nEs una variable.', '```js\nlet a\n```\nEs una variable.'],
  ['', ''],
])('%j reads %j, however it is cut', async (text, expected) => {
  for (const size of [1, 2, 3, 5, 100]) {
    let read = '';
    for await (const piece of unfenced(piecesOf(text, size))) read += piece;
    expect(read, `in pieces of ${size}`).toBe(expected);
  }
});

test('a model that goes on with blanks keeps nobody waiting', async () => {
  const text = `a${' '.repeat(50_000)}b`;
  let read = '';
  const since = process.cpuUsage();
  for await (const piece of unfenced(piecesOf(text, 10_000))) read += piece;
  expect(process.cpuUsage(since).user / 1000).toBeLessThan(1000);
  expect(read).toBe(text);
});
