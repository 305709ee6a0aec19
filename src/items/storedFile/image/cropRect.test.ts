import { expect, test } from 'vitest';
import { draggedCrop, fittedSize, type Grip, pixelsOf, storedCrop } from './cropRect';

const box = { x: 0.2, y: 0.2, w: 0.4, h: 0.4 };

test.each<[Grip, number, number, number[]]>([
  ['move', 0.1, -0.1, [0.3, 0.1, 0.4, 0.4]],
  ['move', 2, 2, [0.6, 0.6, 0.4, 0.4]],
  ['nw', 1, 1, [0.55, 0.55, 0.05, 0.05]],
  ['se', -1, 1, [0.2, 0.2, 0.05, 0.8]],
  ['ne', 0.1, -1, [0.2, 0, 0.5, 0.6]],
  ['sw', -1, -0.1, [0, 0.2, 0.6, 0.3]],
])('%s dragged by %s, %s', (grip, dx, dy, expected) => {
  const { x, y, w, h } = storedCrop(draggedCrop(box, grip, dx, dy));
  expect([x, y, w, h]).toEqual(expected);
});

test('what is stored stays in the picture', () => {
  const { x, w } = storedCrop({ x: 0.33336, y: 0, w: 1 - 0.33336, h: 1 });
  expect(x + w).toBeLessThanOrEqual(1);
});

test('half of a large picture is made smaller', () => {
  const { sw, sh } = pixelsOf({ x: 0, y: 0, w: 0.5, h: 1 }, 6000, 4000);
  expect(fittedSize(sw, sh, 2400)).toEqual([1800, 2400]);
});
