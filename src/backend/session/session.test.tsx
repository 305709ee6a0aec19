// @vitest-environment jsdom
import { act } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { render } from '../../ui/testing';
import { callServerFunction } from '../caller';
import { fakeBackend, tokenFor } from '../testing/fakeBackend';
import { type AuthContextValue, AuthProvider, useAuth } from '.';

vi.hoisted(() => {
  document.head.innerHTML =
    '<script id="qv-settings" type="application/json">{"anonKey":"public"}</script>';
});

const ana = { id: 'ana', email: 'ana@mail.com' };
const beto = { id: 'beto', email: 'beto@mail.com' };

beforeEach(() => {
  localStorage.clear();
  vi.useFakeTimers();
  vi.spyOn(console, 'error').mockImplementation(() => {});
});
afterEach(() => vi.useRealTimers());

function store(token: string, user: object | string = ana) {
  localStorage.setItem('authToken', token);
  localStorage.setItem('authRefreshToken', 'r1');
  localStorage.setItem('authUser', typeof user === 'string' ? user : JSON.stringify(user));
}

type Page = { auth: AuthContextValue };

function Reader({ page }: { page: Page }) {
  page.auth = useAuth();
  return null;
}

async function openPage() {
  const page = {} as Page;
  render(
    <AuthProvider>
      <Reader page={page} />
    </AuthProvider>,
  );
  await pass(0);
  return page;
}

const pass = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));
const MINUTE = 60;

const down = () => {
  throw new TypeError('Failed to fetch');
};
const refused = () => ({ status: 401, body: { error: 'revoked' } });

test.each([
  ['is taken as it is while it lasts', 11 * MINUTE, down, 'ana', 0],
  ['goes on when it cannot be renewed yet', 9 * MINUTE, down, 'ana', 1],
  ['ends when it has run out and the server refuses', -1, refused, undefined, 1],
  ['waits for the next start when the server cannot be asked', -1, down, undefined, 1],
])('a stored session %s', async (_case, seconds, answer, userId, refreshes) => {
  store(tokenFor(seconds));
  const { names } = fakeBackend({ 'auth-refresh': answer });
  const page = await openPage();
  expect(page.auth).toMatchObject({ initializing: false, loading: false });
  expect(page.auth.user?.id).toBe(userId);
  expect(names().filter((name) => name === 'auth-refresh')).toHaveLength(refreshes);
  expect(localStorage.getItem('authRefreshToken')).toBe(answer === refused ? null : 'r1');
});

test('a session that the server could not renew at the start goes on once it answers', async () => {
  store(tokenFor(-1));
  let answer: () => object = down;
  fakeBackend({ 'auth-refresh': () => answer() });
  const page = await openPage();
  await pass(6_000);
  expect(page.auth.isAuthenticated).toBe(false);
  const jwt = tokenFor(60 * MINUTE);
  answer = () => ({ body: { success: true, jwt, refresh_token: 'r2' } });
  await pass(6_000);
  expect(page.auth).toMatchObject({ token: jwt, user: ana });
});

test('an unreadable stored user leaves the page signed out', async () => {
  for (const user of ['undefined', '{"id"']) {
    store(tokenFor(3600), user);
    fakeBackend({});
    expect((await openPage()).auth.isAuthenticated).toBe(false);
  }
});

test('a token is renewed five minutes before its end, and once for two returns to the page', async () => {
  store(tokenFor(11 * MINUTE));
  const { names } = fakeBackend({ 'auth-refresh': down });
  const refreshes = () => names().filter((name) => name === 'auth-refresh').length;
  await openPage();
  await pass(5.9 * 60_000);
  expect(refreshes()).toBe(0);
  act(() => {
    window.dispatchEvent(new Event('focus'));
    window.dispatchEvent(new Event('focus'));
  });
  await pass(1_000);
  expect(refreshes()).toBe(1);
});

test('whoever keeps the way to the token has the present one, and never another person’s', async () => {
  const [first, second] = [tokenFor(3600, { sub: 'ana' }), tokenFor(7200, { sub: 'ana' })];
  store(first);
  fakeBackend({});
  const { getToken } = (await openPage()).auth;
  expect(getToken()).toBe(first);
  localStorage.setItem('authToken', second);
  expect(getToken()).toBe(second);
  localStorage.setItem('authToken', tokenFor(7200, { sub: 'beto' }));
  expect(getToken()).toBe(first);
});

test('a clock that runs ahead renews once a minute, not without end', async () => {
  store(tokenFor(-1));
  const { names } = fakeBackend({
    'auth-refresh': () => ({
      body: { success: true, jwt: tokenFor(-1, { at: Math.random() }), refresh_token: 'r' },
    }),
  });
  const page = await openPage();
  for (let second = 0; second < 299; second++) await pass(1_000);
  expect(names().filter((name) => name === 'auth-refresh')).toHaveLength(5);
  expect(page.auth.user?.id).toBe('ana');
});

