import { expect, test } from 'vitest';
import { placeBetween } from './besideDialogs';

const row = (top: number) => ({ top, bottom: top + 30 });

test.each([
  ['nothing in the way', [], 70],
  ['a close button in the corner', [row(60)], 90],
  ['a list below its head', [row(60), row(120), row(160), row(200)], 230],
  ['rows as far as one sees', Array.from({ length: 20 }, (_, index) => row(60 + index * 40)), 40],
])('a notice finds its place with %s', (_case, pressed, top) => {
  expect(placeBetween(pressed, 100, 800)).toBe(top);
});

const written = (top: number) => [row(top), { top: top + 30, bottom: top + 140, isFree: true }];

test.each([
  ['stays where it covers only what comes next', written(180), 216, 216],
  ['goes below the line', written(150), 70, 180],
  ['goes above it, over the bar of the page', written(240), 216, 20],
])('beside a line that is written a notice %s', (_case, kept, current, top) => {
  expect(placeBetween(kept, 220, 488, current)).toBe(top);
});
