/*
 * Follows tasks through the ordinary life of a ClickUp or Jira connection: pulling, pushing,
 * moving, deleting, losing the account, reconnecting and editing through a shared board. The tests
 * call the server's functions over its own interface and a fake tool server plays the other side,
 * so each `sync` is one full round between the two. The counts that a round returns matter as much
 * as the tasks, because a needless push or pull shows only there. Servers are shared by the whole
 * file, while the team and the fake's tasks, lapsed accounts and read-only accounts are renewed
 * for each test.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { sql } from '../database/sql';
import { type FakeTools, startFakeTools } from '../testing/fakeTools';
import { lettersTo } from '../testing/outbox';
import { lostCreations, peopleWithTools } from '../testing/peopleWithTools';
import { startTestServer, type TestPerson, type TestServer } from '../testing/server';
import { makeTeam, type Team } from '../testing/team';

let server: TestServer;
let tools: FakeTools;
let team: Team;
beforeAll(async () => {
  tools = await startFakeTools();
  server = await startTestServer(tools.settings);
});
afterAll(async () => {
  await server.stop();
  await tools.stop();
});
beforeEach(async () => {
  // `trouble` isn't among the things reset here, so a test that sets it has to put `null` back
  // itself.
  team = await makeTeam(server);
  tools.tasks.clear();
  tools.lapsed.clear();
  tools.readers.clear();
});

/**
 * The function defers reading `server` and `team` until a helper is called, as neither has a value
 * while the file loads.
 */
const { manage, connect, comeBack, accounts, places, sync, tasks, change, connected } =
  peopleWithTools(() => ({ server, team }));

/** What the workspace itself says, and what the person's list of workspaces does. */
async function warnings(): Promise<unknown[]> {
  const { ana, workspaceId: workspace_id } = team;
  const { data } = (await ana.call('get-workspace', { workspace_id }, 'GET')).body;
  const [listed] = (await ana.call('get-user-workspaces', {}, 'GET')).body.data;
  // Both answers are returned so that a test can require them to agree. Without warnings the field
  // is absent, hence the pair of `undefined` expected after reconnecting.
  return [data.settings.warnings, listed.settings.warnings];
}

const DAY = 86_400_000;

test('without a connection a round does nothing, at once', async () => {
  // Emptied so that the check below sees only what this round asks.
  tools.asked.length = 0;
  expect(await sync('clickup')).toMatchObject({ pulled_new: 0, errors: [] });
  expect(tools.asked).toEqual([]);
});

test.each(['clickup', 'jira'] as const)('tasks of %s and ours go along', async (tool) => {
  const web = await connected(tool);
  tools.put({ id: '1', title: 'Portada', due: '2027-03-10', status: 'Doing' });
  // Finished 40 days ago, so it isn't brought in. The next one sits in list 12, which isn't
  // switched on, and that leaves one new task out of three.
  tools.put({ id: '2', title: 'Vieja', status: 'Done', closed: Date.now() - 40 * DAY });
  tools.put({ id: '3', title: 'De otra lista', place: '12' });
  expect(await sync(tool)).toMatchObject({ pulled_new: 1, errors: [] });
  const [task] = await tasks();
  // The tool's own status name is kept beside ours: Doing is stored as such and also sets `wip`.
  // The lock marks the project as coming from the tool.
  expect(task).toMatchObject({
    title: 'Portada',
    due_date: '2027-03-10',
    status: 'wip',
    source_type: tool,
    related_entities: {
      projects: [{ name: 'Web', [`${tool}_locked`]: true }],
      estado_externo: { nombre: 'Doing', categoria: 'en_curso', herramienta: tool },
    },
  });
  const id = task?.id ?? 0;

  // Changed on both sides, each another field.
  await change(id, { title: 'Portada nueva', status: 'completed' });
  tools.put({ id: '1', due: '2027-03-12' });
  expect(await sync(tool)).toMatchObject({
    pulled_upd: 1,
    pushed_upd: 1,
    conflicts: 0,
    errors: [],
  });
  expect(tools.tasks.get('1')).toMatchObject({
    title: 'Portada nueva',
    status: 'Done',
    due: '2027-03-12',
  });
  const nothing = { pulled_new: 0, pulled_upd: 0, pushed_new: 0, pushed_upd: 0, errors: [] };
  // A round right after must find nothing to do. If it didn't remember what it has just written,
  // its own changes would come back as news.
  expect(await sync(tool)).toMatchObject(nothing);

  // New ones of ours go where they were sent, or where all go, and none twice.
  await manage('toggle_default', { place_id: web.id });
  const create = (title: string, related_entities = {}) =>
    team.ana.call('create-task', { workspace_id: team.workspaceId, title, related_entities });
  const target = tool === 'clickup' ? 'clickup_target_list_id' : 'jira_target_project_id';
  await create('Sin elegir');
  // The value `none` overrules the default list, so of these two tasks only the first is sent.
  await create('Sólo acá', { [target]: 'none' });
  expect(await sync(tool)).toMatchObject({ pushed_new: 1, errors: [] });
  expect(await sync(tool)).toMatchObject(nothing);
  expect([...tools.tasks.values()].map(({ title }) => title)).toContain('Sin elegir');
  // "Portada" was completed above and so is no longer listed.
  expect((await tasks()).map(({ title }) => title).sort()).toEqual(['Sin elegir', 'Sólo acá']);
});

