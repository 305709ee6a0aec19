import { expect, test } from 'vitest';
import { centredViewBox } from './centredViewBox';

test.each([
  ['', [0, 0, 24, 24]],
  ['M2,2 L22,2 L22,22 L2,22 Z', [1.9, 1.9, 20.2, 20.2]],
  // The second part reaches out to the right, the third to the left, which counts for nothing.
  ['M4,4 L8,4 L8,8 L4,8 Z M6,6 L16,6 Z M-9,6 L6,6 Z', [-4.1, -4.1, 20.2, 20.2]],
])('%j is seen from %j', (path, box) => {
  const found = centredViewBox(path).split(' ').map(Number);
  for (const [index, side] of box.entries()) expect(found[index]).toBeCloseTo(side);
});
