/*
 * Runs the sync between tasks kept here and a fake ClickUp and Jira through refusals, lost
 * answers, slow replies and reconnections. One fake tool server and one test server last for the
 * whole file, while each test starts with a new team and emptied tool tasks. A test connects an
 * account, puts tasks on one side or both, sets a fault on the shared `tools` object, runs `sync`,
 * and compares `tasks()` from here with `there()` from the tool. Because that object is shared,
 * the tests depend on running one after another and on the reset between them.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import type { Herramienta } from '../../src/records/task';
import { sql } from '../database/sql';
import { type FakeTools, startFakeTools } from '../testing/fakeTools';
import { lostCreations, peopleWithTools } from '../testing/peopleWithTools';
import { startTestServer, type TestServer } from '../testing/server';
import { makeTeam, type Team } from '../testing/team';

/** What ClickUp and Jira refuse, archive or answer late costs nobody a task, here or there. */

let server: TestServer;
let tools: FakeTools;
let team: Team;
beforeAll(async () => {
  // The tools must be up first, because the server is started with their settings. They are
  // stopped in the opposite order, so the server never outlives its stop call with the tools
  // already gone.
  tools = await startFakeTools();
  server = await startTestServer(tools.settings);
});
afterAll(async () => {
  await server.stop();
  await tools.stop();
});
beforeEach(async () => {
  team = await makeTeam(server);
  // The fields are set on the existing object, since the helpers and the running fake hold on to
  // it. The `asked` log isn't reset here, so a test that reads it empties it first.
  Object.assign(tools, { trouble: null, slow: 0, unseen: {}, pageSize: 100 });
  for (const each of [tools.tasks, tools.gone, tools.undated]) each.clear();
});

/**
 * A function is passed instead of the values, because this line runs while the file loads and
 * `server` and `team` are only assigned later, in the hooks.
 */
const { manage, connect, accounts, places, sync, tasks, change, connected } = peopleWithTools(
  () => ({ server, team }),
);
const both = test.each(['clickup', 'jira'] as const);
const DAY = 86_400_000;

const targetOf = (tool: Herramienta) =>
  tool === 'clickup' ? 'clickup_target_list_id' : 'jira_target_project_id';
/**
 * Sends the new task to list 11 unless told otherwise. `fields` is spread last, so a
 * `related_entities` in it replaces the target altogether instead of being merged with it.
 */
async function create(tool: Herramienta, title: string, fields: object = {}): Promise<number> {
  const related_entities = { [targetOf(tool)]: '11' };
  const asked = { workspace_id: team.workspaceId, title, related_entities, ...fields };
  return (await team.ana.call('create-task', asked)).body.data.id;
}
const relate = (task_id: number, relatedEntities: object) =>
  team.ana.call('update-task-relations', { task_id, relatedEntities });
/**
 * One line for each outside task, in the order of the map. Expectations on it aren't sorted, so
 * the order in which a test creates tasks matters.
 */
const there = () =>
  [...tools.tasks.values()].map(({ title, status, place }) => `${title}: ${status}, ${place}`);
/**
 * Settings are changed by our own place id, so the tool's id is first looked up among the places
 * of the account.
 */
const use = async (tool: Herramienta, external_id: string) => {
  const place = (await places(tool)).find((each) => each.external_id === external_id);
  await manage('change_place', { place_id: place?.id, sync_enabled: true });
};
/** As if the last round had been some time ago. */
const later = (minutes: number) =>
  server.services.db.run(sql`
    update tool_tasks set matched_at = matched_at - make_interval(mins => ${minutes})
    where external_id is null`);