test.each(['clickup', 'jira'] as const)(
  'what %s created without saying so is created once',
  async (tool) => {
    const web = await connected(tool);
    await sync(tool);
    await manage('toggle_default', { place_id: web.id });
    const asked = { workspace_id: team.workspaceId, title: 'Una sola' };
    const { id } = (await team.ana.call('create-task', asked)).body.data;
    // The status changes before the first push, so the created task must end up in Doing and not
    // in the tool's starting status.
    await change(id, { status: 'wip' });
    tools.trouble = lostCreations;
    await sync(tool);
    tools.trouble = null;
    // Several rounds, because a second copy could come from sending the task again or from pulling
    // the lost one in as new.
    for (const _ of [1, 2, 3]) expect(await sync(tool)).toMatchObject({ errors: [] });
    const there = [...tools.tasks.values()].map(({ title, status }) => [title, status]);
    // One task on each side, and here still under its first id, so it was tied to the existing one
    // and not replaced.
    expect(there).toEqual([['Una sola', 'Doing']]);
    expect((await tasks()).map((task) => [task.id, task.status])).toEqual([[id, 'wip']]);
  },
);

test('an epic of Jira is a project here, with what is done for it', async () => {
  await connected('jira');
  tools.put({ id: '7', title: 'Lanzamiento', isEpic: true });
  tools.put({ id: '8', title: 'Migración', isEpic: true });
  tools.put({ id: '1', title: 'Portada', epic: '7' });
  // Three items exist there, but epics don't come in as tasks, so only "Portada" counts as new.
  expect(await sync('jira')).toMatchObject({ pulled_new: 1, errors: [] });
  const projects = async () => {
    // Also makes sure that there is exactly one task, so an epic that slipped in as a task fails
    // every use of this helper.
    const [task, ...others] = await tasks();
    expect(others).toEqual([]);
    // An entry may be something other than an object, so its type is checked before the name is
    // read.
    return (task?.related_entities?.projects ?? [])
      .map((project) => typeof project === 'object' && [project.name, project.jira_locked])
      .sort();
  };
  expect(await projects()).toEqual([
    ['Lanzamiento', true],
    ['Web', true],
  ]);

  // It can't be taken off here, but goes into another epic there, whatever that is called by now.
  const [task] = await tasks();
  // Tries both ways to take a project off: replacing the whole list with an empty one, and naming
  // the projects to remove. Locked projects withstand both.
  const fields = { task_id: task?.id, relatedEntities: { projects: [] } };
  await team.ana.call('update-task-relations', fields);
  const own = task?.related_entities?.projects;
  await team.ana.call('update-task-relations', { task_id: task?.id, sacarProyectos: own });
  expect(await projects()).toHaveLength(2);
  tools.put({ id: '8', title: 'Mudanza' });
  tools.put({ id: '1', epic: '8' });
  await sync('jira');
  // The epic is renamed to "Mudanza" there, yet the project here keeps the name "Migración" that
  // it came in with. Epics are thus followed by id, not by title.
  expect(await projects()).toEqual([
    ['Migración', true],
    ['Web', true],
  ]);
});

