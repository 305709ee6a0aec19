import { AuthClient } from '@supabase/supabase-js';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startTestServer, type TestPerson, type TestServer } from '../testing/server';
import { identify } from './identify';
import { newToken } from './oneTime';
import { challengeOf } from './pkce';

const REDIRECT = 'https://chat.example/callback?tool=1';

let server: TestServer;
let metadata: Record<string, string>;
beforeAll(async () => {
  server = await startTestServer({ publicUrl: 'https://app.example.com' });
  metadata = await (await call('/.well-known/oauth-authorization-server')).json();
});
afterAll(() => server.stop());

/** Asks the server under the address that it calls itself by. */
function call(address: string, init: RequestInit = {}) {
  const path = address.replace(server.services.settings.publicUrl, '');
  return fetch(server.url + path, { redirect: 'manual', ...init });
}

const register = (redirect_uris: string[]) =>
  call(metadata.registration_endpoint ?? '', {
    method: 'POST',
    body: JSON.stringify({ client_name: 'Asistente', redirect_uris }),
  });

/** A program that sends somebody's browser to ask for access. */
async function program() {
  const { client_id } = await (await register([REDIRECT])).json();
  const code_verifier = newToken();
  const ask = async (changed: Record<string, string> = {}) => {
    const query = new URLSearchParams({
      response_type: 'code',
      client_id,
      redirect_uri: REDIRECT,
      code_challenge: challengeOf(code_verifier),
      code_challenge_method: 'S256',
      scope: 'notas tareas',
      state: 'a b',
      ...changed,
    });
    const reply = await call(`${metadata.authorization_endpoint}?${query}`);
    return { status: reply.status, location: new URL(reply.headers.get('location') ?? 'none:') };
  };
  const token = (fields: Record<string, string>) =>
    call(metadata.token_endpoint ?? '', {
      method: 'POST',
      body: new URLSearchParams({ client_id, redirect_uri: REDIRECT, code_verifier, ...fields }),
    });
  const askId = async () => (await ask()).location.searchParams.get('authorization_id') ?? '';
  return { client_id, ask, askId, token };
}

async function browserOf(person: TestPerson) {
  const auth = new AuthClient({
    url: `${server.url}/auth/v1`,
    headers: {},
    persistSession: false,
    autoRefreshToken: false,
  });
  await auth.setSession({ access_token: person.token, refresh_token: 'placeholder' });
  return auth.oauth;
}

test('a program is let in by a person, works for it, and is shown out again', async () => {
  const ana = await server.person();
  const bruno = await server.person('bruno');
  const { client_id, ask, askId, token } = await program();
  const { location } = await ask();
  expect(location.pathname).toBe('/oauth/consent');
  const id = location.searchParams.get('authorization_id') ?? '';

  const oauth = await browserOf(ana);
  expect((await oauth.getAuthorizationDetails(id)).data).toMatchObject({
    authorization_id: id,
    client: { name: 'Asistente' },
    scope: 'notas tareas',
  });
  const { data } = await oauth.approveAuthorization(id);
  const back = new URL(data?.redirect_url ?? '');
  expect(back.href.startsWith(`${REDIRECT}&code=`)).toBe(true);
  expect(back.searchParams.get('state')).toBe('a b');
  expect((await oauth.denyAuthorization(id)).error?.status).toBe(409);
  expect((await oauth.getAuthorizationDetails(id)).data).toEqual({
    redirect_url: expect.stringContaining(REDIRECT),
  });
  const theirs = await browserOf(bruno);
  expect((await theirs.getAuthorizationDetails(id)).error?.status).toBe(404);

  const grant = {
    grant_type: 'authorization_code',
    code: back.searchParams.get('code') ?? '',
  };
  expect((await token({ ...grant, code_verifier: newToken() })).status).toBe(400);
  expect((await token({ ...grant, redirect_uri: 'https://chat.example/' })).status).toBe(400);
  const tokens = await (await token(grant)).json();
  expect(tokens).toMatchObject({ token_type: 'bearer', scope: 'notas tareas' });
  expect(await (await token(grant)).json()).toMatchObject({ error: 'invalid_grant' });

  // Its token stands for the person where programs are expected, and nowhere else.
  const { services } = server;
  expect(await identify(services, tokens.access_token, ['client'])).toMatchObject({ id: ana.id });
  expect((await server.call('get-user-workspaces', {}, 'GET', tokens.access_token)).status).toBe(
    401,
  );
  const { refresh_token } = tokens;
  expect((await server.call('auth-refresh', { refresh_token })).status).toBe(401);
  const renewed = await (await token({ grant_type: 'refresh_token', refresh_token })).json();
  // Somebody who came here straight from a chat has a workspace to work in.
  expect((await ana.call('get-user-workspaces', {}, 'GET')).body.data).toHaveLength(1);

  // Let in once more, from another device for instance, it is still one program.
  await oauth.approveAuthorization(await askId());
  expect((await oauth.listGrants()).data).toMatchObject([
    { client: { id: client_id, name: 'Asistente' }, scopes: ['notas', 'tareas'] },
  ]);
  expect((await theirs.revokeGrant({ clientId: client_id })).error?.status).toBe(404);
  expect((await oauth.revokeGrant({ clientId: client_id })).error).toBeNull();
  expect((await oauth.listGrants()).data).toEqual([]);
  await expect(identify(services, renewed.access_token, ['client'])).rejects.toThrow('Invalid JWT');
});

test('a refusal goes back to the program without a code', async () => {
  const oauth = await browserOf(await server.person());
  const { askId } = await program();
  const { data } = await oauth.denyAuthorization(await askId());
  expect(data?.redirect_url).toBe(`${REDIRECT}&error=access_denied&state=a+b`);
});

test('nothing is sent to an address that was not registered letter by letter, nor without proof', async () => {
  const { ask } = await program();
  for (const redirect_uri of [
    'https://chat.example/callback',
    `${REDIRECT}&more=1`,
    'https://other.example/',
  ]) {
    expect((await ask({ redirect_uri })).status).toBe(400);
  }
  expect((await ask({ code_challenge_method: 'plain' })).status).toBe(400);
});

test('a program on the own machine may listen at another port than the one that it registered', async () => {
  const { client_id } = await (await register(['http://127.0.0.1:4000/cb'])).json();
  const { ask } = await program();
  const asked = { client_id, redirect_uri: 'http://127.0.0.1:5000/cb' };
  expect((await ask(asked)).status).toBe(302);
  expect((await ask({ ...asked, redirect_uri: 'http://127.0.0.1:5000/other' })).status).toBe(400);
});

test('a program that was forgotten hears so, and its person reads what to do', async () => {
  const { ask, token } = await program();
  const client_id = '00000000-0000-4000-8000-000000000000';
  expect((await ask({ client_id })).location.href).toContain('/oauth/consent?olvidada=1');
  const reply = await token({ client_id, grant_type: 'refresh_token', refresh_token: 'x' });
  expect([reply.status, (await reply.json()).error]).toEqual([401, 'invalid_client']);
});

test.each([
  ['https://chat.example/cb', 201],
  ['http://localhost:3000/cb', 201],
  ['an.app://auth/cb', 201],
  ['http://chat.example/cb', 400],
  ['javascript:alert(1)//', 400],
  ['java\tscript:alert(1)//', 400],
  ['data:text/html,x', 400],
  ['/callback', 400],
])('registering %j answers %i', async (address, status) => {
  expect((await register([address])).status).toBe(status);
});