both('a task that somebody writes in %s is theirs, whatever was refused before', async (tool) => {
  await connected(tool);
  await sync(tool);
  const id = await create(tool, 'Informe', { description: 'Sólo nuestro' });
  // Only requests that create a task get the 429, as the pattern needs POST and a path that ends
  // in task or issue. Reading goes on as usual.
  tools.trouble = (line) => (/^POST .*\/(task|issue)$/.test(line) ? { status: 429 } : undefined);
  await sync(tool);
  tools.trouble = lostCreations;
  await create(tool, 'Balance');
  await sync(tool);
  tools.trouble = null;
  // Whatever was created is gone, so the two tasks put below can't be ours, although they bear the
  // same titles.
  tools.tasks.clear();
  await relate(id, { [targetOf(tool)]: 'none' });
  // Moves the last attempt an hour back for tasks without an outside id, so that the next round
  // treats the failed creations as old ones.
  await later(60);
  tools.put({ id: '1', title: 'Informe', description: 'De Bruno' });
  // Title and creator both fit our lost task and only the description differs. Tying the two
  // together on title and account would lay our text over Ana's.
  tools.put({ id: '2', title: 'Balance', creator: 'ana', description: 'De Ana' });
  await sync(tool);
  expect(tools.tasks.get('1')).toMatchObject({ description: 'De Bruno', status: 'To do' });
  expect(tools.tasks.get('2')).toMatchObject({ description: 'De Ana', status: 'To do' });
});

both('what %s created without saying so is ours, whatever became of it here', async (tool) => {
  await connected(tool);
  await sync(tool);
  const corrected = await create(tool, 'Infrome');
  const done = await create(tool, 'Hecha');
  const alone = await create(tool, 'Sólo acá');
  // The three creations take effect in the tool, but the round never learns their ids.
  tools.trouble = lostCreations;
  await sync(tool);
  tools.trouble = null;
  // Each task departs from what was sent in its own way: another title, another status, or no wish
  // to be there any more. Recognising them by their present state here would therefore fail.
  await change(corrected, { title: 'Informe' });
  await change(done, { status: 'completed' });
  await relate(alone, { [targetOf(tool)]: 'none' });
  await change(alone, { title: 'Nuestra' });
  await later(60);
  // The creation times go back by the same hour as `matched_at`, so that both sides still agree on
  // when the attempt was made.
  for (const [, task] of tools.tasks) task.created -= 60 * 60_000;
  // The first round has to recognise the tasks, and the second shows that it stays so. Taking one
  // for somebody else's would count as `pulled_new`.
  for (const _ of [1, 2]) expect(await sync(tool)).toMatchObject({ errors: [], pulled_new: 0 });
  // "Sólo acá" keeps its old title there because its tie was cut, while the same task is called
  // "Nuestra" here. "Hecha" is missing from the list below because that leaves out completed
  // tasks.
  expect(there()).toEqual(['Informe: To do, 11', 'Hecha: Done, 11', 'Sólo acá: To do, 11']);
  expect((await tasks()).map(({ title }) => title).sort()).toEqual(['Informe', 'Nuestra']);
});

both('what %s created without saying so is ours, whatever became of it there', async (tool) => {
  await connected(tool);
  await use(tool, '12');
  await sync(tool);
  const made = ['Renombrada', 'Mudada', 'Empezada'];
  for (const [index, title] of made.entries()) {
    // The description is the same list that comes back below with `*` for `-`, so the comparison
    // has to see through a changed bullet mark.
    await create(tool, title, { description: `- Punto ${index}`, due_date: '2027-03-10' });
  }
  tools.trouble = lostCreations;
  await sync(tool);
  tools.trouble = null;
  const changes = [{ title: 'Otra' }, { place: '12', due: '2027-03-12' }, { status: 'Doing' }];
  // The values are copied into an array first, since `put` writes to the same map during the loop.
  // Task 0 gets the new title, task 1 the new list and date, task 2 the new status.
  for (const [index, { id }] of [...tools.tasks.values()].entries()) {
    tools.put({ id, description: `* Punto ${index}`, ...changes[index] });
  }
  await later(2);
  for (const task of tools.tasks.values()) task.created -= 2 * 60_000;
  for (const _ of [1, 2]) expect(await sync(tool)).toMatchObject({ errors: [], pulled_new: 0 });
  // What was changed there wins over what was sent: "Mudada" stays in list 12 and brings 12 March
  // here, and "Empezada" in Doing becomes `wip`.
  expect(there()).toEqual(['Otra: To do, 11', 'Mudada: To do, 12', 'Empezada: Doing, 11']);
  const here = (await tasks()).map((task) => `${task.title}: ${task.due_date}, ${task.status}`);
  expect(here.sort()).toEqual([
    'Empezada: 2027-03-10, wip',
    'Mudada: 2027-03-12, pending',
    'Otra: 2027-03-10, pending',
  ]);
});

