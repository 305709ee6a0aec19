import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { sql } from '../../database/sql';
import { newsOf } from '../../testing/news';
import { lettersTo } from '../../testing/outbox';
import { listenTo, openPage } from '../../testing/realtime';
import { startTestServer, type TestPerson, type TestServer } from '../../testing/server';
import { makeTeam, type Team } from '../../testing/team';

let server: TestServer;
let team: Team;
/** Where Zoe, who isn't in the team's workspace, keeps her own things. */
let own: string;
beforeAll(async () => {
  server = await startTestServer({ channelCheckSeconds: 600 });
});
afterAll(() => server.stop());
beforeEach(async () => {
  team = await makeTeam(server);
  own = (await team.zoe.call('create-workspace', { name: 'De Zoe' })).body.data.id;
});

const create = async (name: string, fields: object = {}): Promise<number> => {
  const given = { workspace_id: team.workspaceId, ...fields };
  return (await team.ana.call(name, given)).body.data.id;
};
const shares = async (person: TestPerson, action: string, fields: object = {}) => {
  const { status, body } = await person.call('manage-shares', { action, ...fields });
  return { status, ...body };
};
const teams = async (person: TestPerson, action: string, fields: object = {}) => {
  const { status, body } = await person.call('manage-teams', { action, ...fields });
  return { status, ...body };
};
const list = async (person: TestPerson, action: string, fields: object = {}) =>
  (await person.call('get-shares', { action, ...fields }, 'GET')).body.data;
const asDocument = (id: number) => ({ recurso: 'document', recurso_id: id });
const treeOfZoe = async () =>
  (await team.zoe.call('get-documents-with-associations', { workspace_id: own }, 'GET')).body.data;

test('a team is a cap, a tree and a way out', async () => {
  const { ana, zoe } = team;
  const folder = await create('create-document', { name: 'Obra' });
  const inside = await create('create-document', { name: 'Plano', parent_document_id: folder });
  await create('create-meeting', { name: 'Visita', parent_document_id: inside });
  await create('create-canvas', { name: 'Croquis', parent_document_id: folder });
  const clip = await create('save-web-clip', { source: 'captura', title: 'Cartel' });
  await ana.call('update-web-clip', { clip_id: clip, parent_document_id: folder });
  const read = async () => (await zoe.call('get-web-clip', { clip_id: clip })).status;
  const { data } = await teams(ana, 'create', { nombre: ' Obra ' });
  const mine = { team_id: data.team.id };
  const news = newsOf(server, zoe);
  await teams(ana, 'set_member', { ...mine, email: zoe.email, permission: 'view' });
  const shared = { ...asDocument(folder), ...mine, permission: 'edit', include_tree: true };
  expect((await shares(ana, 'share', shared)).status).toBe(200);

  // Her team's cap holds whatever the document was shared for.
  await vi.waitFor(() => expect(news.map(({ event }) => event)).toContain('doc-shared'));
  expect(news.at(-1)?.payload).toMatchObject({ document_id: folder, permission: 'view' });
  await vi.waitFor(async () => {
    expect((await lettersTo(server, zoe.email)).at(-1)).toContain(`shared_doc=${folder}`);
  });
  const pending = (await list(zoe, 'pending')).para_vos;
  expect(pending).toMatchObject([{ nombre: 'Obra', de: 'ana', directo: false }]);
  expect(await treeOfZoe()).toEqual([]);
  expect(await list(zoe, 'trees')).toMatchObject({
    documents: [{ name: 'Obra' }, { name: 'Plano', parent_document_id: folder }],
    meetings: [{ name: 'Visita' }],
  });
  const home = (await zoe.call('create-document', { workspace_id: own, name: 'Casa' })).body.data
    .id;
  const place = { ...asDocument(folder), workspace_id: own, parent_document_id: home, order: 3 };
  expect((await shares(zoe, 'place', place)).status).toBe(200);

  const placed = expect.objectContaining({ id: folder, parent_document_id: home, order: 3 });
  const write = (name: string) => zoe.call('update-document', { id: inside, name }, 'PUT');
  expect(await treeOfZoe()).toContainEqual(placed);
  expect(await list(zoe, 'tree', { workspace_id: own })).toMatchObject({
    meetings: [{ name: 'Visita', shared_permission: 'view' }],
    canvases: [{ name: 'Croquis' }],
    clips: [{ title: 'Cartel' }],
  });
  expect([(await write('x')).status, await read()]).toEqual([403, 200]);

  const change = { ...mine, user_id: zoe.id, permission: 'edit' };
  await teams(ana, 'set_member', change);
  expect((await write('Planta')).status).toBe(200);

  const channel = `yjs-document-${inside}`;
  const heard = await listenTo(await openPage(server, zoe), channel);
  const say = (n: number) => server.services.channels.broadcast(channel, 'update', { n });
  say(1);
  await vi.waitFor(() => expect(heard).toHaveLength(1));
  await teams(ana, 'remove_member', { ...mine, user_id: zoe.id });
  expect([(await write('x')).status, await read()]).toEqual([403, 403]);
  expect(await treeOfZoe()).toMatchObject([{ name: 'Casa' }]);
  await vi.waitFor(async () => {
    const before = heard.length;
    say(2);
    await new Promise((resolve) => setTimeout(resolve, 50));
    expect(heard).toHaveLength(before);
  });

  // Taken back: it is in the same place, and nobody is told of a gift again.
  const letters = (await lettersTo(server, zoe.email)).length;
  news.length = 0;
  await teams(ana, 'set_member', change);
  expect(await treeOfZoe()).toContainEqual(placed);
  expect((await list(zoe, 'pending')).para_vos).toEqual([]);
  expect(news.map(({ event }) => event)).toEqual(['shares-changed']);
  expect(await lettersTo(server, zoe.email)).toHaveLength(letters);
});

