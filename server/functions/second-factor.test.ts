import { TOTP } from 'otpauth';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { hashPassword } from '../auth/passwords';
import { enter } from '../auth/secondFactor';
import { sql } from '../database/sql';
import { mailedLink } from '../testing/outbox';
import { startTestServer, type TestPerson, type TestServer } from '../testing/server';

const PASSWORD = 'Correcta-1';

let server: TestServer;
let passwordHash: string;
beforeAll(async () => {
  server = await startTestServer();
  passwordHash = await hashPassword(PASSWORD);
});
afterAll(() => server.stop());

const mfa = (person: TestPerson, accion: string, fields = {}) =>
  person.call('auth-mfa', { accion, ...fields });

/** Somebody with a password and a second factor, and their authenticator. */
async function guarded({ password = true } = {}) {
  const person = await server.person();
  if (password) {
    await server.services.db.run(
      sql`update users set password_hash = ${passwordHash} where id = ${person.id}`,
    );
  }
  const enrolled = (await mfa(person, 'alta')).body.data;
  const totp = new TOTP({ secret: enrolled.secreto });
  /** The code of this moment, even where a test has spent it already. */
  const nextCode = async () => {
    await server.services.db.run(
      sql`update factors set last_step = 0 where user_id = ${person.id}`,
    );
    return totp.generate();
  };
  const { factor_id } = enrolled;
  const confirmed = await mfa(person, 'confirmar', { factor_id, codigo: await nextCode() });
  return {
    ...person,
    enrolled,
    nextCode,
    recovery: confirmed.body.data.codigos_recuperacion as string[],
    login: async () =>
      (await server.call('auth-login', { email: person.email, password: PASSWORD })).body,
  };
}

const verify = (ticket: string, codigo: string) =>
  server.call('auth-mfa-verify', { ticket, codigo });

test('setting it up asks for a code first, and shows the recovery codes once', async () => {
  const ana = await server.person();
  const { factor_id, qr, secreto } = (await mfa(ana, 'alta')).body.data;
  expect(qr).toMatch(/^data:image\/png;base64,/);
  expect((await mfa(ana, 'listar')).body.data).toMatchObject({
    activo: false,
    factores: [{ id: factor_id, estado: 'unverified' }],
    codigos_restantes: 0,
  });
  expect(await mfa(ana, 'confirmar', { factor_id, codigo: '000000' })).toMatchObject({
    status: 403,
    body: { success: false, error: 'Código incorrecto' },
  });

  const codigo = new TOTP({ secret: secreto }).generate();
  const bruno = await server.person('bruno');
  expect((await mfa(bruno, 'confirmar', { factor_id, codigo })).status).toBe(403);
  const confirmed = await mfa(ana, 'confirmar', { factor_id, codigo });
  expect(new Set(confirmed.body.data.codigos_recuperacion).size).toBe(10);
  expect((await mfa(ana, 'listar')).body.data).toMatchObject({
    activo: true,
    factores: [{ id: factor_id, estado: 'verified' }],
    codigos_restantes: 10,
  });
  expect((await mfa(ana, 'alta')).status).toBe(409);

  const stored = await server.services.db.one<{ sealed_secret: string }>(
    sql`select sealed_secret from factors where id = ${factor_id}`,
  );
  expect(stored.sealed_secret).not.toContain(secreto);
});

test('password and mailed link both end at the code', async () => {
  const ana = await guarded();
  const byPassword = await ana.login();
  expect(byPassword).toEqual({ success: true, mfa_required: true, ticket: expect.any(String) });

  await server.call('send-magic-link', { email: ana.email });
  const link = await mailedLink(server, ana.email);
  const session = await fetch(`${server.url}/auth/v1/verify`, {
    method: 'POST',
    body: JSON.stringify({ token_hash: link.searchParams.get('token_hash'), type: 'magiclink' }),
  }).then((reply) => reply.json());
  const exchange = { access_token: session.access_token };
  const byLink = (await server.call('auth-oauth-callback', exchange)).body;
  expect(byLink).toEqual({ success: true, mfa_required: true, ticket: expect.any(String) });
  expect((await server.call('get-user-workspaces', {}, 'GET', session.access_token)).status).toBe(
    401,
  );

  for (const { ticket } of [byPassword, byLink]) {
    const entered = await verify(ticket, await ana.nextCode());
    expect(entered.body).toMatchObject({ success: true, user_id: ana.id, email: ana.email });
    expect((await server.call('get-user-workspaces', {}, 'GET', entered.body.jwt)).status).toBe(
      200,
    );
    expect((await verify(ticket, await ana.nextCode())).status).toBe(403);
  }
});

test('a code works once, a recovery code too, however it is typed', async () => {
  const ana = await guarded();
  const [first = '', second = ''] = ana.recovery;
  const code = await ana.nextCode();
  const attempts: [string, number][] = [
    [code, 200],
    [code, 403],
    [first.toLowerCase().replaceAll('-', ' '), 200],
    [first, 403],
    [second, 200],
  ];
  for (const [codigo, status] of attempts) {
    const { ticket } = await ana.login();
    expect([codigo, (await verify(ticket, codigo)).status]).toEqual([codigo, status]);
  }
  expect((await mfa(ana, 'listar')).body.data.codigos_restantes).toBe(8);
});

test('a ticket bears five wrong codes, and new tickets give no endless guesses', async () => {
  const ana = await guarded();
  const { ticket } = await ana.login();
  const left = [];
  for (let turn = 0; turn < 6; turn++) {
    left.push((await verify(ticket, '000000')).body.intentos_restantes);
  }
  expect(left).toEqual([4, 3, 2, 1, 0, 0]);
  expect((await verify(ticket, await ana.nextCode())).status).toBe(403);

  const statuses = [];
  for (let turn = 0; turn < 11; turn++) {
    const entered = await enter(server.services, server.services.db, ana);
    const next = 'ticket' in entered ? entered.ticket : '';
    statuses.push((await verify(next, '000000')).status);
  }
  expect(statuses).toEqual([...Array(10).fill(403), 429]);
});

test('new recovery codes and turning it off need the password', async () => {
  const ana = await guarded();
  const { factor_id } = ana.enrolled;
  for (const accion of ['regenerar_codigos', 'baja']) {
    const refused = await mfa(ana, accion, { factor_id, password: 'Equivocada-1' });
    expect(refused).toMatchObject({ status: 403, body: { error: 'Contraseña incorrecta.' } });
  }
  const renewed = await mfa(ana, 'regenerar_codigos', { password: PASSWORD });
  expect(renewed.body.data.codigos_recuperacion).toHaveLength(10);
  expect((await verify((await ana.login()).ticket, ana.recovery[0] ?? '')).status).toBe(403);

  expect((await mfa(ana, 'baja', { factor_id, password: PASSWORD })).status).toBe(200);
  expect((await mfa(ana, 'listar')).body.data).toMatchObject({ activo: false, factores: [] });
  expect((await ana.login()).jwt).toBeTruthy();
});

test('an account without a password turns it off with a code', async () => {
  const ana = await guarded({ password: false });
  const { factor_id } = ana.enrolled;
  expect((await mfa(ana, 'baja', { factor_id, password: 'lo que sea' })).status).toBe(403);
  expect((await mfa(ana, 'baja', { factor_id, password: await ana.nextCode() })).status).toBe(200);
});