test.each(['clickup', 'jira'] as const)(
  'a task of %s moves, and takes its statuses',
  async (tool) => {
    await connected(tool);
    const app = (await places(tool)).find(({ external_id }) => external_id === '12');
    // Both lists must be switched on, or the move below would take the task out of what is synced.
    await manage('change_place', { place_id: app?.id, sync_enabled: true });
    tools.put({ id: '1', title: 'Portada' });
    await sync(tool);
    const id = (await tasks())[0]?.id;
    const relate = (relatedEntities: object) =>
      team.ana.call('update-task-relations', { task_id: id, relatedEntities });
    // A status that the list doesn't have is refused at once, instead of failing later in a round.
    expect((await relate({ estado_externo_pedido: { nombre: 'Nada' } })).status).toBe(409);
    // Lower case is accepted and reaches the tool as "Review". The empty project list sent along
    // doesn't remove the locked project.
    await relate({ estado_externo_pedido: { nombre: 'review' }, projects: [] });
    // Our own status follows the pick immediately, before any round has run.
    expect((await tasks())[0]).toMatchObject({
      status: 'wip',
      related_entities: { projects: [{}] },
    });
    await sync(tool);
    expect(tools.tasks.get('1')?.status).toBe('Review');

    const target = tool === 'clickup' ? 'clickup_target_list_id' : 'jira_target_project_id';
    await relate({ [target]: '12' });
    // Move and new title wait for the same round, which has to apply both to the same outside
    // task.
    await change(id ?? 0, { title: 'Portada de la app' });
    expect(await sync(tool)).toMatchObject({ errors: [] });
    expect(tools.tasks.get('1')).toMatchObject({ place: '12', title: 'Portada de la app' });
    const [moved] = await tasks();
    expect(moved?.related_entities?.projects).toMatchObject([{ name: 'Aplicación' }]);
  },
);

test('a list that is only read, and a lost connection, keep their tasks from being changed', async () => {
  const web = await connected('jira', { sync_direction: 'in' });
  tools.put({ id: '1', title: 'Portada' });
  await sync('jira');
  const [task] = await tasks();
  expect(task).toMatchObject({ read_only: true });
  // With direction `in` nothing could be sent back, so the change is refused instead of being kept
  // only here.
  expect((await change(task?.id ?? 0, { title: 'x' })).status).toBe(409);
  await manage('change_place', { place_id: web.id, sync_direction: 'both' });
  // This change is accepted but not yet sent, as no round runs before the account lapses. It must
  // outlast the broken connection.
  expect((await change(task?.id ?? 0, { title: 'Otra' })).status).toBe(200);

  // Tokens wear out and are renewed; what was withdrawn isn't.
  tools.lapsed.add('ana');
  // Called directly because the refusal itself, its status and body, is what counts here.
  const failed = await team.ana.call('jira-sync', { workspace_id: team.workspaceId });
  expect(failed).toMatchObject({ status: 409, body: { success: false } });
  expect(await accounts('jira')).toMatchObject([{ status: 'caida' }]);
  const lapsed = { id: 'jira', level: 'warning', message: expect.stringContaining('Jira dejó') };
  expect(await warnings()).toEqual([[lapsed], [lapsed]]);
  // A task behind a lapsed account stays visible but can't be changed, and it names the tool so
  // that the reason can be shown.
  expect(await tasks()).toMatchObject([{ conexionCaida: 'jira', read_only: true }]);
  const refused = await change(task?.id ?? 0, { title: 'x' });
  expect(refused.body).toMatchObject({ code: 'conexion_caida' });
  // The letter arrives some time after the failed round, so it is waited for. Comparing the whole
  // list also rules out a second letter.
  await vi.waitFor(
    async () => {
      const told = await lettersTo(server, team.ana.email);
      expect(told).toEqual([expect.stringContaining(`?reconectar=jira&ws=${team.workspaceId}`)]);
    },
    { timeout: 5000 },
  );

  tools.lapsed.clear();
  await connect('jira', 'ana');
  expect(await warnings()).toEqual([undefined, undefined]);
  // The title changed before the lapse goes out now, and the known task isn't taken for a new one.
  expect(await sync('jira')).toMatchObject({ pushed_upd: 1, pulled_new: 0 });
  expect(tools.tasks.get('1')?.title).toBe('Otra');

  // Without the connection they are tasks like all others, and the same ones when it is back.
  await manage('disconnect', { account_id: (await accounts('jira'))[0]?.id });
  const [own] = await tasks();
  // After a disconnect the tool's marks are gone from the task, so nothing prevents editing it.
  expect(own).not.toHaveProperty('read_only');
  expect(own?.related_entities).not.toHaveProperty('jira_issue');
  await connected('jira');
  expect(await sync('jira')).toMatchObject({ pulled_new: 0 });
  // Still a single task with the same Jira key, so the new connection found the old tie again.
  expect(await tasks()).toMatchObject([{ related_entities: { jira_issue: { key: 'WEB-1' } } }]);
});

