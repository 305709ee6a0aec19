import { afterAll, beforeAll, expect, test } from 'vitest';
import { sql } from '../database/sql';
import { recapMaterial } from '../recaps/material';
import { tagRecap } from '../recaps/tagging';
import { removeDiscarded } from '../storage/cleaning';
import { entity } from '../testing/atlas';
import { startTestServer, type TestPerson, type TestServer } from '../testing/server';
import { changesOf, makeTeam, type Team } from '../testing/team';
import { signedFor, upload } from '../testing/uploads';

let server: TestServer;
/** Ana and Bruno work here. */
let team: Team;
/** Ana works here with Zoe, who knows nothing of the other workspace. */
let client: string;

beforeAll(async () => {
  server = await startTestServer();
  team = await makeTeam(server);
  const { body } = await team.ana.call('create-workspace', { name: 'Cliente' });
  client = body.data.id;
  await addMember(team.zoe.id, 'editor');
  await addMember(team.bruno.id, 'viewer');
});
afterAll(() => server.stop());

const addMember = (userId: string, role: string, workspaceId = client) =>
  server.services.db.run(sql`
    insert into workspace_members (workspace_id, user_id, role)
    values (${workspaceId}, ${userId}, ${role})`);

async function call(name: string, input: object, method?: string) {
  const { status, body } = await team.ana.call(name, { ...input }, method);
  expect([status, body.error]).toEqual([200, undefined]);
  return body.data;
}
const make = async (name: string, fields: object): Promise<number> =>
  (await call(name, { workspace_id: team.workspaceId, ...fields })).id;
const move = (tipo: string, id: number, to = client) =>
  call('move-to-workspace', { tipo, id, workspace_id: to });
const listed = async (workspace_id: string) => {
  const documents = await call('get-documents-with-associations', { workspace_id }, 'GET');
  const meetings = await call('get-meetings', { workspace_id, light: 1 }, 'GET');
  return [...documents, ...meetings].map(({ name }) => name).sort();
};

test('a folder goes with everything in it, and its pictures open where it went', async () => {
  const picture = await upload(server, team.ana, team.workspaceId);
  const content = `<p>Hola</p><img src="${picture.url}">`;
  const folder = await make('create-document', { name: 'Acme', content });
  const inside = await make('create-document', { name: 'Anexo', parent_document_id: folder });
  await make('create-meeting', { name: 'Semanal', parent_document_id: inside });
  await make('create-document', { name: 'Copia', content });
  await call('manage-publications', { action: 'publish', kind: 'document', id: folder });
  const slug = (await call('manage-publications', { action: 'get', kind: 'document', id: folder }))
    .slug;
  await call('document-yjs', { action: 'claim', entity_type: 'document', entity_id: inside });
  const changes = changesOf(server, client);

  await move('document', folder);
  expect(await listed(team.workspaceId)).toEqual(['Copia']);
  expect(await listed(client)).toEqual(['Acme', 'Anexo', 'Semanal']);
  expect(changes.map(({ tabla, op }) => `${tabla} ${op}`)).toEqual([
    ...['documents INSERT', 'meetings INSERT'],
  ]);
  expect(await signedFor(team.zoe, team.workspaceId, picture.url)).toContain('token=');
  expect((await server.call('get-shared-document', { slug }, 'GET')).body.signed).toHaveProperty([
    picture.url,
  ]);
  const { db } = server.services;
  expect(
    await db.many(sql`
      select workspace_id from coedited_states
      union select workspace_id from publications`),
  ).toEqual([{ workspace_id: client }]);
});

