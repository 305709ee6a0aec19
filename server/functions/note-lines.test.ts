import { afterAll, beforeAll, expect, test } from 'vitest';
import { sql } from '../database/sql';
import { entity } from '../testing/atlas';
import { startTestServer, type TestServer } from '../testing/server';
import { changesOf, makeTeam, type Team } from '../testing/team';

let server: TestServer;
let team: Team;

beforeAll(async () => {
  server = await startTestServer();
  team = await makeTeam(server);
});
afterAll(() => server.stop());

const call = async (name: string, input: object, method?: string) => {
  const { body } = await team.ana.call(name, { workspace_id: team.workspaceId, ...input }, method);
  return body.data;
};
const provisional = async () => (await call('get-provisional-tasks', {}, 'GET')).lines;

test('a line is a provisional task from its note until its day is closed, and again when it is reopened', async () => {
  const date = '2026-03-11';
  const ana = await entity(server, team.workspaceId, 'Ana Paz');
  await call('write-daily-note', { date, content: '<p>Llamar a Ana</p>' });
  const lines = [
    { text: 'Llamar a Ana', due_date: '2026-03-12', names: { relatedPersons: ['ana paz', 'Eva'] } },
    { text: 'Pagar el alquiler de marzo' },
  ];
  const changes = changesOf(server, team.workspaceId);
  expect(await call('sync-note-lines', { date, lines })).toEqual({ changed: 2 });
  expect(await call('sync-note-lines', { date, lines })).toEqual({ changed: 0 });
  expect(changes).toHaveLength(1);
  const [first, second] = await provisional();
  expect(first).toMatchObject({
    text: 'Llamar a Ana',
    due_date: '2026-03-12',
    related_entities: { people: [{ id: ana, name: 'ana paz' }, 'Eva'] },
  });

  // What was decided by hand outlives a line that is written on.
  const resolve = (id: number, action: string, extra = {}) =>
    call('resolve-note-segment', { date, segment_id: id, action, ...extra });
  await resolve(second.id, 'done');
  await resolve(second.id, 'set_day', { due_date: '2026-03-31' });
  await resolve(first.id, 'update', { payload: { relatedProjects: ['Delta'] } });
  lines[1] = { text: 'Pagar el alquiler de marzo y abril' };
  await call('sync-note-lines', { date, lines });
  expect(await provisional()).toMatchObject([
    { id: first.id, names: { relatedProjects: ['Delta'] } },
    { id: second.id, text: lines[1]?.text, done: true, due_date: '2026-03-31' },
  ]);

  // Another thing in its place isn't done.
  lines[1] = { text: 'Pagar el alquiler de junio' };
  await call('sync-note-lines', { date, lines });
  expect(await provisional()).toMatchObject([{ id: first.id }, { done: false, due_date: null }]);

  const tasks = [{ title: 'Llamar a Ana por el contrato', line: 'Llamar a Ana' }];
  await call('close-day-note', { date, tasks });
  expect(await provisional()).toEqual([]);
  const states = async () => (await call('get-line-states', { dates: [date] })).days[date];
  expect((await states())['llamar a ana']).toMatchObject({
    taskId: expect.any(Number),
    segmentId: null,
  });
  expect(await call('sync-note-lines', { date, lines: [] })).toEqual({ changed: 0 });

  const note = await call('get-daily-note', { date }, 'GET');
  await call('reopen-day-note', { daily_note_id: note.id });
  expect(await provisional()).toHaveLength(2);
  expect((await states())['llamar a ana']).toMatchObject({ taskId: null, segmentId: first.id });
});

test('what a line gives to somebody is in their charge, before and after its day is closed', async () => {
  const date = '2026-04-01';
  const [kim, tom] = [
    await entity(server, team.workspaceId, 'Kim Sol'),
    await entity(server, team.workspaceId, 'Tom Rey'),
  ];
  const names = { doers: ['Tom Rey'], relatedPersons: ['Kim Sol', 'Tom Rey'] };
  const title = 'Tom Rey has to write to Kim Sol';
  const short = { text: 'Tom has to call', names: { doers: ['Tom'], relatedPersons: ['Tom'] } };
  await call('sync-note-lines', { date, lines: [{ text: title, names }, short] });
  for (const wanted of [title, short.text]) {
    const line = (await provisional()).find(({ text }: { text: string }) => text === wanted);
    expect(line).toMatchObject({ assignee_entity_id: tom, owner: 'otro' });
  }

  const task = {
    owner: 'otro',
    assignee_entity_id: tom,
    related_entities: { people: [{ id: kim }, { id: tom }] },
  };
  const tasks = [
    { ...task, title },
    { ...task, title: 'Taken over', owner: 'yo' },
    { ...task, title: 'Taken off', related_entities: { people: [{ id: kim }] } },
  ];
  await call('close-day-note', { date, tasks });
  const { flat } = (await call('get-tasks', {}, 'GET')).tasks;
  const inCharge = (wanted: string) =>
    flat.find((each: { title: string }) => each.title === wanted).assignee_entity_id;
  expect(tasks.map((each) => inCharge(each.title))).toEqual([tom, null, null]);
});

