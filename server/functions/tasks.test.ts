/*
 * Tests the life of a task over the API of a test server: rights, statuses, dates, grouping,
 * relations, merged descriptions, deletion and repeated requests. Bruno creates and changes tasks
 * through helpers that insist on success, and Ana reads the lists. All tests share one team and
 * its workspace, so tasks left by one show up in the lists of the next. Some therefore filter by
 * title or delete what they made, and the first counts on an empty workspace.
 */
import { randomUUID } from 'node:crypto';
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { Task } from '../../src/records/task';
import type { Given } from '../api';
import { sql } from '../database/sql';
import { answeredRequests } from '../jobs/answered-requests';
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

/**
 * A Wednesday. It is sent as the reader's local date, so the grouping doesn't hang on the day that
 * the tests run.
 */
const today = '2027-03-10';

async function create(title: string, fields: Record<string, unknown> = {}): Promise<Task> {
  const reply = await team.bruno.call('create-task', {
    workspace_id: team.workspaceId,
    title,
    ...fields,
  });
  // A refused call fails here, and not later in a comparison that would be harder to read.
  expect(reply.body).toMatchObject({ success: true });
  return reply.body.data;
}

async function change(id: number, fields: Record<string, unknown>): Promise<Task> {
  const reply = await team.bruno.call('update-task', { task_id: id, ...fields });
  expect(reply.body).toMatchObject({ success: true });
  return reply.body.data;
}

/**
 * Filters are strings, even numbers such as the limit, because they travel with a GET request. A
 * filter may also replace the local date.
 */
async function list(filters: Record<string, string> = {}) {
  const fields = { workspace_id: team.workspaceId, local_date: today, ...filters };
  const { body } = await team.ana.call('get-tasks', fields, 'GET');
  return body.data.tasks as { flat: Task[]; byUrgency: Record<string, Task[]> };
}

test('a task is changed by whoever may write, and told to everybody', async () => {
  const { id } = await create('Presupuesto');
  // Listening begins after the task is made, so its creation is not among the changes.
  const changes = changesOf(server, team.workspaceId);
  const statuses = await Promise.all(
    [team.ana, team.bruno, team.vera, team.zoe].map(
      async (person) =>
        (await person.call('update-task', { task_id: id, description: person.email })).status,
    ),
  );
  expect(statuses).toEqual([200, 200, 403, 403]);
  // Two entries for four calls: the refused ones announce nothing.
  expect(changes).toEqual(Array(2).fill({ tabla: 'tasks', op: 'UPDATE', filas: [id] }));
  const shown = { workspace_id: team.workspaceId };
  const looking = await team.vera.call('get-tasks', shown, 'GET');
  // The length of the list is compared too, so this holds only while no earlier test has left an
  // open task.
  expect(looking.body.data.tasks.flat).toMatchObject([{ id, read_only: true }]);
  const seen = await team.zoe.call('get-tasks', shown, 'GET');
  expect(seen.status).toBe(403);
});

test('a field that is not sent stays, and null empties it', async () => {
  const { id } = await create('Nota', { description: 'larga', due_date: today });
  // False is a value like any other and is stored. Only a missing field means that nothing
  // changes.
  await change(id, { backlog: true, urgent: false });
  expect(await change(id, { due_date: null })).toMatchObject({
    title: 'Nota',
    description: 'larga',
    due_date: null,
    backlog: true,
    urgent: false,
  });
});

// One bad field in each case: a blank title, an unknown status, a day that February doesn't have,
// an unknown owner and an entity that doesn't exist.
test.each([
  [{ title: '  ' }],
  [{ status: 'done' }],
  [{ due_date: '2027-02-30' }],
  [{ owner: 'nadie' }],
  [{ assignee_entity_id: 999_999 }],
])('%j is refused and changes nothing', async (fields) => {
  const task = await create('Firme');
  const reply = await team.bruno.call('update-task', { task_id: task.id, ...fields });
  // The range asks for a proper refusal: a 500 would mean that the bad value got as far as an
  // error in the server.
  expect(reply.status).toBeGreaterThanOrEqual(400);
  expect(reply.status).toBeLessThan(500);
  // The whole task is compared, so a change to any of its listed fields would show.
  expect((await list()).flat).toContainEqual(task);
});

