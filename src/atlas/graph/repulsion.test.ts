import { expect, test } from 'vitest';
import { pushApart } from './repulsion';

/** Spread like a graph at rest: dense in the middle. */
function spread(count: number) {
  const numbers = (of: (place: number) => number) =>
    Float64Array.from({ length: count }, (_, i) => of(i));
  const away = (place: number) => 18 * Math.sqrt(place);
  return {
    x: numbers((place) => away(place) * Math.cos(place * 2.4)),
    y: numbers((place) => away(place) * Math.sin(place * 2.4)),
    vx: numbers(() => 0),
    vy: numbers(() => 0),
    r: numbers((place) => 4 + (place % 9)),
  };
}

test('far groups push as their nodes would, one by one', () => {
  const nodes = spread(900);
  const { x, y, vx, vy, r } = nodes;
  pushApart(nodes, 1, Math.random);
  let [wrong, all] = [0, 0];
  for (const a of x.keys()) {
    let [exactX, exactY] = [0, 0];
    for (const b of x.keys()) {
      if (a === b) continue;
      const [dx, dy] = [(x[b] ?? 0) - (x[a] ?? 0), (y[b] ?? 0) - (y[a] ?? 0)];
      const distance = Math.hypot(dx, dy);
      const radii = (r[a] ?? 0) + (r[b] ?? 0);
      const force =
        Math.min((1250 + radii * 130) / distance ** 2, 14) +
        Math.max(0, radii + 9 - distance) * 0.95;
      exactX -= (dx / distance) * force;
      exactY -= (dy / distance) * force;
    }
    wrong += Math.hypot((vx[a] ?? 0) - exactX, (vy[a] ?? 0) - exactY);
    all += Math.hypot(exactX, exactY);
  }
  expect(wrong / all).toBeLessThan(0.1);
});

test('nodes at one place are parted', () => {
  const nodes = spread(40);
  nodes.x.fill(5);
  nodes.y.fill(5);
  pushApart(nodes, 1, Math.random);
  expect(nodes.vx.every((speed) => Number.isFinite(speed) && speed !== 0)).toBe(true);
});
