import { afterAll, beforeAll, expect, test } from 'vitest';
import { nuevaHoja, nuevoGrupo } from '../../../src/records/conditions';
import type { KnowledgeEntity } from '../../../src/records/entity';
import { sql } from '../../database/sql';
import { entity } from '../../testing/atlas';
import { listenTo, openPage } from '../../testing/realtime';
import { startTestServer, type TestPerson, type TestServer } from '../../testing/server';
import { makeTeam, type Team } from '../../testing/team';

let server: TestServer;
let team: Team;
let own: string;
beforeAll(async () => {
  server = await startTestServer();
  team = await makeTeam(server);
  own = (await team.zoe.call('create-workspace', { name: 'De Zoe' })).body.data.id;
});
afterAll(() => server.stop());

const boards = async (person: TestPerson, action: string, fields: object = {}) => {
  const { status, body } = await person.call('manage-boards', { action, ...fields });
  return { status, ...body };
};
const share = async (boardId: string, fields: object) => {
  const board = { action: 'share', recurso: 'board', recurso_id: boardId };
  const { status, body } = await team.ana.call('manage-shares', { ...board, ...fields });
  return { status, ...body };
};
const create = (title: string, about: number[] = []) =>
  team.ana.call('create-task', {
    workspace_id: team.workspaceId,
    title,
    related_entities: { projects: about.map((id) => ({ id })) },
  });
const project = (name: string) => entity(server, team.workspaceId, name, 'project');
const about = (...ids: number[]) => ({
  raiz: nuevoGrupo(
    'all',
    ids.map((id) => nuevaHoja('project', `${id}`)),
  ),
});
const titles = ({ data }: { data: { tasks: { flat: { title: string }[] } } }) =>
  data.tasks.flat.map(({ title }) => title).sort();

test('a shared board is a live rule and nothing more', async () => {
  const { ana, bruno, zoe, workspaceId } = team;
  const [portal, sitio] = [await project('Portal'), await project('Sitio')];
  await create('Del portal', [portal]);
  await create('De los dos', [portal, sitio]);
  await create('De nadie');
  const tablero = { id: 'tablero-1', nombre: 'Portal', condiciones: about(portal) };
  const saved = await boards(ana, 'save', { workspace_id: workspaceId, tablero });
  const board = { board_id: saved.data.board_id };
  expect((await boards(zoe, 'tasks', board)).status).toBe(403);
  expect((await share(board.board_id, { email: zoe.email, permission: 'view' })).status).toBe(200);

  const received = (await zoe.call('get-shares', { action: 'with_me' }, 'GET')).body.data;
  expect(received).toMatchObject([{ nombre: 'Portal', workspace_id: null, permission: 'view' }]);
  expect(received[0].definicion).not.toHaveProperty('id');
  const place = { recurso: 'board', recurso_id: board.board_id, workspace_id: own };
  expect((await zoe.call('manage-shares', { action: 'place', ...place })).status).toBe(200);

  const seen = await boards(zoe, 'tasks', board);
  expect(titles(seen)).toEqual(['De los dos', 'Del portal']);
  expect(seen.data.tasks.flat[0].read_only).toBe(true);
  expect(
    seen.data.entidades.map((each: { canonical_name: string }) => each.canonical_name),
  ).toEqual(['Portal', 'Sitio']);
  expect((await boards(zoe, 'create_task', { ...board, title: 'x' })).status).toBe(403);

  const heard = await listenTo(await openPage(server, zoe), `board-${board.board_id}`);
  await create('Otra del portal', [portal]);
  await expect.poll(() => heard).toMatchObject([{ event: 'cambio' }]);
  expect(titles(await boards(zoe, 'tasks', board))).toContain('Otra del portal');

  // What somebody adds there stays there, whatever it takes to be let in.
  await share(board.board_id, { user_id: zoe.id, permission: 'edit' });
  const narrower = { ...tablero, condiciones: about(portal, sitio) };
  expect((await boards(bruno, 'save', { ...board, tablero: narrower })).status).toBe(403);
  await boards(ana, 'save', { ...board, tablero: narrower });
  const made = await boards(zoe, 'create_task', { ...board, title: 'De Zoe', status: 'wip' });
  expect(made.data).toMatchObject({
    title: 'De Zoe',
    status: 'wip',
    source_type: 'board',
    workspace_id: workspaceId,
  });
  expect(titles(await boards(zoe, 'tasks', board))).toEqual(['De Zoe', 'De los dos']);

  // What a guest has closed can be opened again.
  const move = (status: string) =>
    zoe.call('update-board-task', { ...board, task_id: made.data.id, status });
  expect((await move('completed')).status).toBe(200);
  expect(titles(await boards(zoe, 'tasks', board))).toContain('De Zoe');
  expect((await move('wip')).status).toBe(200);

  // An entity that becomes part of another one is that one here, too.
  const web = await project('Web');
  const merged = { workspace_id: workspaceId, source_id: sitio, target_id: web };
  expect((await ana.call('merge-knowledge-entities', merged)).status).toBe(200);
  expect(titles(await boards(zoe, 'tasks', board))).toEqual(['De Zoe', 'De los dos']);

  // Without its conditions it would show everything: its guests keep the old ones.
  const open = { ...tablero, condiciones: about() };
  const refused = await boards(ana, 'save', { ...board, tablero: open });
  expect([refused.status, refused.code]).toEqual([409, 'sin_alcance']);
  expect(titles(await boards(zoe, 'tasks', board))).toEqual(['De Zoe', 'De los dos']);
  const mine = await boards(ana, 'own', { workspace_id: workspaceId });
  const known = { pref_id: 'tablero-1', ...board, nombre: 'Portal', colaboradores: 1, teams: [] };
  expect(mine.data).toEqual([
    { ...known, gente: [{ user_id: zoe.id, email: zoe.email, permission: 'edit' }] },
  ]);

  await server.services.db.run(sql`
    update workspace_members set role = 'viewer' where user_id = ${ana.id}`);
  expect((await boards(zoe, 'create_task', { ...board, title: 'x' })).status).toBe(403);
  expect((await boards(zoe, 'tasks', board)).status).toBe(200);
  await server.services.db.run(sql`
    update workspace_members set role = 'owner' where user_id = ${ana.id}`);
  await boards(ana, 'delete', board);
  expect((await boards(zoe, 'tasks', board)).status).toBe(404);
});

