/*
 * Tests what people may do with a task that they reach through a shared board, and with its
 * comments. Both helpers work for Ana: one creates tasks over the API, the other writes a board
 * and its share straight into the database. The tests then call as several people and compare the
 * answers. One server and one team serve them all.
 */
import { randomUUID } from 'node:crypto';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { json, sql } from '../database/sql';
import { entity } from '../testing/atlas';
import { openPage, subscribed } from '../testing/realtime';
import { startTestServer, type TestPerson, type TestServer } from '../testing/server';
import { makeTeam, type Team } from '../testing/team';

let server: TestServer;
let team: Team;
beforeAll(async () => {
  server = await startTestServer();
  team = await makeTeam(server);
});
afterAll(() => server.stop());

/**
 * The ids in about link the task to projects, and through such a link it comes to stand on a board
 * made by share.
 */
async function create(title: string, about: number[] = []): Promise<number> {
  const reply = await team.ana.call('create-task', {
    workspace_id: team.workspaceId,
    title,
    related_entities: { projects: about.map((id) => ({ id })) },
  });
  return reply.body.data.id;
}

/** A board of Ana's with the tasks about an entity, shared with Zoe, who is no member. */
async function share(about: number, permission: 'view' | 'edit'): Promise<string> {
  const { db } = server.services;
  const leaf = { id: 'a', tipo: 'project', clave: String(about) };
  // The group wants all of its conditions met, but one with neither kind nor key must not keep
  // tasks out: the first test finds its task on such a board.
  const unset = { id: 'b', tipo: null, clave: null };
  const raiz = { id: 'r', op: 'any', hijos: [{ id: 'g', op: 'all', hijos: [leaf, unset] }] };
  const { id } = await db.one<{ id: string }>(sql`
    insert into boards (workspace_id, owner_id, pref_id, definition)
    values (${team.workspaceId}, ${team.ana.id}, ${`${about}`}, ${json({ condiciones: { raiz } })})
    returning id`);
  await db.run(sql`
    insert into shares (board_id, user_id, permission, shared_by)
    values (${id}, ${team.zoe.id}, ${permission}, ${team.ana.id})`);
  return id;
}

test('a shared board opens its own tasks, as far as it was shared', async () => {
  const [portal, sitio] = await Promise.all(
    ['Portal', 'Sitio'].map((name) => entity(server, team.workspaceId, name, 'project')),
  );
  if (!portal || !sitio) throw new Error('No projects');
  // Each task belongs to one board only: Adentro to the one that Zoe may edit, Afuera to the one
  // that she may only view.
  const [inside, outside] = [await create('Adentro', [portal]), await create('Afuera', [sitio])];
  const [editable, readable] = [await share(portal, 'edit'), await share(sitio, 'view')];

  const change = (person: TestPerson, board_id: string, task_id: number, fields = {}) =>
    person.call('update-board-task', { board_id, task_id, status: 'wip', ...fields });
  expect((await change(team.zoe, editable, inside)).body.data.task).toMatchObject({
    id: inside,
    status: 'wip',
  });
  // In this order: a task that isn't on the board, a board shared only for viewing, a member
  // without the right to write, a stranger, and Zoe going past the board with the ordinary call.
  const refused = [
    await change(team.zoe, editable, outside),
    await change(team.zoe, readable, outside),
    await change(team.vera, editable, inside),
    await change(await server.person('otra'), editable, inside),
    await team.zoe.call('update-task', { task_id: inside, title: 'x' }),
  ];
  // Only the first is a 404: Zoe may edit that board, but the task is not on it.
  expect(refused.map(({ status }) => status)).toEqual([404, 403, 403, 403, 403]);
  // By their numbers a guest would read the names of the whole atlas.
  expect((await change(team.zoe, editable, inside, { assignee_entity_id: sitio })).status).toBe(
    403,
  );
  // The project that the board is about may be named, unlike the other one.
  expect((await change(team.zoe, editable, inside, { assignee_entity_id: portal })).status).toBe(
    200,
  );
  // Deleting is the owner's.
  await change(team.zoe, editable, inside, { deleted: true });
  const mine = { workspace_id: team.workspaceId };
  // What counts is that Ana still finds the task, whatever the guest's call answered.
  const { flat } = (await team.ana.call('get-tasks', mine, 'GET')).body.data.tasks;
  expect(flat.map(({ id }: { id: number }) => id)).toContain(inside);

  // Tries to join the board's private channel as this person, and closes the connection before
  // handing back the status.
  const channel = async (person: TestPerson, board: string) => {
    const page = await openPage(server, person);
    const status = await subscribed(page.channel(`board-${board}`, { config: { private: true } }));
    await page.realtime.disconnect();
    return status;
  };
  // Zoe gets in by her share, though it is only for viewing, and Vera as a member, without any
  // share.
  expect(await Promise.all([team.zoe, team.vera].map((who) => channel(who, readable)))).toEqual([
    'SUBSCRIBED',
    'SUBSCRIBED',
  ]);
  expect(await channel(await server.person('otra'), readable)).toBe('CHANNEL_ERROR');

  const say = (board_id: string | null, task_id: number) =>
    team.zoe.call('manage-task-comments', { action: 'crear', task_id, board_id, cuerpo: 'Hola' });
  // Viewing isn't enough to comment, and without the board Zoe has no right even to the task that
  // she may edit through it.
  const said = [await say(editable, inside), await say(readable, outside), await say(null, inside)];
  expect(said.map(({ status }) => status)).toEqual([200, 403, 403]);
});

