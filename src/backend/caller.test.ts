// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { authFetch, callServerFunction, timeoutForFunction } from './caller';
import { tableRead } from './calls/request';
import { fakeBackend, tokenFor } from './testing/fakeBackend';
import { decodeJwtPayload, msUntilExpiry, storeTokens } from './tokens';

beforeEach(() => {
  localStorage.clear();
  vi.spyOn(console, 'error').mockImplementation(() => {});
  vi.spyOn(console, 'warn').mockImplementation(() => {});
});

const refreshing = (token: string) => ({
  'auth-refresh': () => ({ body: { success: true, jwt: token, refresh_token: 'r2' } }),
});

test('many calls that meet an expired token share one refresh and then succeed', async () => {
  const renewed = tokenFor(3600);
  storeTokens(tokenFor(-10), 'r1');
  const { names } = fakeBackend({
    ...refreshing(renewed),
    'get-meeting': ({ token }) =>
      token === renewed ? { body: { data: 7 } } : { status: 401, body: { error: 'no' } },
  });
  const replies = await Promise.all(
    [1, 2, 3].map((id) => callServerFunction('get-meeting', { id })),
  );
  expect(replies).toEqual([{ data: 7 }, { data: 7 }, { data: 7 }]);
  expect(names().filter((name) => name === 'auth-refresh')).toHaveLength(1);
});

test('rows of a table are read with a renewed token, and are not taken for none', async () => {
  const renewed = tokenFor(3600);
  storeTokens(tokenFor(-10), 'r1');
  fakeBackend({
    ...refreshing(renewed),
    daily_notes: ({ token }) => (token === renewed ? { body: [{ id: 7 }] } : { status: 401 }),
  });
  expect(await tableRead('daily_notes', [], null)).toEqual([{ id: 7 }]);
});

test.each([
  ['any status whose text says so', 403, { error: 'JWT expired' }, 3600, 'JWT_EXPIRED', 1],
  ['a 401 with a token past its end', 401, {}, -10, 'JWT_EXPIRED', 1],
  ['but not a 401 with a good token', 401, { error: 'Invalid JWT' }, 3600, 'Invalid JWT', 0],
  ['nor another refusal', 500, {}, -10, 'Error calling get-meeting: 500', 0],
])(
  'an expired token is recognised by %s',
  async (_case, status, body, seconds, message, refreshes) => {
    storeTokens(tokenFor(seconds), 'r1');
    const { names } = fakeBackend({
      ...refreshing(tokenFor(seconds, { second: true })),
      'get-meeting': () => ({ status, body }),
    });
    await expect(callServerFunction('get-meeting', { id: 7 })).rejects.toThrow(message);
    expect(names().filter((name) => name === 'auth-refresh')).toHaveLength(refreshes);
  },
);

test('a refusal carries the server’s words, code, status and fields', async () => {
  storeTokens(tokenFor(3600));
  const body = { error: 'Sin permiso', code: 'sin_permiso', boardId: 4 };
  fakeBackend({ 'update-task': () => ({ status: 403, body }) });
  await expect(callServerFunction('update-task', { task_id: 7 })).rejects.toMatchObject({
    message: 'Sin permiso',
    code: 'sin_permiso',
    status: 403,
    data: body,
  });
});

test('a reading sends its fields in the address, without those that have no value', async () => {
  storeTokens(tokenFor(3600));
  const { calls } = fakeBackend({ 'get-tasks': () => ({}) });
  const fields = { workspace_id: 'w', limit: 5, local_date: undefined };
  await callServerFunction('get-tasks', fields, null, 'GET');
  expect(calls[0]?.body).toEqual({ workspace_id: 'w', limit: '5' });
});

test('an answer that does not come in time is given up', async () => {
  vi.useFakeTimers();
  storeTokens(tokenFor(3600));
  vi.stubGlobal('fetch', (_url: string, { signal }: RequestInit) => {
    return new Promise((_, reject) => {
      signal?.addEventListener('abort', () => reject(signal.reason));
    });
  });
  const call = expect(
    callServerFunction('create-task', { workspace_id: 'w', title: 'Regar' }),
  ).rejects.toThrow(/60s/);
  await vi.advanceTimersByTimeAsync(60_000);
  await call;
  vi.useRealTimers();
});

test.each([
  ['me', 600_000],
  ['me?x=1', 600_000],
  ['messaging-link', 60_000],
  ['jira-sync-again', 600_000],
  ['get-tasks', 60_000],
])('%s may take %i ms', (name, limit) => {
  expect(timeoutForFunction(name)).toBe(limit);
});

test.each([
  ['with a new token once its own has run out', -10, {}, 200, 1],
  ['also where the device’s clock is behind', 60, { error: 'JWT expired' }, 200, 1],
  ['but not after another refusal', 60, { error: 'Invalid JWT' }, 401, 0],
])('a plain request is repeated %s', async (_case, seconds, body, status, refreshes) => {
  const renewed = tokenFor(3600);
  const { names } = fakeBackend({
    ...refreshing(renewed),
    'get-knowledge': ({ token }) => (token === renewed ? {} : { status: 401, body }),
  });
  storeTokens(tokenFor(seconds), 'r1');
  const response = await authFetch('http://localhost/functions/v1/get-knowledge');
  expect(response.status).toBe(status);
  expect(names().filter((name) => name === 'auth-refresh')).toHaveLength(refreshes);
});

test('a token is read whatever letters its payload holds', () => {
  const token = tokenFor(60, { name: 'Íñigo ¿ü?>~ÿ' });
  expect(decodeJwtPayload(token)?.name).toBe('Íñigo ¿ü?>~ÿ');
  expect(msUntilExpiry(token)).toBeGreaterThan(58_000);
  expect(msUntilExpiry('a.b')).toBe(0);
});