test('each finds an item where it belongs, or where they have put what was shared with them', async () => {
  const folder = await make('create-document', { name: 'Obra' });
  const inside = { parent_document_id: await make('create-document', { name: 'Visitas' }) };
  await call(
    'update-document',
    { id: inside.parent_document_id, parent_document_id: folder },
    'PUT',
  );
  const recap = await make('create-meeting', { name: 'Martes', ...inside });
  const found = async ({ call }: TestPerson) =>
    (await call('get-item-workspaces', { tipo: 'recap', id: recap }, 'GET')).body.data;
  const { ana, zoe, workspaceId } = team;

  const given = { recurso: 'document', recurso_id: folder };
  await call('manage-shares', { action: 'share', ...given, email: zoe.email, include_tree: true });
  expect([await found(ana), await found(zoe)]).toEqual([[workspaceId], []]);
  await zoe.call('manage-shares', { action: 'place', ...given, workspace_id: client });
  expect(await found(zoe)).toEqual([client]);
  await addMember(zoe.id, 'viewer', workspaceId);
  expect(await found(zoe)).toEqual([workspaceId, client]);

  await move('document', folder);
  expect([await found(ana), await found(team.vera)]).toEqual([[client], []]);
  await server.services.db.run(sql`
    delete from workspace_members where workspace_id = ${workspaceId} and user_id = ${zoe.id}`);
});

test('the pages of projects and people are found by what their addresses say', async () => {
  const { ana, zoe, workspaceId } = team;
  const projectId = await entity(server, workspaceId, 'Portal Norte');
  const list = { workspace_id: workspaceId, name: 'Lista', entity_ids: [projectId] };
  const watchlist = (await ana.call('save-watchlist', list)).body.data;
  const found = async ({ call }: TestPerson, tipo: string, id: string | number) =>
    (await call('get-item-workspaces', { tipo, id }, 'GET')).body.data;
  expect(await found(ana, 'entidad', 'portal norte')).toEqual([workspaceId]);
  expect(await found(ana, 'workstream', projectId)).toEqual([workspaceId]);
  expect(await found(ana, 'workstream', -watchlist.id)).toEqual([workspaceId]);
  expect(await found(zoe, 'entidad', 'Portal Norte')).toEqual([]);
});

test('what was deleted from a folder stays when it leaves, and comes back loose', async () => {
  const { workspaceId } = team;
  const folder = await make('create-document', { name: 'Carpeta' });
  const inside = { parent_document_id: folder };
  const salaries = await make('create-document', { name: 'Sueldos', ...inside });
  const loose = await make('create-meeting', { name: 'Suelta', parent_document_id: salaries });
  const recap = await make('create-meeting', { name: 'Borrada', ...inside });
  await call('delete-document', { id: salaries }, 'DELETE');
  await call('delete-meeting', { id: recap }, 'DELETE');

  await move('document', folder);
  const trash = await call('manage-trash', { action: 'list', workspace_id: client });
  expect([trash.documents, trash.meetings]).toEqual([[], []]);
  await call('manage-trash', { action: 'restore', type: 'document', id: salaries });
  await call('manage-trash', { action: 'restore', type: 'meeting', id: recap });
  const { db } = server.services;
  expect(
    await db.many(sql`
      select name, parent_document_id from documents where id = ${salaries} and workspace_id = ${workspaceId}
      union all
      select name, parent_document_id from meetings
      where id = any(${[loose, recap]}) and workspace_id = ${workspaceId} order by name`),
  ).toEqual([
    { name: 'Borrada', parent_document_id: null },
    { name: 'Sueldos', parent_document_id: null },
    { name: 'Suelta', parent_document_id: salaries },
  ]);
});

test('a screenshot takes its picture along, whatever its words begin with', async () => {
  const { url: image_url } = await upload(server, team.ana, team.workspaceId);
  const clip = { source: 'captura', title: 'Tablero', image_url, clip_mode: 'article' };
  await move('clip', await make('save-web-clip', { ...clip, content_md: 'ventas de junio' }));
  expect(await signedFor(team.zoe, team.workspaceId, image_url)).toContain('token=');
  expect(await signedFor(team.vera, team.workspaceId, image_url)).toBeUndefined();
});