test('what a guest writes in a task stands there once, however often it arrives', async () => {
  const obra = await entity(server, team.workspaceId, 'Obra', 'project');
  const task_id = await create('Medir', [obra]);
  const board_id = await share(obra, 'edit');
  // The request id stays the same in both sendings, which marks the second as a repetition and not
  // as a new edit.
  const sent = {
    board_id,
    task_id,
    request_id: randomUUID(),
    description: 'Con metro',
    description_base: '',
  };
  await team.zoe.call('update-board-task', sent);
  // Ana writes on from Zoe's text, so a repetition that was carried out again could undo or double
  // her words.
  const others = { description: 'Con metro y nivel', description_base: 'Con metro' };
  await team.ana.call('update-task', { task_id, ...others });
  // Her page has heard no answer.
  const { body } = await team.zoe.call('update-board-task', sent);
  expect(body.data.task.description).toBe('Con metro y nivel');
});

test('comments tell who wrote them, and only their author deletes them', async () => {
  const task_id = await create('Conversada');
  const comments = (person: TestPerson, fields: Record<string, unknown>) =>
    person.call('manage-task-comments', { task_id, board_id: null, ...fields });
  // Spaces at both ends are cut off, while the line break inside stays.
  const made = await comments(team.ana, { action: 'crear', cuerpo: ' ¿Vamos?\nSí. ' });
  expect(made.body.data.comment).toMatchObject({ cuerpo: '¿Vamos?\nSí.', mio: true, de: 'ana' });
  // No board is named here, so Zoe, who is no member, is refused even the list.
  const [ana, vera, zoe] = await Promise.all(
    [team.ana, team.vera, team.zoe].map((person) => comments(person, { action: 'listar' })),
  );
  expect(ana?.body.data).toMatchObject({ items: [{ mio: true }], puedeEscribir: true });
  expect(vera?.body.data).toMatchObject({ items: [{ mio: false }], puedeEscribir: false });
  expect(zoe?.status).toBe(403);

  const gone = { action: 'borrar', comment_id: made.body.data.comment.id };
  // Bruno tries before Ana deletes. Afterwards a 404 would prove nothing, as the comment would be
  // gone for everybody.
  expect((await team.bruno.call('manage-task-comments', gone)).status).toBe(404);
  expect((await team.ana.call('manage-task-comments', gone)).status).toBe(200);
  expect((await comments(team.ana, { action: 'listar' })).body.data.items).toEqual([]);
});
