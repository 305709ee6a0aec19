import { afterAll, beforeAll, expect, test } from 'vitest';
import type { ReviewedItem, ReviewedTask } from '../../src/records/dailyNote';
import { sql } from '../database/sql';
import { entity } from '../testing/atlas';
import { startTestServer, type TestPerson, type TestServer } from '../testing/server';
import { changesOf, makeTeam, type Team } from '../testing/team';

let server: TestServer;
let team: Team;
let portal: { id: number; name: string };
beforeAll(async () => {
  server = await startTestServer();
  team = await makeTeam(server);
  portal = { id: await entity(server, team.workspaceId, 'Portal', 'project'), name: 'Portal' };
});
afterAll(() => server.stop());

const call = (person: TestPerson, name: string, fields: object, method = 'POST') =>
  person.call(name, { workspace_id: team.workspaceId, ...fields }, method);
const read = async (date: string) =>
  (await call(team.vera, 'get-daily-note', { date }, 'GET')).body.data;
const write = (date: string, fields: object, person = team.bruno) =>
  call(person, 'write-daily-note', { date, ...fields });

/** What the application reads without a named function. */
async function column(date: string, name: string): Promise<unknown> {
  const query = `select=${name}&workspace_id=eq.${team.workspaceId}&date=eq.${date}`;
  const response = await fetch(`${server.url}/rest/v1/daily_notes?${query}`, {
    headers: { authorization: `Bearer ${team.ana.token}` },
  });
  return ((await response.json()) as Record<string, unknown>[])[0]?.[name];
}

test('a day keeps what is not written', async () => {
  const date = '2027-01-04';
  expect(await read(date)).toBeUndefined();
  const index = { entities: { people: ['Ana'] } };
  await write(date, { intelligence_index: index });
  const { data } = (await write(date, { content: '[1]' })).body;
  await call(team.bruno, 'save-daily-note-summary', {
    date,
    content_hash: data.content_hash,
    analysis_summary: { tono: 'bien' },
  });
  await write(date, { intelligence_index: index });
  expect(await read(date)).toMatchObject({
    id: data.id,
    date,
    content: '[1]',
    content_hash: data.content_hash,
    analysis_summary: { tono: 'bien' },
    closed_at: null,
  });

  // An analysis of the former text says nothing about the new one.
  await write(date, { content: '[2]', base_hash: data.content_hash });
  const late = { date, content_hash: data.content_hash, analysis_summary: 'viejo' };
  expect((await call(team.bruno, 'save-daily-note-summary', late)).status).toBe(409);
  expect(await read(date)).toMatchObject({ content: '[2]', analysis_summary: null });
  expect(await column(date, 'intelligence_index')).toEqual(index);
});

test('of two pages that begin a day at once one is refused; only who may write does', async () => {
  const date = '2027-01-05';
  const changes = changesOf(server, team.workspaceId);
  const begun = await Promise.all(['uno', 'dos'].map((content) => write(date, { content })));
  expect(begun.map(({ status }) => status).sort()).toEqual([200, 409]);
  const { content } = await read(date);
  expect((await write(date, { content })).status).toBe(200);
  expect(changes.map(({ tabla }) => tabla)).toEqual(['daily_notes']);

  const refused = [await write(date, { content: 'x' }, team.vera), await write(date, {})];
  refused.push(await call(team.zoe, 'get-daily-note', { date }, 'GET'));
  expect(refused.map(({ status }) => status)).toEqual([403, 400, 403]);
});

test('a text that grew from another one than the stored is refused, with what is stored', async () => {
  const date = '2027-01-06';
  const first = await write(date, { content: 'Ana', base_hash: null });
  const { content_hash } = first.body.data;
  // Whoever names no text has begun with none.
  for (const origin of [{ base_hash: null }, {}]) {
    expect(await write(date, { content: 'Bruno', ...origin })).toMatchObject({
      status: 409,
      body: { code: 'note_changed', note: { content: 'Ana', content_hash } },
    });
  }
  expect((await write(date, { content: 'Ana, Bruno', base_hash: content_hash })).status).toBe(200);
  expect((await read(date)).content).toBe('Ana, Bruno');
});

test('days are found by the words of their notes and by whom they name, but for those left out', async () => {
  const texts = {
    '2025-03-03': 'Reunión con Íñigo',
    '2025-03-04': 'Sin nadie',
    '2025-03-05': 'Íñigo otra vez',
  };
  for (const [date, text] of Object.entries(texts))
    await write(date, { content: `<p>${text}</p>` });
  const entities = {
    people: ['Begoña Iñigo'],
    projects: [{ name: 'Iñigo Sur' }, { name: 'Portal' }],
  };
  await write('2025-03-04', { intelligence_index: { entities } });
  const find = async (query: string, exclude_dates: string[] = []) =>
    (await call(team.vera, 'search-daily-notes', { query, exclude_dates })).body.data;
  expect(await find('inigo', ['2025-03-05'])).toEqual([
    { date: '2025-03-04', snippet: 'Sin nadie', matched_entities: ['Begoña Iñigo', 'Iñigo Sur'] },
    { date: '2025-03-03', snippet: 'Reunión con Íñigo', matched_entities: [] },
  ]);
  expect(await find('paragraph')).toEqual([]);
});

const closing = (date: string, id: number | null) => {
  const related_entities = { people: [], projects: [portal], clients: [], entities: [] };
  const tasks: ReviewedTask[] = [
    {
      selected: true,
      title: 'Llamar',
      acc: 1,
      urgent: true,
      due_date: '2027-02-01',
      owner: 'otro',
    },
    { selected: true, title: 'Archivar', hecha: true, related_entities },
    { selected: false, title: 'Soñar' },
    { selected: true, title: ' ' },
  ];
  const withAndWithout = (title: string): ReviewedItem[] => [
    { selected: true, title, related_entities },
    { selected: true, title: 'De nadie' },
  ];
  return call(team.bruno, 'close-day-note', {
    daily_note_id: id,
    date,
    day: { id, date },
    tasks,
    definitions: withAndWithout('Usar azul'),
    worklog: withAndWithout('Publicado'),
    entities: { people: ['Ana'], projects: [], organizations: [] },
  });
};

