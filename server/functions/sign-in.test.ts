import { afterAll, beforeAll, expect, test } from 'vitest';
import { sql } from '../database/sql';
import { lettersTo, mailedLink } from '../testing/outbox';
import { startTestServer, type TestServer } from '../testing/server';

const PASSWORD = 'Correcta-1';

let server: TestServer;
beforeAll(async () => {
  server = await startTestServer();
});
afterAll(() => server.stop());

const signUp = (email: string, more = {}) =>
  server.call('auth-signup', { email, password: PASSWORD, name: 'Ana Paz', ...more });

async function confirm(email: string) {
  const { searchParams } = await mailedLink(server, email);
  return server.call('auth-signup-callback', {
    email: searchParams.get('email'),
    confirmation_token: searchParams.get('token'),
  });
}

async function signedUp(email: string) {
  const { body } = await signUp(email);
  await confirm(email);
  const login = await server.call('auth-login', { email, password: PASSWORD });
  return { ...login.body, userId: body.user_id };
}

test('from sign-up by the mailed link into the application', async () => {
  const created = await signUp(' Ana@Example.com ', {
    terminos_version: '2026-08-28',
    app: 'escritorio',
  });
  expect(created).toMatchObject({ status: 200, body: { success: true } });
  const { user_id } = created.body;
  const state = async () => (await server.call('estado-del-alta', { user_id })).body.confirmado;
  const login = () => server.call('auth-login', { email: 'ana@example.com', password: PASSWORD });

  expect(await state()).toBe(false);
  expect((await login()).status).toBe(403);

  const link = await mailedLink(server, 'ana@example.com');
  expect(link.origin).toBe(new URL(server.services.settings.publicUrl).origin);
  expect(link.pathname).toBe('/confirm-email');
  expect(link.searchParams.get('app')).toBe('escritorio');

  const confirmed = await confirm('ana@example.com');
  expect(await state()).toBe(true);
  expect((await confirm('ana@example.com')).status).toBe(403);

  // The session of the link opens nothing but the application's own.
  const { jwt } = confirmed.body;
  expect((await server.call('get-user-workspaces', {}, 'GET', jwt)).status).toBe(401);
  const entered = await server.call('auth-oauth-callback', { access_token: jwt });
  expect(entered.body).toMatchObject({ user_id, email: 'ana@example.com', workspaces: [] });
  expect(entered.body.refresh_token).toBeTruthy();
  expect((await server.call('get-user-workspaces', {}, 'GET', entered.body.jwt)).status).toBe(200);
  expect((await server.call('auth-oauth-callback', { access_token: jwt })).status).toBe(403);

  expect((await login()).body).toMatchObject({ user_id, email: 'ana@example.com' });
});

test('of several sign-ups with one address, the one whose letter is answered counts', async () => {
  const email = 'doble@example.com';
  const login = async (password: string) =>
    (await server.call('auth-login', { email, password })).status;
  await signUp(email);
  const own = await mailedLink(server, email);
  await signUp(email, { password: 'Ajena-123' });
  const answer = { email, confirmation_token: own.searchParams.get('token') };
  expect((await server.call('auth-signup-callback', answer)).status).toBe(200);
  expect(await login(PASSWORD)).toBe(200);
  expect(await login('Ajena-123')).toBe(403);

  // Neither the other letter nor another sign-up changes anything after that.
  expect((await confirm(email)).status).toBe(403);
  expect(await signUp(email)).toMatchObject({
    status: 409,
    body: { success: false, code: 'already_registered' },
  });
});

test.each([
  [{ password: PASSWORD }, 200],
  [{ password: 'Ajena-123' }, 403],
])('a letter sent again after a second sign-up with %o', async (second, status) => {
  const email = `otra-${status}@example.com`;
  await signUp(email);
  await signUp(email, second);
  await server.call('resend-confirmation-email', { email });
  expect((await confirm(email)).status).toBe(200);
  for (const password of [PASSWORD, second.password]) {
    expect((await server.call('auth-login', { email, password })).status).toBe(status);
  }
});

test("a sign-in link to an address that was never confirmed forgets a stranger's password", async () => {
  const email = 'vicky@example.com';
  await signUp(email);
  const letter = await mailedLink(server, email);
  await server.call('send-magic-link', { email });
  const token_hash = (await mailedLink(server, email)).searchParams.get('token_hash');
  const entered = await fetch(`${server.url}/auth/v1/verify`, {
    method: 'POST',
    body: JSON.stringify({ token_hash, type: 'magiclink' }),
  });
  expect(entered.status).toBe(200);
  expect((await server.call('auth-login', { email, password: PASSWORD })).status).toBe(403);
  const late = { email, confirmation_token: letter.searchParams.get('token') };
  expect((await server.call('auth-signup-callback', late)).status).toBe(403);
});

test.each([
  [{ email: 'josé@example.com' }, 'Ese email no parece válido', 'email: invalid_format'],
  [{ email: 'a@b.com,c@d.com' }, 'Ese email no parece válido', 'email: invalid_format'],
  [
    { password: 'Corta-1' },
    'La contraseña tiene que tener al menos 8 caracteres',
    'password: too_small',
  ],
  [
    { password: 'sin-mayusculas-1' },
    'La contraseña tiene que tener mayúsculas',
    'password: invalid_format',
  ],
  [{ name: 7 }, 'Alguno de los datos no vale. Revisalos y probá de nuevo.', 'name: invalid_type'],
])('sign-up with %o is refused in words for people', async (fields, error, detail) => {
  const reply = await signUp('nadie@example.com', fields);
  expect(reply).toMatchObject({ status: 400, body: { error, detail } });
});