test('a status keeps the moments of beginning and of closing', async () => {
  const { id } = await create('Informe');
  const begun = await change(id, { status: 'wip' });
  expect(begun).toMatchObject({ wip_since: expect.any(String), completed_at: null });
  // Sending the same status again must not start the time anew.
  expect((await change(id, { status: 'wip' })).wip_since).toBe(begun.wip_since);

  const done = await change(id, { status: 'completed' });
  expect(done).toMatchObject({ wip_since: null, completed_at: expect.any(String) });
  // Closing emptied wip_since. Whoever takes the closing back can send the old moment along, and
  // it is kept instead of the present one.
  const back = await change(id, { status: 'wip', wip_since: begun.wip_since });
  expect(back.wip_since).toBe(begun.wip_since);
  const again = await change(id, { status: 'completed' });
  const cancelled = await change(id, { status: 'cancelled' });
  // Going from one closed status to another keeps the first moment of closing.
  expect(cancelled.completed_at).toBe(again.completed_at);
  // Set so that the rollback has something to clear: it must leave the task pending and out of the
  // backlog.
  await change(id, { backlog: true });

  const reopened = await team.bruno.call('rollback-task', { task_id: id });
  expect(reopened.body.data).toMatchObject({
    status: 'pending',
    backlog: false,
    completed_at: null,
  });
});

test('the span of a task moves with the day that it is due', async () => {
  const { id } = await create('Obra');
  await change(id, { start_date: '2027-03-08', end_date: '2027-03-10', due_date: '2027-03-10' });
  const days = ({ start_date, end_date, due_date }: Task) => [start_date, end_date, due_date];
  // The due day moves by 7 days, from the 10th to the 17th, so the start goes from the 8th to the
  // 15th and the end from the 10th to the 17th.
  expect(days(await change(id, { due_date: '2027-03-17' }))).toEqual([
    '2027-03-15',
    '2027-03-17',
    '2027-03-17',
  ]);
  expect(days(await change(id, { due_date: null }))).toEqual(['2027-03-15', '2027-03-17', null]);
  // The due day was empty before, so there is no distance to move by and the span stays where it
  // is.
  expect(days(await change(id, { due_date: '2027-03-20' }))).toEqual([
    '2027-03-15',
    '2027-03-17',
    '2027-03-20',
  ]);
  // Left in place, this task, due on the 20th, would come between E and D in the list of the last
  // two by due date further down.
  await change(id, { deleted: true });
});

/** All that a new task is given, but for what leads to something else. */
type Written = Omit<
  Given<'create-task'>,
  'workspace_id' | 'title' | 'urgency' | 'related_entities' | 'source_meeting_id'
>;

test('a new task has all that is written in it, and may be in progress or set aside from the first', async () => {
  // Required makes the type checker ask for each optional field, so a new one in create-task has
  // to be added here as well.
  const written: Required<Written> = {
    description: 'Con sus cotas',
    owner: 'otro',
    due_date: today,
    remind_time: '10:30',
    status: 'wip',
    backlog: true,
  };
  const begun = await create('Plano', written);
  expect(begun).toMatchObject({ ...written, wip_since: expect.any(String) });
  expect(await create('Apartada', { backlog: true })).toMatchObject({
    status: 'pending',
    backlog: true,
  });
});