test('a recap takes its tasks along, and knows its people by name in the other atlas', async () => {
  const { workspaceId } = team;
  const here = await entity(server, workspaceId, 'Acme', 'organization');
  await entity(server, workspaceId, 'Beta', 'project');
  const there = await entity(server, client, 'Acme', 'organization');
  const user_notes = '<p>✅ Mandar la propuesta a Acme</p><p>✅ Llamar a Beta</p>';
  const recap = await make('create-meeting', { name: 'Con Acme', user_notes });
  const other = await make('create-task', { title: 'Otra' });
  await call('extract-recap-actionables', { meeting_id: recap });
  await call('associate-item-entity', {
    workspace_id: workspaceId,
    tipo: 'recap',
    id: recap,
    entity_id: here,
  });
  const leftovers = () => call('get-recap-leftovers', { meeting_id: recap }, 'GET');
  const [first, second] = (await leftovers()).rows;
  await call('accept-action-item', { actionable_id: first.actionable_id });
  await server.services.db.run(sql`
    update action_items set accepted = true, task_id = ${other} where id = ${second.actionable_id}`);
  // Somebody had chosen a list of ClickUp for it, which the other workspace doesn't have.
  await server.services.db.run(sql`
    update tasks set outside = '{"clickup_target_list_id": "11"}' where source_meeting_id = ${recap}`);

  await move('recap', recap);
  const { rows } = await leftovers();
  expect(rows).toMatchObject([
    { accepted: true, org: { id: there } },
    { accepted: false, task_id: null, project: null },
  ]);
  const tasks = await call('get-tasks', { workspace_id: client }, 'GET');
  expect(JSON.stringify(tasks)).toContain('Mandar la propuesta');
  expect(JSON.stringify(tasks)).not.toContain('clickup_target');
  const tagged = await call('get-meeting-entities', { workspace_id: client });
  expect(tagged.items).toEqual([
    { meeting_id: recap, id: there, type: 'organization', name: 'Acme' },
  ]);
});

test('nobody from outside sees what is filed under their name in the other atlas', async () => {
  const { workspaceId, ana } = team;
  const { db } = server.services;
  const pedro = await server.person('pedro');
  const own = (await pedro.call('create-workspace', { name: 'De Pedro' })).body.data.id;
  const [here, there] = [
    await entity(server, workspaceId, 'Pedro Alvarez'),
    await entity(server, client, 'Pedro Alvarez'),
  ];
  const link = { action: 'invite', workspace_id: client, entity_id: there, permission: 'view' };
  await ana.call('link-entity-user', { ...link, email: pedro.email });
  await pedro.call('link-entity-user', { action: 'accept', entity_id: there, workspace_id: own });
  const readsMoved = async () => {
    const id = await make('create-document', { name: 'De otro Pedro' });
    const filed = { workspace_id: workspaceId, document_id: id, knowledge_entity_id: here };
    await call('associate-document-entity', filed);
    await move('document', id);
    return (await pedro.call('get-document', { id }, 'GET')).status;
  };
  expect(await readsMoved()).toBe(403);
  await db.run(sql`update knowledge_entities set linked_email = ${pedro.email} where id = ${here}`);
  expect(await readsMoved()).toBe(200);
});

test('it takes the right to write in both workspaces', async () => {
  const { bruno, zoe, ana } = team;
  const document = await make('create-document', { name: 'Quieto' });
  const tries = [bruno, zoe].map((person) =>
    person.call('move-to-workspace', { tipo: 'document', id: document, workspace_id: client }),
  );
  expect((await Promise.all(tries)).map(({ status }) => status)).toEqual([403, 403]);
  const nowhere = { tipo: 'document', id: document, workspace_id: 'nowhere' };
  expect((await ana.call('move-to-workspace', nowhere)).status).toBe(403);
  expect(await listed(team.workspaceId)).toContain('Quieto');
});

test('who stays behind no longer opens the pictures that left, except those still shown there', async () => {
  const [gone, shared] = [
    await upload(server, team.ana, team.workspaceId),
    await upload(server, team.ana, team.workspaceId),
  ];
  const content = `<img src="${gone.url}"><img src="${shared.url}">`;
  const leaving = await make('create-document', { name: 'Se va', content });
  await make('create-document', { name: 'Queda', content: `<img src="${shared.url}">` });
  expect(await signedFor(team.vera, team.workspaceId, gone.url)).toContain('token=');

  await move('document', leaving);
  // Not even where somebody who doesn't see them writes their addresses into another text.
  const { id: pia, ...person } = await server.person('pia');
  await server.services.db.run(sql`
    insert into workspace_members (workspace_id, user_id, role) values (${team.workspaceId}, ${pia}, 'editor')`);
  const other = { workspace_id: team.workspaceId, name: 'Otra', content };
  expect((await person.call('create-document', other)).status).toBe(200);
  expect(await signedFor(team.vera, team.workspaceId, gone.url)).toBeUndefined();
  expect(await signedFor(team.vera, team.workspaceId, shared.url)).toContain('token=');
  expect(await signedFor(team.zoe, team.workspaceId, gone.url)).toContain('token=');
  expect(await signedFor(team.zoe, team.workspaceId, shared.url)).toContain('token=');
});