test('what is deleted there goes on here alone', async () => {
  await connected('clickup');
  tools.put({ id: '1', title: 'Portada' });
  await sync('clickup');
  tools.tasks.clear();
  const id = (await tasks())[0]?.id ?? 0;
  await change(id, { title: 'Sigue acá' });
  // Editing a task whose counterpart was deleted must not create it there anew.
  expect(await sync('clickup')).toMatchObject({ errors: [], pushed_new: 0 });
  const [task] = await tasks();
  expect(task).toMatchObject({ title: 'Sigue acá' });
  expect(task?.related_entities).not.toHaveProperty('clickup_list');

  // One of ours can be sent there once more.
  const send = { related_entities: { clickup_target_list_id: '11' } };
  const asked = { workspace_id: team.workspaceId, title: 'Nuestra', ...send };
  const own = (await team.ana.call('create-task', asked)).body.data.id;
  await sync('clickup');
  tools.tasks.clear();
  await change(own, { title: 'Nuestra otra vez' });
  await sync('clickup');
  // The same holds for a task that began here: an edit alone doesn't send it again, even though it
  // once had a target.
  expect(tools.tasks.size).toBe(0);
  const again = { task_id: own, relatedEntities: send.related_entities };
  // Naming the target again, even the same list, counts as a new wish and creates it once more.
  await team.ana.call('update-task-relations', again);
  expect(await sync('clickup')).toMatchObject({ pushed_new: 1 });
});

test('what is deleted here stays deleted', async () => {
  await connected('clickup');
  tools.put({ id: '1', title: 'Portada' });
  await sync('clickup');
  const task_id = (await tasks())[0]?.id;
  await team.ana.call('delete-completed-task', { task_id }, 'DELETE');
  // The change there gives the next round a reason to look at the task again, and it still mustn't
  // return.
  tools.put({ id: '1', title: 'Cambiada' });
  await sync('clickup');
  expect(await tasks()).toEqual([]);
});

test.each(['clickup', 'jira'] as const)(
  'what is brought back here is as it is in %s by then',
  async (tool) => {
    await connected(tool);
    tools.put({ id: '1', title: 'Portada' });
    await sync(tool);
    const id = (await tasks())[0]?.id ?? 0;
    // Deleting through this flag can be undone, as happens a few lines below, so the tie to the
    // outside task has to survive it.
    await change(id, { deleted: true });
    tools.put({ id: '1', title: 'Cambiada', due: '2027-03-12' });
    // Its update time lies a day ahead of that of task 1. After this round, asking only for what
    // changed since the newest one seen would miss the change made to task 1.
    tools.put({ id: '2', title: 'Otra', status: 'Done', updated: Date.now() + DAY });
    await sync(tool);
    await change(id, { deleted: false });
    // The copy here is older than the one there. Nothing may be pushed, or the stale title would
    // replace "Cambiada".
    expect(await sync(tool)).toMatchObject({ pushed_upd: 0, errors: [] });
    expect(await tasks()).toMatchObject([{ id, title: 'Cambiada', due_date: '2027-03-12' }]);
  },
);

