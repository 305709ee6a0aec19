import { expect, test } from 'vitest';
import { snapZoom } from './zoom';

test.each([
  [1.05, 1],
  [1.15, 1.1],
  [0.85, 0.8],
  [0.95, 0.9],
  [0, 0.8],
  [2, 1.2],
  ['1.2', 1.2],
  ['wide', 1],
  ['', 1],
  [null, 1],
  [undefined, 1],
])('a zoom of %s becomes %s', (value, step) => {
  expect(snapZoom(value)).toBe(step);
});
