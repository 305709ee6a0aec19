// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { fakeBackend, tokenFor } from '../testing/fakeBackend';

const PAIR = { access_token: 'a', refresh_token: 'r' };
const CALLBACK = 'app.quorvanelle.phone://auth/callback';

type Heard = Record<string, (detail: object) => void>;

/** The shell of the phone app, which has to be there before the modules load. */
async function openPhone(plugins: Record<string, object> = {}) {
  const heard: Heard = {};
  const App = {
    addListener(event: string, handler: Heard[string]) {
      heard[event] = handler;
      return { remove: () => delete heard[event] };
    },
  };
  window.quorvanelleShell = { platform: 'ios', plugins: { App, ...plugins } };
  vi.resetModules();
  return {
    heard,
    ...(await import('./phoneApp')),
    ...(await import('../voiceShortcut')),
  };
}

beforeEach(() => {
  localStorage.clear();
  localStorage.setItem('quorvanelle_language', 'es');
});
afterEach(() => {
  vi.useRealTimers();
});

test('only the return of the sign-in ends the wait for it', async () => {
  const { heard, waitForAppCallback } = await openPhone();
  const tokens = waitForAppCallback();
  heard.appUrlOpen?.({ url: 'app.quorvanelle.phone://widget?x=1' });
  heard.appUrlOpen?.({ url: 'quorvanelle://auth/callback#access_token=other&refresh_token=x' });
  heard.appUrlOpen?.({ url: `${CALLBACK}#access_token=a&refresh_token=r` });
  expect(await tokens).toEqual(PAIR);
  await vi.waitFor(() => expect(heard).toEqual({}));
});

test('a sign-in without a return is given up', async () => {
  vi.useFakeTimers();
  const { waitForAppCallback } = await openPhone();
  const tokens = expect(waitForAppCallback()).rejects.toThrow('OAUTH_TIMEOUT');
  await vi.advanceTimersByTimeAsync(300_000);
  await tokens;
});

test.each([
  [`${CALLBACK}?access_token=a&refresh_token=r`, PAIR],
  [`${CALLBACK}?error=access_denied&error_description=No+quiso`, 'No quiso'],
  [`${CALLBACK}#error_description=Venci%C3%B3`, 'Venció'],
  [`${CALLBACK}#access_token=a`, 'El callback no traía tokens ni código'],
])('the return %s is read', async (url, outcome) => {
  const { readAppCallback } = await openPhone();
  const read = await readAppCallback(url).catch((error) => error.message);
  expect(read).toEqual(outcome);
});

test.each([
  ['error 1000.', /iCloud/],
  ['1004', /rechazó/],
  ['code10004', /^code10004$/],
  ['', /No se pudo/],
])('Apple’s "%s" is explained', async (text, explained) => {
  const { appleErrorText } = await openPhone();
  expect(appleErrorText(new Error(text))).toMatch(explained);
});

test('the voice shortcut gets one token, which is revoked at sign-out', async () => {
  let stored = { id: '' };
  const AtajoDeVoz = {
    estado: async () => ({ activo: stored.id !== '', id: stored.id, disponible: true }),
    guardar: async (made: typeof stored) => {
      stored = made;
    },
    borrar: async () => {
      const { id } = stored;
      stored = { id: '' };
      return { id };
    },
    diagnostico: async () => ({ texto: '✓' }),
  };
  const { calls } = fakeBackend({
    'create-api-token': () => ({ body: { success: true, data: { id: 7, token: 'secret' } } }),
    'revoke-api-token': () => ({ body: { success: true } }),
  });
  const { activarAtajoDeVoz, revocarAtajoDeVoz } = await openPhone({ AtajoDeVoz });
  const session = tokenFor(3600);
  await activarAtajoDeVoz(session, 'w');
  await activarAtajoDeVoz(session, 'w');
  expect(stored).toMatchObject({ id: '7', token: 'secret' });
  await revocarAtajoDeVoz(session);
  await revocarAtajoDeVoz(session);
  expect(calls.map(({ name, body }) => [name, body.token_type ?? body.token_id])).toEqual([
    ['create-api-token', 'atajo'],
    ['revoke-api-token', '7'],
  ]);
});