test('a connection is made by whoever began it, and its tokens are sealed', async () => {
  const { url } = await manage('connect', {
    herramienta: 'clickup',
    workspace_id: team.workspaceId,
  });
  // The state ties the return from the tool to whoever began the connection, so it is taken from
  // the address that the tool would be given.
  const state = new URL(url).searchParams.get('state') ?? '';
  const asked = await comeBack('clickup', new URLSearchParams({ state, code: 'zoe' }));
  // Coming back only shows a page that names Ana's address. No account exists until that is
  // confirmed.
  expect(await asked.text()).toContain(team.ana.email);
  expect(await accounts('clickup')).toEqual([]);
  const elsewhere = await fetch(`${server.url}/auth/v1/tools/clickup`, {
    method: 'POST',
    redirect: 'manual',
    headers: { origin: 'https://elsewhere.example' },
    body: new URLSearchParams({ state, code: 'zoe' }),
  });
  expect(elsewhere.status).toBe(403);

  // An unknown state ends in a redirect that carries an error, not in a connection.
  const wrong = await comeBack('clickup', new URLSearchParams({ state: 'x', code: 'zoe' }));
  expect(wrong.headers.get('location')).toContain('clickup_oauth=error');

  await connect('clickup', 'secret-token');
  const stored = await server.services.db.many(sql`select * from tool_grants`);
  // The code has a recognisable word in it, which would show up if the tokens were stored as plain
  // text.
  expect(JSON.stringify(stored.map((row) => (row as { sealed: string }).sealed))).not.toContain(
    'secret',
  );
});

test('who has a shared board changes its outside tasks with their own account', async () => {
  const web = await connected('clickup');
  // The board offers to create tasks in the default list, so `crearEn` below depends on this.
  await manage('toggle_default', { place_id: web.id });
  tools.put({ id: '1', title: 'Portada' });
  await sync('clickup');
  const { zoe, ana, workspaceId } = team;
  const boards = async (person: TestPerson, action: string, fields: object) =>
    (await person.call('manage-boards', { action, ...fields })).body.data;
  const saved = await boards(ana, 'save', {
    workspace_id: workspaceId,
    confirmar_todo: true,
    herramientas: ['clickup'],
    tablero: { id: 'a', nombre: 'Todo' },
  });
  const board_id: string = saved.board_id;
  const shared = await ana.call('manage-shares', {
    action: 'share',
    recurso: 'board',
    recurso_id: board_id,
    email: zoe.email,
    permission: 'edit',
    confirmar_todo: true,
    confirmar_externas: true,
  });
  expect(shared.status).toBe(200);
  const read = () => boards(zoe, 'tasks', { board_id });
  // `id` is declared further down, so `edit` may be called only after the first read has set it.
  const edit = async (title: string) =>
    (await zoe.call('update-board-task', { board_id, task_id: id, title })).body;

  const first = await read();
  // Zoe may edit the board but has no account of her own in the tool. She is told where tasks
  // would go and that she has to connect first.
  expect(first.board.crearEn).toEqual({
    herramienta: 'clickup',
    nombre: 'Web',
    estado: 'conectar',
  });
  const [task] = first.tasks.flat;
  const { id } = task;
  expect(task).toMatchObject({ read_only: true, externa: { edicion: 'conectar' } });
  expect(await edit('x')).toMatchObject({ success: false, code: 'conectar_herramienta' });

  await connect('clickup', 'zoe', zoe, true);
  expect((await read()).tasks.flat).toMatchObject([{ read_only: false }]);
  expect(await edit('De Zoe')).toMatchObject({ success: true });
  // No round has run since the edit, so it went straight to the tool. The round after it therefore
  // has nothing left to push.
  expect(tools.tasks.get('1')?.title).toBe('De Zoe');
  expect(await sync('clickup')).toMatchObject({ pushed_upd: 0, conflicts: 0 });

  // Her new tasks go there when she says so, and never with the owner's account.
  const created = await boards(zoe, 'create_task', { board_id, title: 'Nueva' });
  // List 11 is the default, yet the round doesn't send Zoe's task, since it would do so with Ana's
  // account.
  expect(await sync('clickup')).toMatchObject({ pushed_new: 0 });
  const also = await zoe.call('create-in-tool', { board_id, task_id: created.id });
  expect(also.body.data).toEqual({ herramienta: 'clickup', ok: true });
  // The task made on request is already tied, so the round neither sends it again nor pulls it in
  // as a stranger.
  expect(await sync('clickup')).toMatchObject({ pushed_new: 0, pulled_new: 0 });
  expect(tools.tasks.size).toBe(2);

  tools.readers.add('zoe');
  expect(await edit('y')).toMatchObject({ code: 'sin_permiso_en_herramienta' });
  // The refused title isn't kept here either, so both sides still say "De Zoe". The task now
  // reports missing permission instead of a missing connection.
  expect((await read()).tasks.flat).toContainEqual(
    expect.objectContaining({
      id,
      title: 'De Zoe',
      externa: expect.objectContaining({ edicion: 'sin_permiso' }),
    }),
  );
});