test('two ways in are two ways to take away', async () => {
  const { ana, zoe } = team;
  const id = await create('create-document', { name: 'Plan' });
  const { data } = await teams(ana, 'create', { nombre: 'Amigos' });
  await shares(ana, 'share', { ...asDocument(id), team_id: data.team.id, permission: 'view' });
  await teams(ana, 'set_member', { team_id: data.team.id, email: zoe.email });
  const { collaborator } = await shares(ana, 'share', { ...asDocument(id), email: zoe.email });
  expect(collaborator).toMatchObject({ permission: 'edit', tambien_por_team: true, acepto: false });

  const read = async () => (await zoe.call('get-document', { id }, 'GET')).status;
  const person = { ...asDocument(id), user_id: zoe.id };
  expect((await shares(zoe, 'leave', asDocument(id))).code).toBe('por_team');
  expect((await shares(ana, 'unshare', person)).sigue_por_team).toBe(true);
  expect(await read()).toBe(200);
  expect(await list(ana, 'people')).toMatchObject([
    { email: zoe.email, items: [{ directo: false, via_teams: [{ nombre: 'Amigos' }] }] },
  ]);
  await shares(ana, 'revoke_all', { user_id: zoe.id });
  expect(await read()).toBe(403);
  expect(await list(ana, 'people')).toEqual([]);
});

test('another permission is no gift again', async () => {
  const { ana, zoe } = team;
  const id = await create('create-document', { name: 'Plan' });
  const news = newsOf(server, zoe);
  for (const permission of ['view', 'edit', 'view']) {
    await shares(ana, 'share', { ...asDocument(id), email: zoe.email, permission });
  }
  const told = () => news.map(({ event }) => event);
  await vi.waitFor(() =>
    expect(told()).toEqual(['doc-shared', 'shares-changed', 'shares-changed']),
  );
  await vi.waitFor(async () => expect(await lettersTo(server, zoe.email)).toHaveLength(1));
});