test('a line that is gone on with in the middle of a word is the same one', async () => {
  const date = '2026-03-13';
  const sync = (text: string) => call('sync-note-lines', { date, lines: [{ text }] });
  const own = async () =>
    (await provisional()).find((line: { date: string }) => line.date === date);
  await sync('Mandar el contrato a Mar');
  const { id } = await own();
  await sync('Mandar el contrato a Marta');
  expect(await own()).toMatchObject({ id, text: 'Mandar el contrato a Marta' });
  await sync('Mandar el contrato a Javier');
  expect((await own()).id).not.toBe(id);
});

test('notes that were written elsewhere are read once', async () => {
  const date = new Date().toISOString().slice(0, 10);
  await call('write-daily-note', {
    date,
    content: '<p>Hablé con Julia Paz</p><ul><li>Mandar el plan a Eva</li></ul>',
  });
  expect(await call('refresh-note-lines', {})).toEqual({ changed: 1 });
  expect(await call('refresh-note-lines', {})).toEqual({ changed: 0 });
  expect((await provisional())[0]).toMatchObject({ text: 'Mandar el plan a Eva', date });
  // Another page had not heard of that line yet, and was closed.
  await call('sync-note-lines', { date, lines: [] });
  expect(await call('refresh-note-lines', {})).toEqual({ changed: 1 });
  const { db } = server.services;
  const index = await db.one(sql`select intelligence_index from daily_notes where date = ${date}`);
  expect(index).toMatchObject({ intelligence_index: { entities: { people: ['Julia Paz'] } } });
});

test('a line of another workspace, or one that is gone, is refused', async () => {
  const line = { date: '2026-03-11', segment_id: 99, action: 'done' };
  const { status } = await team.ana.call('resolve-note-segment', {
    workspace_id: team.workspaceId,
    ...line,
  });
  expect(status).toBe(404);
});

test('a long note that takes the place of another one keeps nobody waiting', {
  timeout: 90_000,
}, async () => {
  const save = async (about: string) => {
    const lines = Array.from({ length: 2000 }, (_, at) => ({
      text: `Llamar a ${about} por ${at}`,
    }));
    const start = performance.now();
    await call('sync-note-lines', { date: '2026-03-20', lines });
    return performance.now() - start;
  };
  const first = await save('Acme');
  expect(await save('Zeta')).toBeLessThan(5 * first);
});

test('a line is done where its note ticks it off, and its box follows when it is ticked elsewhere', async () => {
  const date = '2026-03-12';
  const write = (checked: boolean) =>
    call('write-daily-note', {
      date,
      content: JSON.stringify([
        {
          type: 'checkListItem',
          props: { checked },
          content: [{ type: 'text', text: 'Comprar pilas' }],
        },
      ]),
    });
  const sync = (done: boolean) =>
    call('sync-note-lines', { date, lines: [{ text: 'Comprar pilas', done }] });
  const isDone = async () =>
    (await provisional()).find((line: { date: string }) => line.date === date).done;
  const isTicked = async () => {
    const { content } = await call('get-daily-note', { date }, 'GET');
    return JSON.parse(content)[0].props.checked;
  };

  await write(true);
  await sync(true);
  expect(await isDone()).toBe(true);
  const [{ id }] = (await provisional()).filter((line: { date: string }) => line.date === date);
  const resolve = (action: string) =>
    call('resolve-note-segment', { date, segment_id: id, action });
  await resolve('undone');
  expect([await isDone(), await isTicked()]).toEqual([false, false]);
  await sync(false);
  expect(await isDone()).toBe(false);
  await resolve('done');
  expect([await isDone(), await isTicked()]).toEqual([true, true]);
  await write(false);
  await sync(false);
  expect(await isDone()).toBe(false);
});

test('what a workspace first says of the order in its dates stays, and its open days are read anew by it', async () => {
  const date = new Date(Date.now() - 86_400_000).toISOString().slice(0, 10);
  const setOrder = async (month_first: boolean) =>
    (await call('update-workspace', { settings: { month_first } }, 'PUT')).settings.month_first;
  const dueDays = async () => {
    await call('refresh-note-lines', {});
    const lines = await provisional();
    return lines.flatMap((line: { date: string; due_date: string }) =>
      line.date === date ? line.due_date : [],
    );
  };
  const content = '<p>Order flowers by 2/3/2031</p><p>Call Bob by 4/5/2031</p>';
  await call('write-daily-note', { date, content });
  expect(await dueDays()).toEqual(['2031-03-02', '2031-05-04']);
  const bob = (await provisional()).find(({ text }: { text: string }) => text.startsWith('Call'));
  await call('resolve-note-segment', {
    date,
    segment_id: bob.id,
    action: 'set_day',
    due_date: '2031-05-07',
  });

  expect(await setOrder(true)).toBe(true);
  expect(await dueDays()).toEqual(['2031-02-03', '2031-05-07']);
  expect(await setOrder(false)).toBe(true);
});