both('only a task that somebody sent to %s gets there done', async (tool) => {
  const web = await connected(tool);
  await manage('toggle_default', { place_id: web.id });
  const sent = await create(tool, 'Enviada');
  // Empty relations leave out the explicit target, so only the default list could take this task.
  const noted = await create(tool, 'Anotada', { related_entities: {} });
  // Both are completed before any round has seen them. The default list doesn't take a finished
  // task, but an explicit target still does, which gives one push and not two.
  for (const id of [sent, noted]) await change(id, { status: 'completed' });
  expect(await sync(tool)).toMatchObject({ pushed_new: 1, errors: [] });
  expect(there()).toEqual(['Enviada: Done, 11']);
});

test('after a change only the lists that it concerns are asked', async () => {
  await connected('clickup');
  await use('clickup', '12');
  await sync('clickup');
  const tareas = [await create('clickup', 'Portada')];
  // The log is emptied in place, because the fake keeps writing to this same array.
  tools.asked.length = 0;
  // Naming the tasks narrows the round to list 11, where the new one goes. List 12 is switched on
  // too, so a full round would have asked about it.
  await team.ana.call('clickup-sync', { workspace_id: team.workspaceId, tareas });
  expect(there()).toEqual(['Portada: To do, 11']);
  expect(tools.asked.filter((line) => line.includes('list/12'))).toEqual([]);
});

both('a status that is picked while %s is asked stays, and gets there', async (tool) => {
  await connected(tool);
  tools.put({ id: '1', title: 'Portada', status: 'Doing' });
  await sync(tool);
  const id = (await tasks())[0]?.id ?? 0;
  // Gives the round something to send, so that a PUT is certain to happen while the status is
  // picked.
  await change(id, { title: 'Portada nueva' });
  tools.slow = 100;
  tools.asked.length = 0;
  // Not awaited yet: the status has to be picked while this round is under way.
  const round = sync(tool);
  // Waiting for the PUT puts the pick after the round has read the task and before it has
  // finished. Picked earlier, it would simply be part of the round.
  await vi.waitFor(() => expect(tools.asked.join()).toContain('PUT'), { timeout: 5000 });
  await relate(id, { estado_externo_pedido: { nombre: 'Review' } });
  await round;
  tools.slow = 0;
  const state = async () => (await tasks())[0]?.related_entities?.estado_externo?.nombre;
  // The round ends with the older status in hand and must not write it over the newer choice. The
  // next round then carries Review to the tool.
  expect(await state()).toBe('Review');
  await sync(tool);
  expect(there()).toEqual(['Portada nueva: Review, 11']);
  expect(await state()).toBe('Review');
});

both('connecting %s again moves nothing back', async (tool) => {
  await connected(tool);
  await use(tool, '12');
  await create(tool, 'Portada');
  await sync(tool);
  await manage('disconnect', { account_id: (await accounts(tool))[0]?.id });
  // The task moves to list 12 while nothing is connected, so the server last knew it in list 11.
  for (const [id] of tools.tasks) tools.put({ id, place: '12' });
  await connected(tool);
  await use(tool, '12');
  // A push here would mean that the remembered list 11 was taken for a change of ours and sent
  // back.
  for (const _ of [1, 2]) expect(await sync(tool)).toMatchObject({ errors: [], pushed_upd: 0 });
  expect(there()).toEqual(['Portada: To do, 12']);
});

test('a Jira project without due dates takes all the rest, and says so once', async () => {
  await connected('jira');
  tools.undated.add('11');
  const id = await create('jira', 'Portada');
  expect(await sync('jira')).toMatchObject({ pushed_new: 1, errors: [] });
  // Title and date change together, so one refused field could hold back the other.
  await change(id, { title: 'Portada nueva', due_date: '2027-03-10' });
  const { errors } = await sync('jira');
  // The refusal is reported once and the title arrives all the same. The next round has no errors,
  // and the date stays here although the tool never took it.
  expect(errors).toEqual(["Portada nueva: Field 'duedate' cannot be set."]);
  expect(there()).toEqual(['Portada nueva: To do, 11']);
  expect(await sync('jira')).toMatchObject({ errors: [] });
  expect((await tasks())[0]?.due_date).toBe('2027-03-10');
});

