// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { fakeBackend, tokenFor } from './testing/fakeBackend';

const old = tokenFor(-10);
const renewed = tokenFor(3600);
const betos = tokenFor(3600, { sub: 'beto' });
const pair = { success: true, jwt: renewed, refresh_token: 'r2' };

beforeEach(() => {
  localStorage.clear();
  localStorage.setItem('authToken', old);
  localStorage.setItem('authRefreshToken', 'r1');
  vi.stubGlobal('navigator', { ...navigator, locks: oneAtATime() });
});

/** Every tab runs its own copy of the modules over the same storage. */
async function openTab() {
  vi.resetModules();
  return { ...(await import('./refresh')), ...(await import('./tokens')) };
}

type Run = (lock: object | null) => unknown;

function oneAtATime() {
  let tail: Promise<unknown> | null = null;
  return {
    async request(_name: string, ...[options, run]: [Run] | [{ ifAvailable: true }, Run]) {
      if (run && tail) return run(null);
      const turn = (tail ?? Promise.resolve()).then(() => (run ?? (options as Run))({}));
      tail = turn.catch(() => {});
      return turn;
    },
  };
}

test('two tabs spend one refresh token between them', async () => {
  const { calls } = fakeBackend({ 'auth-refresh': () => ({ body: pair }) });
  const [here, there] = [await openTab(), await openTab()];
  const replies = await Promise.all([
    here.refreshAccessToken(old),
    here.requestTokenRefresh(old),
    there.requestTokenRefresh(old),
  ]);
  expect(replies).toMatchObject([renewed, { jwt: renewed }, { jwt: renewed, refresh_token: 'r2' }]);
  expect(await there.refreshAccessToken(old)).toBe(renewed);
  expect(calls.map(({ body }) => body)).toEqual([{ refresh_token: 'r1' }]);
});

test.each([
  ['a sign-out', 'forget', null],
  ['a sign-out in another tab', 'forgetElsewhere', null],
  ['a sign-in as somebody else', 'signIn', betos],
  ['a sign-in as somebody else in another tab', 'signInElsewhere', betos],
])('%s during a refresh is not undone by its answer', async (_case, event, token) => {
  const tab = await openTab();
  const happenings: Record<string, () => void> = {
    forget: tab.forgetSession,
    forgetElsewhere: () => localStorage.clear(),
    signIn: () => tab.storeSession(betos, 'b1', { id: 'beto' }),
    signInElsewhere: () => {
      localStorage.setItem('authToken', betos);
      localStorage.setItem('authRefreshToken', 'b1');
    },
  };
  fakeBackend({
    'auth-refresh': () => {
      happenings[event]?.();
      return { body: pair };
    },
  });
  expect(await tab.refreshAccessToken(old)).toBeNull();
  expect(localStorage.getItem('authToken')).toBe(token);
});

test('a refusal that comes late says nothing about the new session', async () => {
  const tab = await openTab();
  fakeBackend({
    'auth-refresh': () => {
      tab.storeSession(betos, 'b1', { id: 'beto' });
      return { status: 401, body: { error: 'revoked' } };
    },
  });
  expect((await tab.requestTokenRefresh(old)).status).toBeUndefined();
});

test('without a stored refresh token the given one is sent, and without any nothing is', async () => {
  localStorage.removeItem('authRefreshToken');
  const tab = await openTab();
  const { calls } = fakeBackend({ 'auth-refresh': () => ({ status: 401, body: {} }) });
  expect(await tab.requestTokenRefresh(null)).toMatchObject({ success: false });
  expect(await tab.requestTokenRefresh(old)).toMatchObject({ success: false, status: 401 });
  expect(calls.map(({ body }) => body)).toEqual([{ refresh_token: old }]);
});