test('a file that is deleted in one workspace stays in the other that shows it', async () => {
  const { path, url } = await upload(server, team.ana, team.workspaceId);
  const attachedTo = async (name: string) => {
    const document_id = await make('create-document', { name });
    const file = { document_id, file_name: 'Plan.txt', file_path: path, file_url: url };
    return { document_id, file_id: await make('register-document-file', file) };
  };
  const [leaving, staying] = [await attachedTo('Se lo lleva'), await attachedTo('Se queda')];
  await move('document', leaving.document_id);
  await call('delete-document-file', { file_id: staying.file_id });
  const address = await signedFor(team.zoe, team.workspaceId, url);
  expect((await fetch(address ?? '')).status).toBe(200);
  expect(await signedFor(team.vera, team.workspaceId, url)).toBeUndefined();
});

test('a copy keeps its pictures when the workspace that they came from is deleted', async () => {
  const workspace_id = (await call('create-workspace', { name: 'Viejo' })).id;
  const picture = await upload(server, team.ana, workspace_id);
  const content = `<img src="${picture.url}">`;
  await call('create-document', { workspace_id, name: 'Original', content });
  const { id } = await call('create-document', { workspace_id, name: 'Copia', content });
  await move('document', id, team.workspaceId);
  await call('delete-workspace', { workspace_id }, 'DELETE');
  await removeDiscarded(server.services);
  const address = await signedFor(team.bruno, workspace_id, picture.url);
  expect((await fetch(address ?? '')).status).toBe(200);
});

test('what is put into a folder while it leaves goes along or is refused', async () => {
  const inside = async () => {
    const folder = await make('create-document', { name: 'Se va' });
    const below = await make('create-document', { name: 'Abajo', parent_document_id: folder });
    const fields = { workspace_id: team.workspaceId, name: 'Tarde', parent_document_id: below };
    const fill = () => team.ana.call('create-document', fields);
    await Promise.all([fill(), fill(), move('document', folder), fill(), fill()]);
  };
  for (let round = 0; round < 5; round += 1) await inside();
  const apart = await server.services.db.ids(sql`
    select item.id from documents item join documents folder on folder.id = item.parent_document_id
    where item.workspace_id <> folder.workspace_id`);
  expect(apart).toEqual([]);
});

test('what is tied to a recap while it leaves is of the atlas where it is then', async () => {
  const { db } = server.services;
  const { workspaceId } = team;
  const here = await entity(server, workspaceId, 'Gamma', 'project');
  const recap = await make('create-meeting', { user_notes: '<p>Hablamos de Gamma</p>' });
  const strays = () =>
    db.ids(sql`
      select entity_id as id from meeting_entities join meetings on meetings.id = meeting_id
      join knowledge_entities entity on entity.id = entity_id
      where meeting_id = ${recap} and entity.workspace_id <> meetings.workspace_id`);

  // A model may take minutes to say what a recap is about.
  const read = await recapMaterial(db, recap);
  await move('recap', recap);
  await expect(db.transaction((inside) => tagRecap(inside, read))).rejects.toThrow('meanwhile');
  expect(await strays()).toEqual([]);

  // What earlier versions tied to both doesn't keep a recap from moving.
  const there = await entity(server, client, 'Gamma', 'project');
  await db.run(sql`
    insert into meeting_entities (meeting_id, entity_id) values (${recap}, ${here}), (${recap}, ${there})
    on conflict do nothing`);
  await move('recap', recap, workspaceId);
  expect(await strays()).toEqual([]);

  const tie = { tipo: 'recap', id: recap, workspace_id: workspaceId, entity_id: here };
  for (const to of [workspaceId, client, workspaceId, client, workspaceId, client]) {
    await Promise.all([move('recap', recap, to), team.ana.call('associate-item-entity', tie)]);
    expect(await strays()).toEqual([]);
  }
});