test('open tasks are grouped by the day that the reader lives in', async () => {
  // Seen from the 10th, these lie 1 day back and 0, 1, 7 and 14 days ahead. The 17th still counts
  // as this week, so the groups don't end with the calendar week.
  const due = { A: '2027-03-09', B: today, C: '2027-03-11', D: '2027-03-17', E: '2027-03-24' };
  for (const [title, due_date] of Object.entries(due)) await create(title, { due_date });
  // Due today but closed, so it must appear in no group.
  const closed = await create('F', { due_date: today });
  await change(closed.id, { status: 'completed' });

  // Other tests leave tasks in the same workspace, and only the titles of one letter belong to
  // this one.
  const titles = (tasks: Task[] = []) =>
    tasks.map(({ title }) => title).filter((title) => /^[A-F]$/.test(title));
  const { byUrgency, flat } = await list();
  expect(Object.entries(byUrgency).map(([key, tasks]) => [key, titles(tasks)])).toEqual([
    ['vencidas', ['A']],
    ['hoy', ['B']],
    ['manana', ['C']],
    ['esta_semana', ['D']],
    ['proxima_semana', ['E']],
    ['sin_fecha', []],
  ]);
  expect(titles(flat)).toEqual(['A', 'B', 'C', 'D', 'E']);

  // Asking for one group must give the same tasks in the same order as that group has in the full
  // answer, those of other tests included.
  for (const [key, tasks] of Object.entries(byUrgency)) {
    expect((await list({ urgency: key })).flat).toEqual(tasks);
  }
  // For a reader who is one day further on, C moves from tomorrow to today.
  expect(titles((await list({ local_date: '2027-03-11' })).byUrgency.hoy)).toEqual(['C']);
  expect(titles((await list({ status: 'completed' })).flat)).toEqual(['F']);
  const lastTwo = await list({ sortBy: 'due_date', sortOrder: 'desc', limit: '2' });
  expect(titles(lastTwo.flat)).toEqual(['E', 'D']);

  const fields = { workspace_id: team.workspaceId, mode: 'PULL', local_date: today };
  // Both ways of reading must agree. Without grouping, only the flat list is left.
  const pulled = await team.ana.call('process-tasks', fields);
  expect(pulled.body.data.tasks).toEqual(await list());
  const once = await team.ana.call('process-tasks', { ...fields, agrupadas: false });
  expect(once.body.data.tasks).toEqual({ flat: pulled.body.data.tasks.flat });
});

test('what a task is about changes list by list and follows the atlas', async () => {
  const { workspaceId } = team;
  const [ana, portal, sur] = await Promise.all([
    entity(server, workspaceId, 'Ana Ríos', 'person'),
    entity(server, workspaceId, 'Portal', 'project'),
    entity(server, workspaceId, 'Pampa Sur', 'organization'),
  ]);
  // A second team supplies an entity that exists, but in another workspace.
  const other = await makeTeam(server);
  const foreign = await entity(server, other.workspaceId, 'Ajena', 'person');

  // The foreign id and the unknown name are dropped without failing the call. The name in small
  // letters finds Pampa Sur, and clients end up among the organizations.
  const { id } = await create('Llamar', {
    related_entities: { people: [{ id: ana }, { id: foreign }, 'Nadie'], clients: ['pampa sur'] },
  });
  const relate = async (fields: Record<string, unknown>) => {
    const reply = await team.bruno.call('update-task-relations', { task_id: id, ...fields });
    return reply.body.data.related_entities;
  };
  const people = [{ id: ana, name: 'Ana Ríos' }];
  // The name sent with an id doesn't count: Portal comes back, not x.
  expect(await relate({ sumarProyectos: [{ id: portal, name: 'x' }] })).toEqual({
    people,
    organizations: [{ id: sur, name: 'Pampa Sur' }],
    projects: [{ id: portal, name: 'Portal' }],
    entities: [],
  });
  // Only the lists that are sent get replaced. People and projects are missing here and stay.
  expect(await relate({ relatedEntities: { organizations: [], entities: [] } })).toMatchObject({
    people,
    organizations: [],
    projects: [{ id: portal }],
  });
  expect(await relate({ sacarProyectos: [{ id: portal }] })).toMatchObject({
    people,
    projects: [],
  });
  // Of any kind, beside what somebody else linked.
  expect(await relate({ sumar: [{ id: sur }] })).toMatchObject({
    people,
    organizations: [{ id: sur }],
  });
  expect(await relate({ sacar: [{ id: sur }] })).toMatchObject({ people, organizations: [] });

  // Renamed behind the API's back: the task must show the name that the atlas has now, not the one
  // from when it was linked.
  await server.services.db.run(
    sql`update knowledge_entities set canonical_name = 'Ana Paz' where id = ${ana}`,
  );
  const fields = { workspace_id: workspaceId, entity_id: ana, entity_type: 'person' };
  const { body } = await team.vera.call('get-entity-tasks', fields, 'GET');
  expect(body.data.tasks).toMatchObject([
    { id, related_entities: { people: [{ id: ana, name: 'Ana Paz' }] } },
  ]);
});

