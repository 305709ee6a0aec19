import { expect, test } from 'vitest';
import { choicesFor } from './rules';

const MB = 1024 * 1024;
const file = (name: string, type = '', size = MB) => ({ name, type, size });
const pictures = (count: number, size?: number) =>
  Array.from({ length: count }, (_, index) => file(`${index}.png`, 'image/png', size));

test.each([
  ['texts', [file('a.md'), file('B.MARKDOWN')], { areTexts: true, unreadable: 'notImages' }],
  ['a text and a PDF', [file('a.md'), file('b.pdf')], { areTexts: false }],
  ['six images', pictures(6), { unreadable: null }],
  ['seven images', pictures(7), { unreadable: 'tooMany' }],
  ['large images', pictures(6, 2 * MB), { unreadable: 'tooLarge' }],
  ['an image and a PDF', [...pictures(1), file('b.pdf')], { unreadable: 'notImages' }],
])('%s', (_, files, expected) => {
  expect(choicesFor(files)).toMatchObject(expected);
});
