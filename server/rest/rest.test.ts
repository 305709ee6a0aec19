import { afterAll, beforeAll, expect, test } from 'vitest';
import { openSession } from '../auth/sessions';
import { sql } from '../database/sql';
import { openClient } from '../testing/realtime';
import { startTestServer, type TestPerson, type TestServer } from '../testing/server';

let server: TestServer;
let ana: TestPerson;
let carla: TestPerson;
let workspace: string;
let others: string;

beforeAll(async () => {
  server = await startTestServer();
  [ana, carla] = [await server.person('ana'), await server.person('carla')];
  workspace = (await ana.call('create-workspace', { name: 'Estudio' })).body.data.id;
  others = (await carla.call('create-workspace', { name: 'Otro' })).body.data.id;
  const { db } = server.services;
  await db.run(sql`
    insert into daily_notes
      (workspace_id, date, closed_at, auto_close_attempts, auto_close_attempted_at, intelligence_index)
    values
      (${workspace}, '2027-01-01', '2027-01-01T20:00:00Z', 0, null, null),
      (${workspace}, '2027-01-02', null, 0, null, '{"entities": {"people": ["Eva"]}}'),
      (${workspace}, '2027-01-03', null, 1, '2027-01-04T08:00:00Z', null),
      (${workspace}, '2027-01-04', null, 2, '2027-01-04T11:00:00Z', null),
      (${workspace}, '2027-01-05', null, 3, '2027-01-04T08:00:00Z', null),
      (${others}, '2027-01-02', null, 0, null, null)`);
});
afterAll(() => server.stop());

async function read(address: string, { token } = ana, init: RequestInit = {}) {
  const headers = { authorization: `Bearer ${token}`, ...init.headers };
  const response = await fetch(`${server.url}/rest/v1/${address}`, { ...init, headers });
  const text = await response.text();
  return { status: response.status, body: text && JSON.parse(text), headers: response.headers };
}

const untried =
  'or=(auto_close_attempted_at.is.null,and(auto_close_attempts.lt.3,auto_close_attempted_at.lt.2027-01-04T10:00:00.000Z))';

test.each([
  ['closed_at=not.is.null', [1]],
  ['date=gte.2027-01-02&date=lte.2027-01-03', [2, 3]],
  ['date=lt.2027-01-05&date=gt.2027-01-01&closed_at=is.null&ignored_at=is.null', [2, 3, 4]],
  [`closed_at=is.null&${untried}`, [2, 3]],
  ['and=(date.gte.2027-01-04,auto_close_attempts.neq.3)', [4]],
  ['not.or=(date.eq.2027-01-01,auto_close_attempts.gte.1)', [2]],
  ['date=in.(2027-01-01,"2027-01-05")', [1, 5]],
  ['date=not.in.(2027-01-01,2027-01-05)', [2, 3, 4]],
  ['auto_close_attempted_at=gte.2027-01-04T11:00:00', [4]],
  ['order=date.desc&limit=2', [5, 4]],
  ['order=auto_close_attempted_at.desc.nullslast,date&limit=2&offset=1', [3, 5]],
])('%s finds the days %j', async (query, days) => {
  const order = query.includes('order=') ? '' : '&order=date.asc';
  const { body } = await read(
    `daily_notes?select=date&workspace_id=eq.${workspace}&${query}${order}`,
  );
  expect(body).toEqual(days.map((day) => ({ date: `2027-01-0${day}` })));
});

test('a day of a workspace is over once it is for every member whose place is known', async () => {
  const { db } = server.services;
  const shared = (await carla.call('create-workspace', { name: 'Lejos' })).body.data.id;
  await db.run(sql`
    insert into workspace_members (workspace_id, user_id, role) values (${shared}, ${ana.id}, 'editor')`);
  const { date } = await db.one<{ date: string }>(sql`
    insert into daily_notes (workspace_id, date) values (${shared}, today_in('Pacific/Pago_Pago'))
    returning date`);
  const isOver = async () => {
    const query = `select=date&workspace_id=eq.${shared}&date=eq.${date}&members_in_day=eq.0`;
    return (await read(`daily_notes?${query}`)).body.length === 1;
  };
  const live = (person: TestPerson, timezone: string) =>
    person.call('registrar-plataforma', { plataforma: 'web', timezone });
  await live(carla, 'Pacific/Kiritimati');
  expect(await isOver()).toBe(true);
  await live(ana, 'Pacific/Pago_Pago');
  expect(await isOver()).toBe(false);
  await live(ana, 'Nowhere/Land');
  expect(await isOver()).toBe(false);
  // Another device of hers is past that day, and started last.
  const { jwt } = await openSession(server.services, db, { id: ana.id, email: ana.email });
  const there = { plataforma: 'web', timezone: 'Pacific/Kiritimati' };
  expect((await server.call('registrar-plataforma', there, 'POST', jwt)).status).toBe(200);
  expect(await isOver()).toBe(false);
  await live(ana, 'Pacific/Kiritimati');
  expect(await isOver()).toBe(true);
  await db.run(sql`delete from workspaces where id = ${shared}`);
});

test('only rows of one’s own workspaces, and only with a session', async () => {
  expect((await read(`daily_notes?workspace_id=eq.${others}`)).body).toEqual([]);
  expect((await read('daily_notes?select=date', carla)).body).toEqual([{ date: '2027-01-02' }]);
  expect(
    (await read(`daily_notes?or=(date.not.is.null,workspace_id.eq.${others})`, carla)).body,
  ).toHaveLength(1);
  const { anonymousKey } = server.services.secrets;
  expect((await read('daily_notes', { ...ana, token: anonymousKey })).status).toBe(401);
});