test('when another tab signs in as somebody else, token and user change together', async () => {
  store(tokenFor(3600));
  fakeBackend({});
  const page = await openPage();
  const token = tokenFor(3600, { sub: 'beto' });
  store(token, beto);
  act(() => {
    window.dispatchEvent(new StorageEvent('storage', { key: 'authToken', newValue: token }));
  });
  expect(page.auth).toMatchObject({ token, user: beto });

  act(() => {
    window.dispatchEvent(new StorageEvent('storage', { key: 'authToken', newValue: null }));
  });
  expect(page.auth.isAuthenticated).toBe(true);
});

test.each([
  ['ends with the first call that is refused, after a sign-out in another tab', true],
  ['outlives a refused call while its tokens are stored', false],
])('a session %s', async (_case, isGone) => {
  const token = tokenFor(3600);
  store(token);
  fakeBackend({ 'auth-refresh': refused, 'get-tasks': refused });
  const page = await openPage();
  if (isGone) localStorage.clear();
  await act(() => callServerFunction('get-tasks', { workspace_id: 'w' }, token).catch(() => {}));
  expect(page.auth.isAuthenticated).toBe(!isGone);
});

test('a session that was ended elsewhere is over with the first call that hears of it', async () => {
  const token = tokenFor(3600);
  store(token);
  const ended = () => ({ status: 401, body: { error: 'Invalid JWT' } });
  fakeBackend({ 'auth-refresh': refused, 'get-tasks': ended });
  const page = await openPage();
  await act(() => callServerFunction('get-tasks', { workspace_id: 'w' }, token).catch(() => {}));
  await pass(0);
  expect(page.auth.isAuthenticated).toBe(false);
});

test('signing out tells the server and keeps only what belongs to the device', async () => {
  const token = tokenFor(3600);
  store(token);
  const kept = [
    'quorvanelle_language',
    'yaEntroAlgunaVez',
    'qv_install_id',
    'qv-analytics-consent',
    'themeOfSomething_cache',
  ];
  const removed = [
    'selectedWorkspaceId',
    'workspace_theme_dark',
    'qv_session',
    'qv_workspaces_ana',
    'tasks_v3_cache_w1',
    'tabs',
    'intelligence_disamb_skipped_v1_w1',
    'draft_ana/1/dia',
  ];
  for (const key of [...kept, ...removed]) localStorage.setItem(key, 'x');
  const { calls } = fakeBackend({ 'auth-logout': () => ({}) });
  const page = await openPage();
  act(() => page.auth.logout());
  expect(page.auth).toMatchObject({ user: null, token: null, isAuthenticated: false });
  expect(Object.keys(localStorage).sort()).toEqual(kept.sort());
  await pass(0);
  expect(calls.at(-1)).toMatchObject({ name: 'auth-logout', token: null, body: { token } });
});

test('with a second factor, the session begins with the code', async () => {
  const session = { jwt: tokenFor(3600), refresh_token: 'r9', user_id: 'ana', email: ana.email };
  fakeBackend({
    'auth-login': () => ({ body: { success: true, mfa_required: true, ticket: 't1' } }),
    'auth-mfa-verify': ({ body }) =>
      body.codigo === '123456'
        ? { body: { success: true, ...session } }
        : { status: 403, body: { error: 'No es ese', intentos_restantes: 2 } },
  });
  const page = await openPage();

  const login = await act(() => page.auth.login(ana.email, 'secret', true));
  expect(login).toEqual({ success: false, mfaRequired: true, ticket: 't1' });
  expect(page.auth).toMatchObject({ error: null, isAuthenticated: false, loading: false });

  const wrong = await act(() => page.auth.verifyMfa('t1', '000000', true));
  expect(wrong).toEqual({ success: false, error: 'No es ese', intentosRestantes: 2 });
  expect(page.auth.error).toBe('No es ese');

  expect(await act(() => page.auth.verifyMfa('t1', '123456', true))).toEqual({ success: true });
  expect(page.auth).toMatchObject({ token: session.jwt, user: ana, error: null });
  expect(localStorage.getItem('authRefreshToken')).toBe('r9');
});

test('the desktop app signs in with a provider through the system’s browser', async () => {
  const opened: string[] = [];
  window.quorvanelleDesktop = { isDesktop: true, openOAuth: (url) => void opened.push(url) };
  fakeBackend({});
  const page = await openPage();
  vi.useRealTimers();
  const result = await act(() => page.auth.loginWithOAuth('google'));
  expect(result).toEqual({ success: false, enElNavegador: true });
  const address = new URL(opened[0] ?? '');
  expect(address.pathname).toBe('/auth/v1/authorize');
  expect(address.searchParams.get('redirect_to')).toMatch(/\/auth\/callback\?app=escritorio$/);
  delete window.quorvanelleDesktop;
});
