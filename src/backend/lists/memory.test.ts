// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { forgetSession } from '../tokens';
import { rememberedRows } from './memory';

const stored = () => localStorage.getItem('rows w');
const memory = rememberedRows<number>((id) => `rows ${id}`);

test('rows are known at once, written a moment later, or when the page goes, but not after signing out', async () => {
  vi.useFakeTimers();
  memory.save('w', [1]);
  memory.save('w', [1, 2]);
  expect(memory.load('w')?.rows).toEqual([1, 2]);
  expect(stored()).toBeNull();
  await vi.advanceTimersByTimeAsync(2_000);
  expect(stored()).toBe('[1,2]');
  memory.save('w', [3]);
  dispatchEvent(new Event('pagehide'));
  expect(stored()).toBe('[3]');
  memory.save('w', [4]);
  forgetSession();
  expect(memory.load('w')?.rows).toEqual([3]);
  await vi.advanceTimersByTimeAsync(2_000);
  expect(stored()).toBe('[3]');
  vi.useRealTimers();
});
