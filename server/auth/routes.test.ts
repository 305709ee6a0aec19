import { createHash } from 'node:crypto';
import { AuthClient } from '@supabase/supabase-js';
import { afterAll, beforeAll, describe, expect, test } from 'vitest';
import { sql } from '../database/sql';
import { startTestIssuer, type TestIssuer } from '../testing/issuer';
import { lettersTo, mailedLink } from '../testing/outbox';
import { startTestServer, type TestServer } from '../testing/server';

const PUBLIC_URL = 'https://app.example.com';
const CALLBACK = `${PUBLIC_URL}/auth/callback`;

let issuer: TestIssuer;
let server: TestServer;
beforeAll(async () => {
  issuer = await startTestIssuer();
  server = await startTestServer({
    publicUrl: PUBLIC_URL,
    googleIssuer: issuer.url,
    googleClientId: issuer.clientId,
    googleClientSecret: issuer.clientSecret,
    appleIssuer: issuer.url,
  });
});
afterAll(async () => {
  await server.stop();
  issuer.stop();
});

/** The library that the application uses, as one browser with a memory of its own. */
function browser() {
  const kept = new Map<string, string>();
  return new AuthClient({
    url: `${server.url}/auth/v1`,
    headers: { apikey: server.services.secrets.anonymousKey },
    flowType: 'pkce',
    autoRefreshToken: false,
    detectSessionInUrl: false,
    storage: {
      getItem: (key) => kept.get(key) ?? null,
      setItem: (key, value) => void kept.set(key, value),
      removeItem: (key) => void kept.delete(key),
    },
  });
}

/** Where a GET sends the browser next. */
async function follow(address: string): Promise<string> {
  const inside = address.replace(PUBLIC_URL, server.url);
  const response = await fetch(inside, { redirect: 'manual' });
  return response.headers.get('location') ?? `${response.status}`;
}

const enter = (accessToken = '') =>
  server.call('auth-oauth-callback', { access_token: accessToken });

test('a mailed link opens a session that only becomes one of the application', async () => {
  const { email, id } = await server.person();
  const redirect_to = `${CALLBACK}?app=escritorio`;
  expect((await server.call('send-magic-link', { email, redirect_to })).status).toBe(200);
  const link = await mailedLink(server, email);
  expect(link.href.startsWith(`${redirect_to}&token_hash=`)).toBe(true);

  const auth = browser();
  const token_hash = link.searchParams.get('token_hash') ?? '';
  const entered = await auth.verifyOtp({ token_hash, type: 'magiclink' });
  expect(entered.data.user).toMatchObject({ id, email });
  expect((await auth.getUser()).data.user?.created_at).toBeTruthy();
  const again = await browser().verifyOtp({ token_hash, type: 'magiclink' });
  expect(again.error).toMatchObject({
    message: expect.stringContaining('expired'),
    code: 'otp_expired',
  });

  const handover = entered.data.session?.access_token;
  for (const name of ['get-user-workspaces', 'get-user-profile']) {
    expect((await server.call(name, {}, 'GET', handover)).status).toBe(401);
  }
  const { body } = await enter(handover);
  expect((await server.call('get-user-workspaces', {}, 'GET', body.jwt)).status).toBe(200);
  expect((await enter(handover)).status).toBe(403);
  // An access token of the application can't be turned into a lasting session.
  expect((await enter(body.jwt)).status).toBe(403);
});

test('the library signs out: a handover itself alone, an app session all of them', async () => {
  const ana = await server.person();
  const sessions = async () =>
    (
      await server.services.db.many(
        sql`select 1 from sessions where user_id = ${ana.id} and revoked_at is null`,
      )
    ).length;

  await server.call('send-magic-link', { email: ana.email });
  const token_hash = (await mailedLink(server, ana.email)).searchParams.get('token_hash') ?? '';
  const auth = browser();
  await auth.verifyOtp({ token_hash, type: 'email' });
  expect(await sessions()).toBe(2);
  expect((await auth.signOut()).error).toBeNull();
  expect(await sessions()).toBe(1);

  const own = browser();
  const taken = await own.setSession({ access_token: ana.token, refresh_token: 'placeholder' });
  expect(taken.data.user?.id).toBe(ana.id);
  expect((await own.refreshSession()).error?.status).toBe(400);
  await server.person();
  const other = browser();
  await other.setSession({ access_token: ana.token, refresh_token: 'placeholder' });
  expect((await other.signOut()).error).toBeNull();
  expect(await sessions()).toBe(0);
});

test.each([
  'https://other.example/auth/callback',
  `${PUBLIC_URL}.other.example/auth/callback`,
  `${PUBLIC_URL}@other.example/auth/callback`,
  `${PUBLIC_URL}/auth/callback/../../login`,
  `${CALLBACK}?app=escritorio&next=//other.example`,
  'javascript:alert(1)',
  'other.app://auth/callback',
])('no sign-in comes back to %s', async (redirect_to) => {
  const { email } = await server.person();
  expect((await server.call('send-magic-link', { email, redirect_to })).status).toBe(400);
  expect(await lettersTo(server, email)).toHaveLength(0);
  const { data } = await browser().signInWithOAuth({
    provider: 'google',
    options: { redirectTo: redirect_to },
  });
  expect(await follow(data.url ?? '')).toBe('400');
});