both('an account that sees less of %s takes no list away', async (tool) => {
  const web = await connected(tool);
  await manage('toggle_default', { place_id: web.id });
  tools.unseen = { bruno: ['11'] };
  const told = await connect(tool, 'bruno', team.bruno);
  // `decodeURIComponent` leaves a plus sign as it is, so the expected text has one where the
  // message has a space.
  expect(decodeURIComponent(told.headers.get('location') ?? '')).toContain('sigue+conectada');
  expect(await accounts(tool)).toMatchObject([{ display_name: 'ana' }]);

  // In place of an account that lapsed it comes in, and the list keeps its settings until it is seen again.
  await server.services.db.run(sql`update tool_grants set failure = 'x'`);
  await connect(tool, 'bruno', team.bruno);
  expect(await accounts(tool)).toMatchObject([{ display_name: 'bruno', status: 'active' }]);
  // List 11 is hidden from Bruno, so only the other one is offered. Its row must be kept, because
  // its id and settings are compared further down.
  expect((await places(tool)).map(({ name }) => name)).toEqual(['Aplicación']);
  tools.unseen = {};
  // With `catalogo` the round reads the lists anew, which brings the list back once Bruno can see
  // it.
  await team.ana.call(`${tool}-sync`, { workspace_id: team.workspaceId, catalogo: true });
  expect((await places(tool)).find(({ id }) => id === web.id)).toMatchObject({
    sync_enabled: true,
    is_default_target: true,
  });
});

test('a due date with an hour is the day that it is there, and keeps its hour', async () => {
  await connected('clickup');
  // The offset is written out, so the moment doesn't depend on the time zone of the machine that
  // runs the test.
  const friday = Date.parse('2027-03-12T18:00:00+01:00');
  tools.put({ id: '1', title: 'Portada', dueAt: friday });
  tools.put({ id: '2', title: 'Pie', due: '2027-03-12' });
  await sync('clickup');
  expect((await tasks()).map(({ due_date }) => due_date)).toEqual(['2027-03-12', '2027-03-12']);
  for (const { id } of await tasks()) await change(id, { due_date: '2027-03-15' });
  await sync('clickup');
  // From 12 to 15 March is three days, so 18:00 at +01:00 stays 18:00 on the new day. The task
  // that had no hour doesn't get one.
  expect(tools.tasks.get('1')?.dueAt).toBe(friday + 3 * DAY);
  expect(tools.tasks.get('2')).toMatchObject({ dueAt: null, due: '2027-03-15' });
});

both('one list of %s that is refused, and one odd task, stop no other', async (tool) => {
  await connected(tool);
  await use(tool, '12');
  // This is the ISO form for years beyond four digits, here the year 12027. The task is refused by
  // name and the round goes on.
  tools.put({ id: '1', title: 'Lejana', due: '+012027-03-10', place: '12' });
  // PostgreSQL text can't hold a NUL character. It is dropped on the way in, so the task arrives
  // as "Portada".
  tools.put({ id: '2', title: 'Por\0tada', place: '12' });
  // Each tool is refused at a request about list 11 alone, so list 12 still answers.
  const isOfWeb = tool === 'clickup' ? /list\/11\/task/ : /project\/11\/statuses/;
  tools.trouble = (line) => (isOfWeb.test(line) ? { status: 401 } : undefined);
  const { errors } = await sync(tool);
  expect(errors.sort()).toEqual([
    'Lejana: No se puede guardar acá.',
    'Web: Esa cuenta no tiene permiso para hacerlo.',
  ]);
  // A 401 for one list must not count as a lapsed account, or every other list would stop with it.
  expect(await accounts(tool)).toMatchObject([{ status: 'active' }]);
  expect((await tasks()).map(({ title }) => title)).toEqual(['Portada']);
});

