import { setTimeout as wait } from 'node:timers/promises';
import { expect, test } from 'vitest';
import { lanes } from './lanes';

test('whoever brings much work takes one lane, and holds up nobody', async () => {
  const inLane = lanes(2);
  const done: string[] = [];
  let atOnce = 0;
  let most = 0;
  const work = (name: string, owner: string) =>
    inLane(owner, async () => {
      atOnce += 1;
      most = Math.max(most, atOnce);
      await wait(20);
      atOnce -= 1;
      done.push(name);
      if (name === 'ana 1') throw new Error('broken');
    }).catch(() => {});
  await Promise.all([
    ...['ana 1', 'ana 2', 'ana 3'].map((name) => work(name, 'ana')),
    work('bruno', 'bruno'),
    work('vera', 'vera'),
  ]);
  expect(most).toBe(2);
  expect(done.slice(0, 2).sort()).toEqual(['ana 1', 'bruno']);
  expect(done.indexOf('vera')).toBeLessThan(done.indexOf('ana 3'));
});