test('the phone app may be returned to, and strangers learn nothing by asking for a link', async () => {
  const { email } = await server.person();
  const redirect_to = 'app.quorvanelle.phone://auth/callback';
  const known = await server.call('send-magic-link', { email, redirect_to });
  const unknown = await server.call('send-magic-link', { email: 'x@example.com', redirect_to });
  expect(unknown).toEqual(known);
  expect((await lettersTo(server, email))[0]).toContain(`${redirect_to}?token_hash=`);
});

describe('sign in with a provider', () => {
  const ana = { sub: 'g-1', email: 'Ana@Gmail.example', email_verified: true, name: 'Ana Paz' };

  /** Through the provider's page and back; `auth` then holds what the browser has to know. */
  async function throughGoogle(claims: Record<string, unknown>) {
    const auth = browser();
    const { data } = await auth.signInWithOAuth({
      provider: 'google',
      options: { redirectTo: CALLBACK },
    });
    const atProvider = await follow(data.url ?? '');
    expect(atProvider.startsWith(`${issuer.url}/authorize?`)).toBe(true);
    return { auth, back: new URL(await follow(issuer.signIn(atProvider, claims))) };
  }

  test('makes the account once, and the code works once, in the browser that began', async () => {
    const { auth, back } = await throughGoogle(ana);
    const code = back.searchParams.get('code') ?? '';
    const elsewhere = browser();
    await elsewhere.signInWithOAuth({ provider: 'google', options: { redirectTo: CALLBACK } });
    expect((await elsewhere.exchangeCodeForSession(code)).error?.status).toBe(403);

    const { data } = await auth.exchangeCodeForSession(code);
    expect(data.user).toMatchObject({ email: 'ana@gmail.example' });
    const entered = await enter(data.session?.access_token);
    expect(entered.body).toMatchObject({ success: true, user_id: data.user?.id });

    const second = await throughGoogle({ ...ana, email: 'renamed@gmail.example' });
    const again = await second.auth.exchangeCodeForSession(
      second.back.searchParams.get('code') ?? '',
    );
    expect(again.data.user?.id).toBe(data.user?.id);
  });

  test('an address the provider has not checked opens nothing', async () => {
    const { email } = await server.person();
    const { back } = await throughGoogle({ sub: 'g-2', email, email_verified: false });
    expect(back.searchParams.get('code')).toBeNull();
    expect(back.searchParams.get('error_description')).toBe('El proveedor no confirmó tu email.');
    expect(new URLSearchParams(back.hash.slice(1)).get('error_code')).toBe('access_denied');
  });

  test('the password of a sign-up that nobody confirmed is forgotten', async () => {
    const stranger = { email: 'bea@gmail.example', password: 'Ajena-123' };
    await server.call('auth-signup', { ...stranger, name: 'Bea' });
    const { back } = await throughGoogle({
      sub: 'g-3',
      email: stranger.email,
      email_verified: true,
    });
    expect(back.searchParams.get('code')).toBeTruthy();
    expect((await server.call('auth-login', stranger)).body.error).toBe(
      'El email o la contraseña no coinciden.',
    );
  });

  test('a state that was not made here leads back with an error', async () => {
    const back = new URL(await follow(`${PUBLIC_URL}/auth/v1/callback?code=x&state=made-up`));
    expect(back.href.startsWith(CALLBACK)).toBe(true);
    expect(back.searchParams.get('error_code')).toBe('bad_oauth_state');
  });

  test('one that is not set up refuses on the page it came from', async () => {
    const { data } = await browser().signInWithOAuth({
      provider: 'github',
      options: { redirectTo: CALLBACK },
    });
    const back = new URL(await follow(data.url ?? ''));
    expect(back.searchParams.get('error_description')).toBeTruthy();
  });

  test("a phone brings Apple's token with the nonce that it kept", async () => {
    const nonce = 'kept-by-the-phone';
    const claims = {
      sub: 'a-1',
      email: 'ana@apple.example',
      email_verified: 'true',
      nonce: createHash('sha256').update(nonce).digest('hex'),
    };
    const audience = server.services.settings.phoneAppId;
    const token = await issuer.identityToken(claims, audience);
    const signIn = (given: { token: string; nonce: string }) =>
      browser().signInWithIdToken({ provider: 'apple', ...given });

    expect((await signIn({ token, nonce })).data.user?.email).toBe('ana@apple.example');
    expect((await signIn({ token, nonce: 'another' })).error?.status).toBe(403);
    const forOthers = await issuer.identityToken(claims, 'another.app');
    expect((await signIn({ token: forOthers, nonce })).error?.status).toBe(403);
  });
});