both('what is over in %s without a word is closed here, the rest goes on alone', async (tool) => {
  await connected(tool);
  const titles = ['Hecha', 'Borrada', 'Mudada', 'Abierta'];
  for (const [index, title] of titles.entries()) tools.put({ id: `${index}`, title });
  await sync(tool);
  await manage('disconnect', { account_id: (await accounts(tool))[0]?.id });
  // While nothing is connected, one task is finished 40 days back, one is deleted and one goes to
  // list 12. Only "Abierta" is left as it was.
  tools.put({ id: '0', status: 'Done', closed: Date.now() - 40 * DAY });
  // Kept so that the very same task can be put back later.
  const deleted = tools.tasks.get('1');
  tools.tasks.delete('1');
  tools.put({ id: '2', place: '12' });
  await connected(tool);
  await sync(tool);
  const tied = async () =>
    (await tasks())
      .map((task) => `${task.title} ${task.related_entities?.estado_externo?.nombre ?? 'sola'}`)
      .sort();
  // "Hecha" is missing because it was closed here. The other two stay open without an outside
  // status, which shows as "sola".
  expect(await tied()).toEqual(['Abierta To do', 'Borrada sola', 'Mudada sola']);

  // Restored there, it is the same task again, with what was changed here meanwhile.
  const id = (await tasks()).find(({ title }) => title === 'Borrada')?.id ?? 0;
  await change(id, { title: 'Restaurada' });
  // The new update time makes the restored task look recently changed. Its title there is still
  // the old one, so the name given here meanwhile has to win.
  tools.put({ id: '1', ...deleted, updated: Date.now() });
  await sync(tool);
  expect(await tied()).toEqual(['Abierta To do', 'Mudada sola', 'Restaurada To do']);
  expect(tools.tasks.get('1')?.title).toBe('Restaurada');
});

both('work that was done in %s before comes under its own day, or not at all', async (tool) => {
  const done = (id: string, days: number) =>
    tools.put({ id, title: `Hace ${days}`, status: 'Done', closed: Date.now() - days * DAY });
  tools.put({ id: '1', title: 'Abierta', updated: Date.now() - DAY });
  await connected(tool);
  await sync(tool);
  // These two appear only after a first round, so they are new to a connection that has already
  // run.
  done('2', 40);
  done('3', 5);
  await sync(tool);
  // Read from the table, since the task list leaves out completed ones. Rounding turns five days
  // and a few moments into 5.
  const stored = await server.services.db.many<{ title: string; days: number }>(sql`
    select title, round(extract(epoch from now() - completed_at) / 86400)::int as days
    from tasks where workspace_id = ${team.workspaceId} and status = 'completed'`);
  // Closed 40 days ago is too old for both tools. Closed 5 days ago comes in from Jira with that
  // day as its completion, and from ClickUp not at all.
  expect(stored).toEqual(tool === 'jira' ? [{ title: 'Hace 5', days: 5 }] : []);
});

both('a round that %s cuts short goes on where it stopped, and not before', async (tool) => {
  await connected(tool);
  for (let id = 1; id <= 250; id += 1) {
    // Each task gets its own update time, 20 minutes apart with the oldest first: task 1 changed
    // 5180 minutes ago and task 250 changed 200 minutes ago. A round can thus tell how far it has
    // come.
    tools.put({ id: `${id}`, title: `${id}`, updated: Date.now() - (260 - id) * 20 * 60_000 });
  }
  const isPage = tool === 'clickup' ? /list\/11\/task/ : /search\/jql/;
  let pages = 0;
  // Both say "wait 60 seconds" in their own way, ClickUp as the Unix second when the limit ends
  // and Jira as a number of seconds.
  const headers: Record<string, string> =
    tool === 'clickup'
      ? { 'x-ratelimit-reset': `${Math.ceil(Date.now() / 1000) + 60}` }
      : { 'retry-after': '60' };
  tools.trouble = (line) => {
    if (!isPage.test(line)) return undefined;
    // With 100 tasks to a page, 250 need three pages. Two are answered and the third gets the 429.
    pages += 1;
    return pages > 2 ? { status: 429, headers } : undefined;
  };
  const round = () => team.ana.call(`${tool}-sync`, { workspace_id: team.workspaceId });
  expect((await round()).status).toBe(503);
  // What the answered pages brought is kept, even though the round itself ends in a 503.
  expect((await tasks()).length).toBeGreaterThan(150);
  tools.asked.length = 0;
  expect((await round()).status).toBe(503);
  // While the pause lasts, a round is refused without a single request to the tool.
  expect(tools.asked).toEqual([]);

  await server.services.db.run(sql`update tool_sites set paused_until = now()`);
  // Counting from 1 lets just one more page through before the next 429. The round can only end
  // well if it goes on from where it stopped, as starting over would take three pages.
  pages = 1;
  expect((await round()).body.data.stats).toMatchObject({ errors: [] });
  expect(await tasks()).toHaveLength(250);
});