test('a board asks its owner once before it shows everything, or what lives in other tools', async () => {
  const { ana, bruno, zoe, workspaceId } = team;
  const obra = await project('Obra');
  const { id } = (await create('En Jira', [obra])).body.data;
  await server.services.db.run(sql`
    update tasks set outside = '{"jira_issue": {"key": "A-1"}}' where id = ${id}`);
  const tablero = { id: 'tablero-2', nombre: 'Todo' };
  const { data: board } = await boards(ana, 'save', { workspace_id: workspaceId, tablero });
  const to = { email: zoe.email };

  expect((await share(board.board_id, to)).code).toBe('sin_alcance');
  const asked = await share(board.board_id, { ...to, confirmar_todo: true });
  expect(asked).toMatchObject({
    code: 'con_externas',
    resumen: { jira: 1, herramientas: ['jira'] },
  });
  const agreed = { confirmar_todo: true, confirmar_externas: true };
  expect((await share(board.board_id, { ...to, ...agreed })).status).toBe(200);
  // From now on nobody asks again, whoever it is shared with and however it changes.
  expect((await share(board.board_id, { email: bruno.email })).status).toBe(200);
  expect((await share(board.board_id, { ...to, permission: 'view' })).status).toBe(200);
  expect((await boards(ana, 'save', { ...board, tablero })).status).toBe(200);

  await share(board.board_id, { ...to, permission: 'edit' });
  const change = { ...board, task_id: id, title: 'x' };
  expect((await zoe.call('update-board-task', change)).status).toBe(403);
  expect(titles(await boards(zoe, 'tasks', board))).toContain('En Jira');
  const summary = await boards(ana, 'decide', { ...board, sin_externas: true });
  expect(summary.data).toMatchObject({ hay: true, sinExternas: true });
  expect(titles(await boards(zoe, 'tasks', board))).not.toContain('En Jira');

  // That yes was for a board without conditions; once it had some, it is asked for anew.
  await boards(ana, 'save', { ...board, tablero: { ...tablero, condiciones: about(obra) } });
  expect((await boards(ana, 'save', { ...board, tablero })).code).toBe('sin_alcance');
});

