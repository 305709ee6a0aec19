import { expect, test } from 'vitest';
import { chooseZoom, fitScale, MAX_SCALE, STEP, scaleOf, type Zoom } from './zoom';

test.each([
  ['is never enlarged', { width: 100, height: 100 }, 1],
  ['keeps its frame', { width: 968, height: 100 }, 1],
  ['fits by its width', { width: 1936, height: 100 }, 0.5],
  ['fits by its height', { width: 100, height: 2672 }, 0.25],
  ['is never smaller than that', { width: 1e6, height: 100 }, 0.05],
])('an image %s', (_, image, scale) => {
  expect(fitScale(image, { width: 1000, height: 700 })).toBe(scale);
});

test('six steps lead from half its size to the largest, and no further', () => {
  let zoom: Zoom = 'fit';
  for (let step = 0; step < 6; step += 1) zoom = chooseZoom(scaleOf(zoom, 0.5) * STEP, 0.5);
  expect(zoom).toBe(MAX_SCALE);
  expect(chooseZoom(MAX_SCALE * STEP, 0.5)).toBe(MAX_SCALE);
  expect(chooseZoom(0.5, 0.5)).toBe('fit');
});