test('two who write in one description both keep their lines', async () => {
  const { id } = await create('Pintar', { description: 'Blanco' });
  // Both writings name the same base, as from two pages that were opened before either was saved.
  const write = (description: string) => change(id, { description, description_base: 'Blanco' });
  await write('Blanco\nDos manos');
  // By now the stored text has Dos manos, which this writing knows nothing of. Taken as it is, it
  // would wipe that line out.
  await write('Blanco\nEl lunes');
  const { description } = (await list()).flat.find((task) => task.id === id) ?? {};
  // Sorted, because the test leaves open which of the two lines comes first.
  expect(description?.split('\n').sort()).toEqual(['Blanco', 'Dos manos', 'El lunes']);
});

test('a deleted task comes back, until it is deleted for good', async () => {
  const { id } = await create('Borrable');
  const isListed = async () => (await list()).flat.some((task) => task.id === id);
  await change(id, { deleted: true });
  expect(await isListed()).toBe(false);
  // While it is deleted, a task can be brought back but not edited.
  expect((await team.bruno.call('update-task', { task_id: id, title: 'x' })).status).toBe(404);
  await change(id, { deleted: false });
  expect(await isListed()).toBe(true);
  const remove = () => team.bruno.call('delete-completed-task', { task_id: id }, 'DELETE');
  // The calls run one after the other, so the second finds nothing left to delete.
  expect([(await remove()).status, (await remove()).status]).toEqual([200, 404]);
});

test('a request that is sent again is answered again, but done once, also where both arrive at a time', async () => {
  const asked = { workspace_id: team.workspaceId, title: 'Una sola', request_id: randomUUID() };
  const send = (person = team.bruno) => person.call('create-task', asked);
  // Sent together, so neither can count on the other's answer being stored already.
  const [first, second] = await Promise.all([send(), send()]);
  expect([second, await send()]).toEqual([first, first]);
  const { id } = first.body.data;
  const gone = { task_id: id, request_id: randomUUID() };
  for (const _ of [1, 2]) {
    // Without the remembered answer the second deletion would get a 404, as it does in the test
    // above, where no request id is sent.
    expect((await team.bruno.call('delete-completed-task', gone, 'DELETE')).status).toBe(200);
  }
  // A device may send it weeks later.
  await server.services.db.run(sql`
    update answered_requests set answered_at = now() - interval '29 days'`);
  // The job is run by hand, and answers that are 29 days old must outlast it.
  await answeredRequests.run(server.services, new Date(), new AbortController().signal);
  // The task itself is deleted by now, so the answer has only its id. The same id also shows that
  // no second task was made.
  expect((await send()).body.data).toEqual({ id });
  // An id says nothing about somebody else's requests.
  expect((await send(team.ana)).body.data.id).not.toBe(id);
  // The right is asked for on a repeated request too: knowing the request id doesn't get Vera an
  // answer.
  expect((await send(team.vera)).status).toBe(403);
});