test('a confirmation can be sent again, and strangers learn nothing by asking', async () => {
  await signUp('lento@example.com');
  const resend = (email: string) => server.call('resend-confirmation-email', { email });
  const known = await resend('lento@example.com');
  expect(await resend('desconocido@example.com')).toEqual(known);
  expect(await lettersTo(server, 'lento@example.com')).toHaveLength(2);
  expect(await lettersTo(server, 'desconocido@example.com')).toHaveLength(0);
  expect((await confirm('lento@example.com')).status).toBe(200);
});

test('a wrong password and an unknown address look alike, and both run out of attempts', async () => {
  await signedUp('terca@example.com');
  for (const email of ['terca@example.com', 'fantasma@example.com']) {
    // All at once: none of them may slip through.
    const tries = await Promise.all(
      Array.from({ length: 12 }, () =>
        server.call('auth-login', { email, password: 'Equivocada-1' }),
      ),
    );
    const refused = tries.filter(({ status }) => status === 403);
    expect(refused).toHaveLength(10);
    expect(tries.filter(({ status }) => status === 429)).toHaveLength(2);
    expect(refused[0]?.body.error).toBe('El email o la contraseña no coinciden.');
  }
  const right = await server.call('auth-login', { email: 'terca@example.com', password: PASSWORD });
  expect(right.status).toBe(429);
});

test('nobody who fails on purpose keeps somebody else out', async () => {
  const email = 'tranquila@example.com';
  await signedUp(email);
  const from = async (address: string, name: string, fields = {}) => {
    const response = await fetch(`${server.url}/functions/v1/${name}`, {
      method: 'POST',
      headers: { 'x-forwarded-for': address },
      body: JSON.stringify({ email, ...fields }),
    });
    return response.status;
  };
  const tries = Array.from({ length: 11 }, (_, host) => `2001:db8:0:1::${host + 1}`);
  const wrong = tries.map((ip) => from(ip, 'auth-login', { password: 'Equivocada-1' }));
  expect((await Promise.all(wrong)).sort().at(-1)).toBe(429);
  const links = tries.map((ip) => from(ip, 'send-magic-link'));
  expect((await Promise.all(links)).sort().at(-1)).toBe(429);
  expect(await from('203.0.113.7', 'auth-login', { password: PASSWORD })).toBe(200);
  expect(await from('203.0.113.7', 'send-magic-link')).toBe(200);
});

/** An expired bearer comes along with every refresh and must not matter. */
const refresh = (token: string) =>
  server.call('auth-refresh', { refresh_token: token }, 'POST', 'expired.or.wrong');

const aMinutePasses = () =>
  server.services.db.run(
    sql`update refresh_tokens set replaced_at = replaced_at - interval '1 minute'`,
  );

test('refresh tokens rotate, and an old one is good until its successor has been spent', async () => {
  const { jwt, refresh_token: first } = await signedUp('vueltas@example.com');
  const second = await refresh(first);
  expect(second.body).toMatchObject({ success: true, jwt: expect.any(String) });
  expect(second.body.refresh_token).not.toBe(first);
  expect((await refresh(jwt)).status).toBe(401);

  // The page was closed before it had the answer: its next start brings the old one again.
  await aMinutePasses();
  const again = await refresh(first);
  expect(again.status).toBe(200);
  const third = await refresh(again.body.refresh_token);
  // Another tab that spent the same token a moment later stays signed in, too.
  expect((await refresh(again.body.refresh_token)).status).toBe(200);
  await aMinutePasses();
  expect((await refresh(third.body.refresh_token)).status).toBe(200);
});

test.each(['the old token', 'its other successor'])(
  'once a successor has been spent, %s was stolen: the session ends for everybody',
  async (copy) => {
    const { refresh_token: first } = await signedUp(`${copy.length}@example.com`);
    const [one, other] = [(await refresh(first)).body, (await refresh(first)).body];
    const next = (await refresh(one.refresh_token)).body;
    await aMinutePasses();
    expect((await refresh(copy === 'the old token' ? first : other.refresh_token)).status).toBe(
      401,
    );
    expect((await refresh(next.refresh_token)).status).toBe(401);
    expect((await server.call('get-user-workspaces', {}, 'GET', next.jwt)).status).toBe(401);
  },
);

test('signing out ends the session with its rotated tokens, and no other', async () => {
  const email = 'adios@example.com';
  const phone = await signedUp(email);
  const laptop = (await server.call('auth-login', { email, password: PASSWORD })).body;
  const rotated = (await server.call('auth-refresh', { refresh_token: phone.refresh_token })).body;

  expect((await server.call('auth-logout', { token: phone.jwt })).status).toBe(200);
  for (const token of [phone.refresh_token, rotated.refresh_token]) {
    expect((await server.call('auth-refresh', { refresh_token: token })).status).toBe(401);
  }
  expect((await server.call('get-user-workspaces', {}, 'GET', rotated.jwt)).status).toBe(401);
  expect((await server.call('get-user-workspaces', {}, 'GET', laptop.jwt)).status).toBe(200);
});

test('an expired token still signs out', async () => {
  const brief = await startTestServer({ accessTokenSeconds: 0 });
  try {
    const { token, call } = await brief.person();
    expect((await call('get-user-workspaces', {}, 'GET')).body.error).toBe('JWT expired');
    expect((await brief.call('auth-logout', { token })).status).toBe(200);
    const open = await brief.services.db.many(sql`select 1 from sessions where revoked_at is null`);
    expect(open).toHaveLength(0);
  } finally {
    await brief.stop();
  }
});
