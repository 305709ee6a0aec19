/*
 * Covers consent, account flags and above all what deleting an account does to workspaces, shares
 * and other people. The server and its settings are shared by all tests, while each test makes its
 * own people. Situations that need a chosen password, address or join date are written straight
 * into the database, and the result is then read through the same calls a client would make.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { hashPassword } from '../auth/passwords';
import { sql } from '../database/sql';
import { newsOf } from '../testing/news';
import { startTestServer, type TestPerson, type TestServer } from '../testing/server';
import { makeTeam } from '../testing/team';

let server: TestServer;
beforeAll(async () => {
  server = await startTestServer({ adminEmails: ['jefa@example.com'] });
});
afterAll(() => server.stop());

test('the terms are asked for until they have been accepted', async () => {
  const ana = await server.person();
  const asked = async () =>
    (await ana.call('registrar-consentimiento', {}, 'GET')).body.data.terminos.requeridos;
  const accept = (documento: string) =>
    ana.call('registrar-consentimiento', { documento, version: '2026-08-28', origen: 'app' });
  expect(await asked()).toBe(true);
  // Accepting another document must not count as accepting the terms.
  await accept('boletin');
  expect(await asked()).toBe(true);
  expect((await accept('terminos')).status).toBe(200);
  expect(await asked()).toBe(false);
});

test('administrators are those the settings name', async () => {
  const ana = await server.person();
  const flags = async () => (await ana.call('account-flags', {}, 'GET')).body.data;
  // No early users are named at this point, so ve_inicio is true even for somebody who is not a
  // beta tester.
  expect(await flags()).toEqual({ is_admin: false, beta_tester: false, ve_inicio: true });
  // Gives ana the address that the server was started with as its administrator's. Her existing
  // session has to show the new flags on the next call.
  await server.services.db.run(
    sql`update users set email = 'jefa@example.com', beta_tester = true where id = ${ana.id}`,
  );
  expect(await flags()).toEqual({ is_admin: true, beta_tester: true, ve_inicio: true });
});

test('where the settings name early users, they alone see what is new', async () => {
  const [ana, eva] = [await server.person('ana'), await server.person('eva')];
  const flags = async (person: TestPerson) =>
    (await person.call('account-flags', {}, 'GET')).body.data;
  server.services.settings.earlyUsers = [ana.email];
  expect(await flags(ana)).toMatchObject({ beta_tester: true, ve_inicio: true });
  expect(await flags(eva)).toMatchObject({ beta_tester: false, ve_inicio: false });
  // The settings object belongs to the shared server, so the list is emptied again for the tests
  // that follow.
  server.services.settings.earlyUsers = [];
});

test('deleting an account takes what is its own and hands on what is shared', async () => {
  const { db } = server.services;
  const [ana, bruno, carla] = await Promise.all(['ana', 'bruno', 'carla'].map(server.person));
  // Destructuring a mapped array may yield undefined as far as the types know; this narrows all
  // three.
  if (!ana || !bruno || !carla) throw new Error('No people');
  await db.run(
    sql`update users set password_hash = ${await hashPassword('Correcta-1')} where id = ${ana.id}`,
  );
  const own = (await ana.call('create-workspace', { name: 'Propio' })).body.data.id;
  const shared = (await ana.call('create-workspace', { name: 'Compartido' })).body.data.id;
  // Carla has the higher role and is inserted first, but joins a day later than bruno. Only a
  // choice by joined_at makes bruno, a mere viewer, the next owner.
  await db.run(sql`
    insert into workspace_members (workspace_id, user_id, role, joined_at) values
      (${shared}, ${carla.id}, 'editor', now() + interval '2 days'),
      (${shared}, ${bruno.id}, 'viewer', now() + interval '1 day')`);

  const leave = (fields: object) =>
    ana.call('delete-account', {
      confirmation: 'ELIMINAR',
      reason: 'otro',
      platform: 'web',
      ...fields,
    });
  // The confirmation word is compared exactly, so lower case already fails as input with 400,
  // before any password is looked at.
  expect((await leave({ confirmation: 'eliminar' })).status).toBe(400);
  // A missing password and a wrong one both give 403; the error text is what lets a client tell
  // asking for the first time from asking again.
  expect(await leave({ password: null })).toMatchObject({
    status: 403,
    body: { success: false, error: 'PASSWORD_REQUIRED' },
  });
  expect(await leave({ password: 'Equivocada-1' })).toMatchObject({
    status: 403,
    body: { success: false, error: 'Contraseña incorrecta.' },
  });
  // The three refused attempts must have left both workspaces in place.
  expect((await ana.call('get-user-workspaces', {}, 'GET')).body.data).toHaveLength(2);

  expect((await leave({ password: 'Correcta-1' })).status).toBe(200);
  expect((await ana.call('get-user-workspaces', {}, 'GET')).status).toBe(401);
  // Logging out with a token whose account is gone still succeeds, while using it for anything
  // else gives 401.
  expect((await server.call('auth-logout', { token: ana.token })).status).toBe(200);
  expect(await db.many(sql`select id from workspaces where id = ${own}`)).toEqual([]);
  const seenBy = async (person: typeof bruno) =>
    (await person.call('get-user-workspaces', {}, 'GET')).body.data;
  // Three members become two. Bruno rises from viewer to owner and carla keeps her role.
  expect(await seenBy(bruno)).toMatchObject([{ id: shared, role: 'owner', member_count: 2 }]);
  expect(await seenBy(carla)).toMatchObject([{ id: shared, role: 'editor' }]);
});

test('the last two of a workspace leave nothing behind, also when they go at once', async () => {
  const { db } = server.services;
  // Which of the two deletions gets ahead is up to chance, so the race is run several times with
  // fresh people.
  for (let round = 0; round < 4; round += 1) {
    const people = [await server.person(), await server.person()] as const;
    const { id } = (await people[0].call('create-workspace', { name: 'De dos' })).body.data;
    await db.run(sql`
      insert into workspace_members (workspace_id, user_id, role)
      values (${id}, ${people[1].id}, 'editor')`);
    const leave = ({ call }: TestPerson) => call('delete-account', { confirmation: 'ELIMINAR' });
    // Both requests are under way together. If each still saw the other as a member, neither would
    // delete the workspace and it would remain with nobody in it.
    const replies = await Promise.all(people.map(leave));
    expect(replies.map(({ status }) => status)).toEqual([200, 200]);
    // PostgreSQL returns a row without columns for a match of an empty select list, so null means
    // that the workspace itself is gone.
    expect(await db.maybe(sql`select from workspaces where id = ${id}`)).toBeNull();
  }
});

test('whoever loses something with a workspace or an account hears of it', async () => {
  const { ana, bruno, zoe, workspaceId } = await makeTeam(server);
  const other = (await ana.call('create-workspace', { name: 'Otro' })).body.data.id;
  // Zoe is let in to one document in each workspace, so she has something to lose twice; bruno is
  // only affected by the team's workspace.
  for (const workspace_id of [workspaceId, other]) {
    const { id } = (await ana.call('create-document', { workspace_id, name: 'Plan' })).body.data;
    const plan = { recurso: 'document', recurso_id: id };
    await ana.call('manage-shares', { action: 'share', ...plan, email: zoe.email });
  }
  const events = [zoe, bruno].map((person) => newsOf(server, person));
  // Counts everything heard so far, not just since the last check. Zoe goes from 1 to 2 and bruno
  // from 0 to 1 when the account is deleted.
  const told = () =>
    events.map((news) => news.filter(({ event }) => event === 'shares-changed').length);
  await ana.call('delete-workspace', { workspace_id: other }, 'DELETE');
  expect(told()).toEqual([1, 0]);
  await ana.call('delete-account', { confirmation: 'ELIMINAR', password: null });
  expect(told()).toEqual([2, 1]);
});

test('an account that came by a provider has no password to ask for', async () => {
  const ana = await server.person();
  // No password hash was set for this person, so null passes here, where the account with a
  // password above got PASSWORD_REQUIRED.
  const reply = await ana.call('delete-account', { confirmation: 'ELIMINAR', password: null });
  expect(reply.status).toBe(200);
});
