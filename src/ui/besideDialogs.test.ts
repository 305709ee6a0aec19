import { expect, test } from 'vitest';
import { placeBetween } from './besideDialogs';

const row = (top: number) => ({ top, bottom: top + 30 });

test.each([
  ['nothing in the way', [], 70],
  ['a close button in the corner', [row(60)], 94],
  ['a list below its head', [row(60), row(120), row(160), row(200)], 230],
  ['rows as far as one sees', Array.from({ length: 20 }, (_, index) => row(60 + index * 40)), 70],
])('a notice finds its place with %s', (_case, pressed, top) => {
  expect(placeBetween(pressed, 100, 800)).toBe(top);
});
