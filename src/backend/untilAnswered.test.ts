// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { fakeBackend, tokenFor } from './testing/fakeBackend';
import { LateAnswer } from './timeouts';
import { forgetSession, storeTokens } from './tokens';
import { callUntilAnswered } from './untilAnswered';

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(console, 'error').mockImplementation(() => {});
  storeTokens(tokenFor(3600));
  return () => vi.useRealTimers();
});

const create = () => callUntilAnswered('create-task', { workspace_id: 'w', title: 'Regar' });

test('a change is sent until it is answered, always under the same id', async () => {
  const failures = [
    () => Promise.reject(new TypeError('Failed to fetch')),
    () => Promise.reject(new LateAnswer('60 s')),
    () => ({ status: 502, body: '<h1>Bad gateway</h1>' }),
    () => ({ status: 504, body: { message: 'Gateway timeout' } }),
    () => ({ status: 503, body: { success: false, error: 'No responde', code: 'base_caida' } }),
  ];
  const { calls } = fakeBackend({
    'create-task': () => failures.shift()?.() ?? { body: { data: 7 } },
  });
  const reply = create();
  await vi.advanceTimersByTimeAsync(20_000);
  expect(await reply).toEqual({ data: 7 });
  expect(calls).toHaveLength(6);
  expect(new Set(calls.map(({ body }) => body.request_id)).size).toBe(1);
});

test.each([
  ['a refusal', 400, { success: false, error: 'No' }],
  ['what failed behind the server', 502, { success: false, error: 'No' }],
])('%s is an answer', async (_case, status, body) => {
  const { calls } = fakeBackend({ 'create-task': () => ({ status, body }) });
  await expect(create()).rejects.toThrow('No');
  expect(calls).toHaveLength(1);
});

test('nothing is sent any more after its person has signed out, whoever comes next', async () => {
  const { calls } = fakeBackend({ '*': () => Promise.reject(new TypeError('Failed to fetch')) });
  const refused = expect(create()).rejects.toThrow();
  await vi.advanceTimersByTimeAsync(0);
  forgetSession();
  storeTokens(tokenFor(3600));
  await vi.advanceTimersByTimeAsync(60_000);
  await refused;
  expect(calls).toHaveLength(1);
});