test('nobody lets others have more than they have, nor changes what somebody else gave', async () => {
  const { ana, vera, zoe } = team;
  const [eva, leo] = [await server.person('eva'), await server.person('leo')];
  const recap = await create('create-meeting', { name: 'Reunión' });
  const thing = { recurso: 'meeting', recurso_id: `${recap}` };
  const give = (from: TestPerson, to: TestPerson, permission = 'edit') =>
    shares(from, 'share', { ...thing, email: to.email, permission });
  const statuses = async (...replies: Promise<{ status: number }>[]) =>
    (await Promise.all(replies)).map(({ status }) => status);

  // A reader of the workspace manages nothing in it; a stranger doesn't even know who has it.
  expect(await statuses(give(vera, zoe), give(zoe, eva), shares(zoe, 'people', thing))).toEqual([
    403, 403, 403,
  ]);
  await give(ana, zoe);
  await give(ana, leo, 'view');
  expect(await statuses(give(leo, eva), give(zoe, eva, 'view'), give(zoe, leo))).toEqual([
    403, 200, 403,
  ]);
  const people = await shares(zoe, 'people', thing);
  expect(people.items).toMatchObject([
    { email: zoe.email, es_mio: false },
    { email: leo.email, es_mio: false },
    { email: eva.email, es_mio: true },
  ]);
  const take = (from: TestPerson, { id }: TestPerson) =>
    shares(from, 'unshare', { ...thing, user_id: id });
  expect(await statuses(take(zoe, leo), take(zoe, eva), take(ana, leo))).toEqual([403, 200, 200]);
  expect(await statuses(shares(zoe, 'teams', thing), give(ana, ana))).toEqual([403, 400]);
  const stranger = await shares(ana, 'share', { ...thing, email: 'nadie@example.com' });
  expect(stranger.status).toBe(404);

  // What a workspace only lets somebody read may be shared with them for editing.
  const rename = () => vera.call('update-meeting', { id: recap, name: 'Otra' }, 'PUT');
  expect((await rename()).status).toBe(403);
  await give(ana, vera);
  expect((await rename()).status).toBe(200);
});

test('a team gives nothing of a workspace that its owner left', async () => {
  const { ana, bruno, zoe, workspaceId } = team;
  const id = await create('create-document', { name: 'Plan' });
  const { data } = await teams(bruno, 'create', { nombre: 'De Bruno' });
  const his = { team_id: data.team.id };
  await teams(bruno, 'set_member', { ...his, email: zoe.email });
  expect((await shares(ana, 'share', { ...asDocument(id), ...his })).status).toBe(403);
  expect((await shares(bruno, 'share', { ...asDocument(id), ...his })).status).toBe(200);
  const read = async () => (await zoe.call('get-document', { id }, 'GET')).status;
  expect(await read()).toBe(200);
  await server.services.db.run(sql`
    update workspace_members set role = 'viewer'
    where workspace_id = ${workspaceId} and user_id = ${bruno.id}`);
  expect(await read()).toBe(403);
  expect(await list(zoe, 'with_me')).toEqual([]);
});

test('whoever is taken out takes along those whom they let in', async () => {
  const { ana, bruno, zoe, workspaceId } = team;
  const second = await server.person(`segunda${Math.random()}`);
  const [folder, other] = [
    await create('create-document', { name: 'Obra' }),
    await create('create-document', { name: 'Plan' }),
  ];
  const give = (from: TestPerson, to: TestPerson, id: number, fields = {}) =>
    shares(from, 'share', { ...asDocument(id), email: to.email, ...fields });
  const read = async (person: TestPerson, id: number) =>
    (await person.call('get-document', { id }, 'GET')).status;

  // A guest, with a second account that shares it back.
  await give(ana, zoe, folder, { include_tree: true });
  expect((await give(zoe, second, folder, { include_tree: true })).status).toBe(200);
  expect(await read(second, folder)).toBe(200);
  await shares(ana, 'unshare', { ...asDocument(folder), user_id: zoe.id });
  await give(second, zoe, folder);
  expect([await read(zoe, folder), await read(second, folder)]).toEqual([403, 403]);
  expect((await shares(ana, 'people', asDocument(folder))).items).toEqual([]);
  // Given again by somebody who may, it counts again, as it is given now.
  await give(ana, second, folder, { permission: 'view' });
  expect([await read(zoe, folder), await read(second, folder)]).toEqual([403, 200]);

  // A member who leaves, with all the ways in that they left open.
  const [person] = (
    await bruno.call('upsert-knowledge', {
      workspace_id: workspaceId,
      entities: [{ canonical_name: 'Otro yo', type: 'person' }],
    })
  ).body.data;
  await give(bruno, second, other);
  expect(await read(second, other)).toBe(200);
  await server.services.db.run(sql`
    insert into document_entities (document_id, entity_id) values (${folder}, ${person.id})`);
  await server.services.db.run(sql`
    update knowledge_entities
    set linked_user_id = ${zoe.id}, linked_by = ${bruno.id}, link_permission = 'edit',
      link_status = 'accepted', link_workspace_id = ${own}
    where id = ${person.id}`);
  expect(await read(zoe, folder)).toBe(200);
  await server.services.db.run(sql`
    delete from workspace_members where workspace_id = ${workspaceId} and user_id = ${bruno.id}`);
  expect([await read(zoe, folder), await read(second, other)]).toEqual([403, 403]);
});

