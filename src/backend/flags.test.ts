import { afterEach, beforeEach, expect, it, vi } from 'vitest';

const answer = vi.fn<typeof fetch>();
const warn = vi.fn();
let loadFlags: typeof import('./flags').loadFlags;

beforeEach(async () => {
  vi.resetModules();
  vi.useFakeTimers();
  vi.stubGlobal('fetch', answer.mockReset());
  vi.spyOn(console, 'warn').mockImplementation(warn.mockReset());
  ({ loadFlags } = await import('./flags'));
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

it('takes the served set as it comes, once', async () => {
  answer.mockResolvedValue(Response.json({ showPulse: false, showMemory: true }));
  expect(await loadFlags()).toEqual({ showPulse: false, showMemory: true });
  await loadFlags();
  expect(answer).toHaveBeenCalledOnce();
});

it.each([
  ['a refusal', () => new Response('', { status: 500 }), '/api/flags returned 500'],
  ['no set', () => Response.json(null), '/api/flags returned no set of flags'],
  ['a list', () => Response.json([]), '/api/flags returned no set of flags'],
])('has every area on after %s, and asks again a minute later', async (_name, reply, message) => {
  answer.mockImplementation(async () => reply());
  const flags = await loadFlags();
  expect(Object.values(flags)).toEqual(Array(8).fill(true));
  expect(warn.mock.calls).toEqual([['[flags] Failed to load flags, using defaults:', message]]);

  vi.advanceTimersByTime(59_999);
  await loadFlags();
  expect(answer).toHaveBeenCalledOnce();

  vi.advanceTimersByTime(1);
  answer.mockResolvedValue(Response.json({ showTasks: true }));
  expect(await loadFlags()).toEqual({ showTasks: true });
});
