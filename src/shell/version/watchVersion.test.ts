// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { BUILD_ID } from '../../platform/build';
import { watchVersion } from './watchVersion';

const answer = vi.fn<typeof fetch>();
const seen = vi.fn();
let stop = () => {};

beforeEach(() => {
  vi.useFakeTimers();
  seen.mockReset();
  vi.stubGlobal('fetch', answer.mockReset());
});
afterEach(() => {
  stop();
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

it.each([
  ['another build', () => Response.json({ build: 'other' }), 1],
  ['the running build', () => Response.json({ build: BUILD_ID }), 0],
  ['no build', () => Response.json({}), 0],
  ['a refusal', () => Response.json({ build: 'other' }, { status: 503 }), 0],
  ['something that is no JSON', () => new Response('<html>'), 0],
])('%s served', async (_name, reply, times) => {
  answer.mockImplementation(async () => reply());
  stop = watchVersion(seen);
  await vi.advanceTimersByTimeAsync(0);
  expect(seen).toHaveBeenCalledTimes(times);
});

it('asks every ten minutes, and on return to the page after a minute', async () => {
  answer.mockImplementation(async () => Response.json({ build: BUILD_ID }));
  stop = watchVersion(seen);
  await vi.advanceTimersByTimeAsync(30_000);
  window.dispatchEvent(new Event('focus'));
  expect(answer).toHaveBeenCalledTimes(1);
  await vi.advanceTimersByTimeAsync(31_000);
  window.dispatchEvent(new Event('focus'));
  document.dispatchEvent(new Event('visibilitychange'));
  expect(answer).toHaveBeenCalledTimes(2);
  await vi.advanceTimersByTimeAsync(539_000);
  expect(answer).toHaveBeenCalledTimes(3);
  stop();
  await vi.advanceTimersByTimeAsync(600_000);
  expect(answer).toHaveBeenCalledTimes(3);
});
