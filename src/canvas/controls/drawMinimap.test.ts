import { expect, it } from 'vitest';
import { MINIMAP_HEIGHT, MINIMAP_WIDTH, normalizeElementBox, scaleOf } from './drawMinimap';

it('holds the view and whatever lies far from it, centred', () => {
  const view = { x: 0, y: 0, w: 1000, h: 500 };
  const far = normalizeElementBox({ x: 3000, y: 100, width: -1000, height: 100 });
  expect(far).toEqual({ x: 2000, y: 100, w: 1000, h: 100 });
  const { escala, offX, offY } = scaleOf([view, far]);
  expect([offX, offX + 3000 * escala]).toEqual([13, MINIMAP_WIDTH - 13]);
  expect(offY + 250 * escala).toBeCloseTo(MINIMAP_HEIGHT / 2);
});