test('a board reaches a colleague of its workspace, too, and its owner never', async () => {
  const { ana, bruno, vera, workspaceId } = team;
  await create('Para todos', [await project('Feria')]);
  const tablero = { id: 'tablero-3', nombre: 'De Ana' };
  const { data: board } = await boards(ana, 'save', { workspace_id: workspaceId, tablero });
  const told = await listenTo(await openPage(server, bruno), `user-notify-${bruno.id}`);
  const yes = { confirmar_todo: true, confirmar_externas: true };
  const { collaborator } = await share(board.board_id, { email: bruno.email, ...yes });
  expect(collaborator.acepto).toBe(false);
  await expect.poll(() => told).toMatchObject([{ event: 'board-shared' }]);

  // Given again after it was taken away, it is news again, wherever he had put it.
  const thing = { recurso: 'board', recurso_id: board.board_id };
  await bruno.call('manage-shares', { action: 'place', ...thing, workspace_id: workspaceId });
  await ana.call('manage-shares', { action: 'unshare', ...thing, user_id: bruno.id });
  await share(board.board_id, { email: bruno.email, ...yes });
  const gifts = () => told.filter(({ event }) => event === 'board-shared');
  await expect.poll(gifts).toHaveLength(2);

  const group = await ana.call('manage-teams', { action: 'create', nombre: 'Feria' });
  const team_id = group.body.data.team.id;
  for (const { email } of [vera, ana]) {
    await ana.call('manage-teams', { action: 'set_member', team_id, email, permission: 'view' });
  }
  await share(board.board_id, { team_id, ...yes });
  const namesOf = async (person: TestPerson) =>
    (await person.call('get-shares', { action: 'with_me' }, 'GET')).body.data.map(
      ({ nombre }: { nombre: string }) => nombre,
    );
  expect(await Promise.all([bruno, vera, ana].map(namesOf))).toEqual([
    expect.arrayContaining(['De Ana']),
    ['De Ana'],
    [],
  ]);
});

test('guests of a board see nothing of what becomes one with its project, unless somebody was told', async () => {
  const { ana, bruno, zoe, workspaceId: workspace_id } = team;
  const [web, stock] = [await project('Web de Vega'), await project('Inventario de Molinos')];
  await create('Portada', [web]);
  await create('Precios de costo', [stock]);
  const tablero = { id: 'vega', nombre: 'Vega', condiciones: about(web) };
  const { board_id } = (await boards(ana, 'save', { workspace_id, tablero })).data;
  await share(board_id, { email: zoe.email, permission: 'edit' });
  const seen = async () => titles(await boards(zoe, 'tasks', { board_id }));
  const statusOf = async (name: string, fields: object, method = 'POST') =>
    (await ana.call(name, { workspace_id, ...fields }, method)).status;
  const merge = (guests?: string[]) =>
    statusOf('merge-knowledge-entities', {
      source_id: stock,
      target_id: web,
      account: null,
      guests,
    });

  // Whoever looks is told of them, and may tell the server that they were.
  const { data } = (
    await ana.call('get-knowledge', { workspace_id, ids: `${web},${stock}` }, 'GET')
  ).body;
  expect(data.map(({ invitados }: { invitados?: string[] }) => invitados)).toEqual([
    undefined,
    [zoe.email],
  ]);
  const taken = { id: stock, canonical_name: 'Web de Vega' };
  expect(await statusOf('update-knowledge-entity', taken, 'PATCH')).toBe(409);
  expect([await merge(), await merge([])]).toEqual([409, 409]);

  // Nobody can be asked when the atlas is read: the member keeps their address beside the name.
  const person = await entity(server, workspace_id, 'Bruno Paz');
  await create('Sueldo de Bruno', [person]);
  const ownOfBruno = async (): Promise<KnowledgeEntity> => {
    const { body } = await bruno.call('get-knowledge', { workspace_id }, 'GET');
    return body.data.find(({ es_yo }: KnowledgeEntity) => es_yo);
  };
  const ofBruno = { ...tablero, condiciones: about(Number((await ownOfBruno()).id)) };
  await boards(ana, 'save', { board_id, tablero: ofBruno });
  await bruno.call('update-user-profile', { full_name: 'Bruno Paz' }, 'PUT');
  expect((await ownOfBruno()).canonical_name).toBe(`Bruno Paz (${bruno.email})`);
  expect(await seen()).toEqual([]);
  await boards(ana, 'save', { board_id, tablero });

  // From the trash it can be asked, and the refusal says what.
  await statusOf('delete-knowledge-entity', { id: stock }, 'DELETE');
  await statusOf(
    'update-knowledge-entity',
    { id: web, canonical_name: 'Inventario de Molinos' },
    'PATCH',
  );
  const back = { action: 'restore', type: 'entity', id: stock };
  const asked = (await ana.call('manage-trash', back)).body;
  expect(asked).toMatchObject({ code: 'sin_avisar', account: null, guests: [zoe.email] });
  expect(await seen()).toEqual(['Portada']);
  const { account, guests } = asked;
  expect((await ana.call('manage-trash', { ...back, account, guests })).status).toBe(200);
  expect(await seen()).toEqual(['Portada', 'Precios de costo']);
});