const records = async () => {
  const get = async (name: string) => (await call(team.ana, name, {}, 'GET')).body.data;
  const titles = (items: { title: string }[]) => items.map(({ title }) => title).sort();
  return {
    open: titles((await get('get-tasks')).tasks.flat),
    closed: titles((await get('get-working-log')).items),
    definitions: titles((await get('get-definitions')).definitions),
  };
};

test('a day closed twice at once is closed once, with all that was selected', async () => {
  const date = '2026-12-30';
  const { id } = (await write(date, { content: 'Llamar' })).body.data;
  const changes = changesOf(server, team.workspaceId);
  const replies = await Promise.all([closing(date, id), closing(date, id), closing(date, null)]);
  expect(replies.map(({ status }) => status).sort()).toEqual([200, 409, 409]);
  for (const { status, body } of replies) {
    if (status === 409) expect(body.error).toContain('already closed');
  }
  expect(await records()).toEqual({
    open: ['Llamar'],
    closed: ['Archivar', 'Publicado'],
    definitions: ['Usar azul'],
  });
  expect(changes.map(({ tabla, op, filas }) => [tabla, op, filas.length])).toEqual([
    ['daily_notes', 'UPDATE', 1],
    ['tasks', 'INSERT', 3],
  ]);

  const note = await read(date);
  const { closure_id } = replies.find(({ status }) => status === 200)?.body.data ?? {};
  expect(note).toMatchObject({ closure_id, closed_at: expect.any(String) });
  const content = await call(team.vera, 'get-note-closure-content', { closure_id }, 'GET');
  const projects = [portal];
  expect(content.body.data).toMatchObject({
    tasks: [
      { title: 'Llamar', action_clarity: 1, due_date: '2027-02-01' },
      { title: 'Archivar', due_date: null, related_entities: { projects } },
    ],
    definitions: [{ title: 'Usar azul', related_entities: { projects } }],
    worklog: [{ title: 'Publicado', related_entities: { projects } }],
    entities: { people: ['Ana'] },
  });
  const log = await call(team.vera, 'get-working-log', { milestones_only: 'true' }, 'GET');
  expect(log.body.data.items).toMatchObject([
    { title: 'Publicado', date, source_type: 'daily_note', source_date: date },
  ]);

  // A page that hasn't heard of the closing.
  expect((await write(date, { content: 'otra cosa' })).status).toBe(409);
  expect((await read(date)).content).toBe('Llamar');
});

test('reopening a day takes back what its closing created, and nothing else', async () => {
  const date = '2026-12-29';
  const before = await records();
  expect((await closing(date, null)).status).toBe(200);
  expect(await records()).not.toEqual(before);
  const { id, closure_id } = await read(date);

  const reopen = (person: TestPerson) => call(person, 'reopen-day-note', { daily_note_id: id });
  expect((await reopen(team.vera)).status).toBe(403);
  expect((await reopen(team.bruno)).status).toBe(200);
  expect((await reopen(team.bruno)).status).toBe(200);
  expect(await records()).toEqual(before);
  expect(await read(date)).toMatchObject({ closed_at: null, closure_id: null });
  const gone = await call(team.ana, 'get-note-closure-content', { closure_id }, 'GET');
  expect(gone.status).toBe(404);
  expect((await write(date, { content: 'sigue' })).status).toBe(200);
  // The daily routine takes days that it has tried less than three times.
  expect(await column(date, 'auto_close_attempts')).toBe(3);
});

test('tasks of a closed day on which people have worked stay when it is reopened, and are made no second time', async () => {
  const date = '2026-12-28';
  const lines = ['Pagar', 'Reservar', 'Mandar', 'Firmar', 'Comprar', 'Comprar'];
  const close = () =>
    call(team.ana, 'close-day-note', {
      date,
      tasks: lines.map((title) => ({ title, line: title })),
    });
  const tasks = () =>
    server.services.db.many<{ id: number; title: string }>(sql`
      select id, title from tasks where source_date = ${date} order by id`);
  expect((await close()).status).toBe(200);
  const [paid, booked, sent, signed] = await tasks();
  await call(team.bruno, 'update-task', { task_id: paid?.id, status: 'completed' });
  await call(team.bruno, 'update-task', { task_id: booked?.id, title: 'Reservar la sala' });
  const comment = { action: 'crear', task_id: sent?.id, cuerpo: 'Ya va' };
  await call(team.bruno, 'manage-task-comments', comment);
  // As the sync does it, which leaves the task as it is.
  await server.services.db.run(sql`
    insert into tool_tasks (workspace_id, tool, external_id, task_id)
    select workspace_id, 'clickup', 'abc', id from tasks where id = ${signed?.id}`);

  const { id } = await read(date);
  const reopen = () => call(team.ana, 'reopen-day-note', { daily_note_id: id });
  for (let times = 0; times < 2; times++) {
    expect((await reopen()).status).toBe(200);
    expect(await tasks()).toEqual([paid, { ...booked, title: 'Reservar la sala' }, sent, signed]);
    expect((await close()).status).toBe(200);
    expect((await tasks()).map(({ title }) => title)).toEqual([
      'Pagar',
      'Reservar la sala',
      'Mandar',
      'Firmar',
      'Comprar',
      'Comprar',
    ]);
  }
});
