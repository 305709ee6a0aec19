/*
 * Checks the lock file by which servers that share a folder build one after another: an abandoned
 * one is taken over, and whoever builds keeps its own fresh.
 */
import { mkdtemp, rm, stat, utimes, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { expect, onTestFinished, test } from 'vitest';
import { alone } from '../scripts/build.mjs';

test('of several servers one builds at a time, and one that was killed holds up nobody for long', async () => {
  const folder = await mkdtemp(join(tmpdir(), 'quorvanelle-test-'));
  onTestFinished(() => rm(folder, { recursive: true }));
  const lock = join(folder, '.building');
  // In a container every server is process 1.
  await writeFile(lock, '1');
  // utimes counts in seconds. After 31 of them without a touch the lock has to pass for abandoned.
  const longAgo = Date.now() / 1000 - 31;
  await utimes(lock, longAgo, longAgo);
  const order: string[] = [];
  const first = alone(lock, async () => {
    order.push('begun');
    const taken = await stat(lock);
    await wait(2500);
    // A newer time shows that the lock is touched while the work goes on; otherwise a long build
    // would look abandoned.
    expect((await stat(lock)).mtimeMs).toBeGreaterThan(taken.mtimeMs);
    order.push('done');
  });
  await Promise.all([first, alone(lock, async () => void order.push('next'))]);
  expect(order).toEqual(['begun', 'done', 'next']);
});