test('nobody fills a stranger’s pages, tries out addresses, or gets voices along with a recap', async () => {
  const { ana, zoe } = team;
  const fields = { name: 'Reunión', speaker_centroids: [{ speaker: 0, centroid: [1] }] };
  const recap = await create('create-meeting', fields);
  const thing = { recurso: 'meeting', recurso_id: `${recap}` };
  const news = newsOf(server, zoe);
  for (let time = 0; time < 15; time += 1) {
    await shares(ana, 'share', { ...thing, email: zoe.email });
    if (time < 14) await shares(ana, 'unshare', { ...thing, user_id: zoe.id });
  }
  await new Promise((resolve) => setTimeout(resolve, 200));
  expect(news.filter(({ event }) => event === 'recap-shared')).toHaveLength(10);
  // One word, and one letter, for all that follow.
  expect(news.filter(({ event }) => event === 'more-shared')).toHaveLength(1);
  await vi.waitFor(async () => {
    const letters = await lettersTo(server, zoe.email);
    expect(letters.filter((letter) => letter.includes('teams=pendientes'))).toHaveLength(1);
  });

  const open = async (person: TestPerson) =>
    (await person.call('get-meeting', { id: recap }, 'GET')).body.data.speaker_centroids;
  expect([await open(zoe), await open(ana)]).toEqual([null, fields.speaker_centroids]);

  const look = () => zoe.call('link-entity-user', { action: 'resolve', email: 'x@example.com' });
  const answers = await Promise.all(Array.from({ length: 205 }, look));
  expect(answers.filter(({ status }) => status === 429)).toHaveLength(5);
});

test('a workspace is told which of its documents show others whatever is put into them', async () => {
  const { ana, bruno, zoe, workspaceId: workspace_id } = team;
  const whole = await create('create-document', { name: 'Obra' });
  const alone = await create('create-document', { name: 'Acta' });
  const open = await create('create-document', { name: 'Guía' });
  const own = await create('create-document', { name: 'Sueldos' });
  for (const email of [bruno.email, zoe.email]) {
    await shares(ana, 'share', { ...asDocument(whole), email, include_tree: true });
  }
  await shares(ana, 'share', { ...asDocument(alone), email: zoe.email, include_tree: false });
  const published = { kind: 'document', id: open, include_tree: true };
  await ana.call('manage-publications', { action: 'publish', ...published });
  await ana.call('manage-publications', { action: 'publish', kind: 'document', id: own });
  const nobody = { quienes: [], quienes_sin_arbol: [], es_publico: false };
  const seen = await list(team.vera, 'seen', { workspace_id });
  expect(seen.sort((a: { id: number }, b: { id: number }) => a.id - b.id)).toEqual([
    // Bruno works here and sees everything anyway.
    { ...nobody, id: whole, name: 'Obra', quienes: [zoe.email] },
    { ...nobody, id: alone, name: 'Acta', quienes_sin_arbol: [zoe.email] },
    { ...nobody, id: open, name: 'Guía', es_publico: true },
  ]);
  expect((await zoe.call('get-shares', { action: 'seen', workspace_id }, 'GET')).status).toBe(403);
});

test('a published page opens for everybody until it is taken back, always by the same link', async () => {
  const { ana, vera, zoe, workspaceId } = team;
  const id = await create('create-document', { name: 'Guía', content: 'Hola' });
  const item = { kind: 'document', id };
  const act = async (action: string, person = ana, fields: object = {}) =>
    person.call('manage-publications', { action, ...item, ...fields });
  const refused = [await act('publish', vera), await act('get', zoe)];
  expect(refused.map(({ status }) => status)).toEqual([403, 403]);
  const before = { slug: null, is_public: false, include_tree: false, propietario: 'ana' };
  expect((await act('get')).body.data).toEqual(before);
  const { slug } = (await act('publish', ana, { include_tree: true })).body.data;
  const open = async () => (await server.call('get-shared-document', { slug }, 'GET')).status;
  expect(await open()).toBe(200);
  const listed = await act('list', vera, { workspace_id: workspaceId });
  expect(listed.body.data).toEqual([{ kind: 'document', id, slug, name: 'Guía' }]);
  await act('unpublish');
  expect(await open()).toBe(404);
  expect((await act('publish')).body.data).toMatchObject({
    slug,
    is_public: true,
    include_tree: true,
  });
});