test('what is chosen comes as it is stored', async () => {
  const { body } = await read(
    'daily_notes?select=intelligence_index,closed_at&date=lte.2027-01-02&order=date',
  );
  expect(body).toEqual([
    { intelligence_index: null, closed_at: '2027-01-01T20:00:00.000Z' },
    { intelligence_index: { entities: { people: ['Eva'] } }, closed_at: null },
  ]);
});

test.each([
  ['users?select=email', 404],
  ['client_errors?select=message', 404],
  ['daily_notes?select=content', 400],
  ['daily_notes?select=date,(select email from users)', 400],
  ['daily_notes?constructor=eq.1', 400],
  ["daily_notes?date=eq.2027-01-01'; drop table users; --", 400],
  ['daily_notes?date=eq.2027-02-31', 400],
  ['daily_notes?workspace_id=eq.1 or true', 400],
  ['daily_notes?date=like.*', 400],
  ['daily_notes?date=is.null or true', 400],
  ['daily_notes?or=(date.eq.2027-01-01) or (true)', 400],
  [`daily_notes?or=${'(or'.repeat(20)}(date.is.null)${')'.repeat(20)}`, 400],
  ['daily_notes?order=date desc; drop table users', 400],
  ['daily_notes?limit=1;2', 400],
])('%s is refused', async (address, status) => {
  expect((await read(address)).status).toBe(status);
});

test('a text stays a value whatever it says', async () => {
  const { body } = await read(
    'tasks?select=status&status=in.("x\') or (true","\\"")&status=neq.\' or \'\'=\'',
  );
  expect(body).toEqual([]);
});

test('rows are counted without being read, the last day of a period included', async () => {
  const { db } = server.services;
  await db.run(sql`
    insert into meetings (workspace_id, date) values
      (${workspace}, '2027-01-03T17:30:00Z'), (${workspace}, '2027-01-04T09:00:00Z')`);
  const count = async (address: string) => {
    const headers = { prefer: 'count=exact', range: '0-0' };
    const reply = await read(address, ana, { method: 'HEAD', headers });
    return reply.headers.get('content-range');
  };
  const own = `workspace_id=eq.${workspace}`;
  expect(await count(`meetings?${own}&date=gte.2027-01-01&date=lte.2027-01-03`)).toBe('*/1');
  expect(await count(`daily_notes?${own}&date=gte.2027-01-01`)).toBe('*/5');
  expect(
    await count(`documents?${own}&deleted_at=is.null&updated_at=gt.2027-01-01T00:00:00Z`),
  ).toBe('*/0');
  expect(await count(`tasks?${own}&status=neq.pending&completed_at=gte.2027-01-01T00:00:00`)).toBe(
    '*/0',
  );
});

test('an attempt to close a day is counted, hidden items replace the ones before, and members hear of it', async () => {
  const heard: unknown[] = [];
  const stop = server.services.channels.listen((channel, _, payload) =>
    heard.push([channel, payload]),
  );
  const run = (name: string, fields: object, person = ana) => {
    const body = JSON.stringify({ p_workspace_id: workspace, p_date: '2027-01-02', ...fields });
    const headers = { 'content-type': 'application/json' };
    return read(`rpc/${name}`, person, { method: 'POST', headers, body });
  };
  expect((await run('mark_auto_close_attempt', {}, carla)).status).toBe(403);
  expect((await run('mark_auto_close_attempt', { p_date: 'today' })).status).toBe(400);
  expect((await run('mark_auto_close_attempt', {})).status).toBe(200);
  await run('guardar_ocultos_del_dia', { p_ocultos: ['task:a', 'task:b'] });
  await run('guardar_ocultos_del_dia', { p_ocultos: ['task:c'] });
  stop();

  const note = await server.services.db.one<{ id: number }>(sql`
    select id, auto_close_attempts, auto_close_attempted_at > now() - interval '1 minute' as now, ocultos
    from daily_notes where workspace_id = ${workspace} and date = '2027-01-02'`);
  expect(note).toMatchObject({ auto_close_attempts: 1, now: true, ocultos: ['task:c'] });
  const change = { tabla: 'daily_notes', op: 'UPDATE', filas: [note.id] };
  expect(heard).toEqual(Array(3).fill([`ws-cambios-${workspace}`, change]));
});

test('a page reports its errors with and without a session, cut to size, and reads none', async () => {
  const client = openClient(server);
  const row = {
    message: 'x'.repeat(5000),
    user_id: carla.id,
    source: 'window.onerror',
    extra: { build: '\u0000' },
  };
  expect((await client.from('client_errors').insert(row)).error).toBeNull();
  const asAna = { method: 'POST', body: JSON.stringify({ ...row, message: '' }) };
  expect((await read('client_errors', ana, asAna)).status).toBe(201);
  expect((await client.from('client_errors').select()).error).not.toBeNull();

  const stored = await server.services.db.many(sql`
    select length(message) as length, user_id, source, extra from client_errors order by id`);
  const { source } = row;
  const extra = { build: '' };
  expect(stored).toEqual([
    { length: 2000, user_id: carla.id, source, extra },
    { length: 'Error desconocido'.length, user_id: ana.id, source, extra },
  ]);
});
