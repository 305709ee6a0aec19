import { afterAll, beforeAll, expect, test } from 'vitest';
import { sql } from '../database/sql';
import { OWN_WORKSPACES } from '../limits';
import { startTestServer, type TestPerson, type TestServer } from '../testing/server';

let server: TestServer;
beforeAll(async () => {
  server = await startTestServer();
});
afterAll(() => server.stop());

test('a workspace is seen by its members alone, and only its owner deletes it', async () => {
  const ana = await server.person('ana');
  const bruno = await server.person('bruno');
  const created = await ana.call('create-workspace', { name: ' Estudio ', workspace_type: 'team' });
  expect(created.body.data).toMatchObject({
    name: 'Estudio',
    role: 'owner',
    member_count: 1,
    settings: {},
  });
  const { id } = created.body.data;

  expect((await ana.call('get-user-workspaces', {}, 'GET')).body.data).toHaveLength(1);
  expect((await bruno.call('get-user-workspaces', {}, 'GET')).body.data).toEqual([]);
  expect((await bruno.call('get-workspace', { workspace_id: id }, 'GET')).status).toBe(403);
  expect((await bruno.call('delete-workspace', { workspace_id: id }, 'DELETE')).status).toBe(403);
  expect((await ana.call('delete-workspace', { workspace_id: id }, 'DELETE')).status).toBe(200);
  expect((await ana.call('get-user-workspaces', {}, 'GET')).body.data).toEqual([]);
});

test('one person owns so many workspaces at most, whatever others share with them', async () => {
  const [ana, bruno] = [await server.person(), await server.person()];
  const others = OWN_WORKSPACES - 1;
  await server.services.db.run(sql`
    with made as (
      insert into workspaces (name) select 'Otro' from generate_series(1, ${others}::int) returning id)
    insert into workspace_members (workspace_id, user_id, role)
    select made.id, person.id, person.role from made,
      (values (${ana.id}::uuid, 'owner'), (${bruno.id}::uuid, 'editor')) as person (id, role)`);
  const make = async (person: TestPerson) =>
    (await person.call('create-workspace', { name: 'Nuevo' })).status;
  expect([await make(ana), await make(ana)]).toEqual([200, 409]);
  expect([await make(bruno), await make(bruno)]).toEqual([200, 200]);
});

test('a name may come with signs that the database doesn’t take', async () => {
  const ana = await server.person();
  const { body } = await ana.call('create-workspace', { name: 'Es\0tudio' });
  expect(body.data.name).toBe('Estudio');
  const about = { workspace_id: body.data.id, name: '\0' };
  expect((await ana.call('update-workspace', about, 'PUT')).status).toBe(400);
});

test('settings that were not sent stay', async () => {
  const ana = await server.person();
  const { id } = (await ana.call('create-workspace', { name: 'Uno' })).body.data;
  await ana.call(
    'update-workspace',
    { workspace_id: id, settings: { ws_type: 'work', hide_weekends: true } },
    'PUT',
  );
  const { body } = await ana.call(
    'update-workspace',
    { workspace_id: id, settings: { hide_weekends: null } },
    'PUT',
  );
  expect(body.data).toMatchObject({
    name: 'Uno',
    settings: { ws_type: 'work', hide_weekends: null },
  });
});

test.each([
  ['no token', undefined, 401, 'Invalid JWT'],
  ['a made-up token', 'a.b.c', 401, 'Invalid JWT'],
])('%s is refused', async (_, token, status, error) => {
  const reply = await server.call('get-user-workspaces', {}, 'GET', token);
  expect(reply).toEqual({ status, body: { success: false, error } });
});

test('a style that somebody writes takes away none that others wrote, changed or deleted meanwhile', async () => {
  const ana = await server.person();
  const { id } = (await ana.call('create-workspace', { name: 'Uno' })).body.data;
  const style = (name: string, structure = name) => ({ id: name, label: name, structure });
  const save = async (list: object[], before?: object[]) => {
    const settings_base = before && { recap_templates: before };
    const change = { workspace_id: id, settings: { recap_templates: list }, settings_base };
    const { body } = await ana.call('update-workspace', change, 'PUT');
    return body.data.settings.recap_templates;
  };
  const seen = [style('Ventas'), style('Legal'), style('Clases')];
  await save(seen);
  // Others have changed the first one, deleted the second one, and written another.
  await save([style('Ventas', '## Precio'), style('Clases'), style('Médica')]);
  const own = [style('Ventas'), style('Legal'), style('Propia')];
  expect(await save(own, seen)).toEqual([
    ...[style('Ventas', '## Precio'), style('Médica'), style('Propia')],
  ]);
});

test('two who write the instructions of a digest both keep their words', async () => {
  const ana = await server.person();
  const { id } = (await ana.call('create-workspace', { name: 'Uno' })).body.data;
  const save = async (report_instructions: string, instructions_base?: string) => {
    const change = { workspace_id: id, report_instructions, instructions_base };
    return (await ana.call('update-workspace', change, 'PUT')).body.data.report_instructions;
  };
  await save('Ventas\nProducto');
  await save('Ventas del mes\nProducto', 'Ventas\nProducto');
  expect(await save('Ventas\nProducto y equipo', 'Ventas\nProducto')).toBe(
    'Ventas del mes\nProducto y equipo',
  );
});

test('what is missing says so, and never as a success', async () => {
  const ana = await server.person();
  expect((await ana.call('read-minds')).status).toBe(501);
  expect((await ana.call('get-workspace', {}, 'GET')).status).toBe(400);
  expect((await ana.call('get-workspace', { workspace_id: 'x' }, 'GET')).status).toBe(403);
});
