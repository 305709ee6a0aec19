/*
 * Calls the document endpoints by name on a running test server, as different people of a team,
 * and checks statuses, returned rows, announced changes and letters. The server is started once
 * for the whole run, while each test gets a new team whose workspace id the helpers put into their
 * requests. Those helpers act as ana unless another person is passed. Rows that a test needs
 * without going through an endpoint, such as files, filings and shares, are inserted straight into
 * the server's database.
 */
import { randomBytes } from 'node:crypto';
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import { sql } from '../database/sql';
import { entity } from '../testing/atlas';
import { lettersTo } from '../testing/outbox';
import { startTestServer, type TestPerson, type TestServer } from '../testing/server';
import { type Change, changesOf, makeTeam, type Team } from '../testing/team';

let server: TestServer;
let team: Team;
let changes: Change[];
beforeAll(async () => {
  server = await startTestServer();
});
afterAll(() => server.stop());
// The team has to exist before its changes can be followed, since they are followed by workspace
// id. A new team each time keeps documents of one test out of the lists and references of the
// next.
beforeEach(async () => {
  team = await makeTeam(server);
  changes = changesOf(server, team.workspaceId);
});

async function create(name: string, parent?: number | null, content?: string): Promise<number> {
  const fields = { workspace_id: team.workspaceId, name, content, parent_document_id: parent };
  const { status, body } = await team.ana.call('create-document', fields);
  // The server's own error is the message of this check, so a set-up that fails says why here
  // instead of failing later over an id that is undefined.
  expect(status, body.error).toBe(200);
  return body.data.id;
}

/**
 * Hands back the answer unchecked, because many tests expect a refusal. A test that counts on the
 * change has to look at the status or read the document again. The right is asked of the id alone,
 * so the workspace sent along opens nothing.
 */
const update = (id: number, fields: object, person: TestPerson = team.ana) =>
  person.call('update-document', { workspace_id: team.workspaceId, id, ...fields }, 'PUT');
const read = async (id: number, person: TestPerson = team.ana) =>
  (await person.call('get-document', { id: String(id) }, 'GET')).body.data;
/**
 * The given fields are spread last, so a test can name another workspace than the team's, as the
 * one on shared trees does for zoe.
 */
const list = async (fields: Record<string, string> = {}, person = team.ana) => {
  const query = { workspace_id: team.workspaceId, ...fields };
  return (await person.call('get-documents-with-associations', query, 'GET')).body.data;
};

test('only those with a right to its workspace get at a document, whatever workspace they name', async () => {
  const id = await create('Plan', null, 'texto');
  // Zoe may write in this workspace, so naming it in the attempts below would let her through if
  // the right were asked of the named workspace and not of the document's own.
  const elsewhere = (await team.zoe.call('create-workspace', { name: 'Otro' })).body.data.id;
  const attempts = (person: TestPerson) =>
    Promise.all([
      person.call('get-document', { id: String(id) }, 'GET'),
      person.call('update-document', { workspace_id: elsewhere, id, content: 'x' }, 'PUT'),
      person.call('delete-document', { workspace_id: elsewhere, id }, 'DELETE'),
    ]);
  expect((await attempts(team.zoe)).map(({ status }) => status)).toEqual([403, 403, 403]);
  // Vera may read in the team's workspace but not write, hence one 200 and two refusals.
  expect((await attempts(team.vera)).map(({ status }) => status)).toEqual([200, 403, 403]);
  // Read after all six attempts: neither a refused update with 'x' nor a refused deletion has left
  // a trace.
  expect(await read(id)).toMatchObject({ name: 'Plan', content: 'texto' });
});

test('a change keeps what was not sent and tells the workspace which row it was', async () => {
  const id = await create('Plan', null, 'texto');
  const folder = await create('Carpeta');
  // Drops what the two creations announced. The array is emptied and not replaced, because the one
  // that changesOf returned is the one that goes on being filled.
  changes.length = 0;
  await update(id, { content: 'otro texto' }, team.bruno);
  // The same text a second time announces nothing: three updates, but two entries below.
  await update(id, { content: 'otro texto' }, team.bruno);
  // The folder goes as a string and is read back as a number. Because a place is among the fields,
  // this one is announced as PLACE and not as UPDATE.
  await update(id, { parent_document_id: String(folder), order: 1.5 });
  expect(changes).toEqual([
    { tabla: 'documents', op: 'UPDATE', filas: [id] },
    // Whoever is typing in it hears of this one, too.
    { tabla: 'documents', op: 'PLACE', filas: [id] },
  ]);
  expect(await read(id)).toMatchObject({
    name: 'Plan',
    content: 'otro texto',
    parent_document_id: folder,
    order: 1.5,
  });
  // Null is a value here and means the top level, whereas a field left out stays as it was, which
  // is why the order is still 1.5.
  await update(id, { parent_document_id: null });
  expect(await read(id)).toMatchObject({ parent_document_id: null, order: 1.5 });
});

test('a document is never put into itself, what it holds, or another workspace’s folder', async () => {
  const top = await create('a');
  const middle = await create('b', top);
  const bottom = await create('c', middle);
  const other = (await team.ana.call('create-workspace', { name: 'Otro' })).body.data.id;
  const foreign = (await team.ana.call('create-document', { workspace_id: other })).body.data.id;
  // In turn: the document itself, one two levels below it, a folder of another workspace, and an
  // id that no document has. The second would close a loop, a > b > c > a, that no walk up the
  // tree could leave.
  for (const parent of [top, bottom, foreign, 999_999]) {
    expect((await update(top, { parent_document_id: parent })).status).toBe(400);
  }
  const inside = { workspace_id: team.workspaceId, parent_document_id: foreign };
  expect((await team.ana.call('create-document', inside)).status).toBe(400);
  // Moving c from b up to a makes no loop, so the check must not refuse every parent that is
  // already in the same branch.
  expect((await update(bottom, { parent_document_id: top })).status).toBe(200);
});

test('lists bring the files but no texts, and folders come before what a limit cuts off', async () => {
  const folder = await create('Índice');
  const inside = await create('Informe', folder, 'largo');
  await create('Suelto');
  await server.services.db.run(sql`
    insert into document_files (workspace_id, document_id, file_name, file_path, file_url)
    values (${team.workspaceId}, ${inside}, 'a.pdf', 'p', 'u')`);
  const all = await list();
  // 'Informe' was made before 'Suelto' yet comes last, because it lies one level deeper. With that
  // order a limit cuts off contents before the folders that hold them.
  expect(all.map((each: { name: string }) => each.name)).toEqual(['Índice', 'Suelto', 'Informe']);
  expect(all[2]).toMatchObject({ document_files: [{ file_name: 'a.pdf', document_id: inside }] });
  expect(all[2]).not.toHaveProperty('content');
  expect(await list({ limit: '1' })).toMatchObject([{ id: folder }]);
  // Neither case nor accents count in a search: 'INDICE' finds 'Índice'.
  expect(await list({ search: 'INDICE' })).toMatchObject([{ id: folder }]);
  // The folder itself belongs to what is within it.
  const below = (await list({ within: String(folder) })) as { id: number }[];
  expect(below.map(({ id }) => id).sort()).toEqual([folder, inside]);
});

test('a text that another person’s save wipes out can be brought back', async () => {
  const id = await create('Acta', null, 'Lo que decidimos en la reunión de marzo');
  // Nobody asks for a version here. Bruno replacing a text that ana wrote is enough for it to be
  // kept.
  await update(id, { content: 'x' }, team.bruno);
  const { backups } = await read(id);
  expect(Object.values(backups)).toMatchObject([
    { content: 'Lo que decidimos en la reunión de marzo' },
  ]);
});

test('a text that an earlier one is about to replace stays, once, however new it is', async () => {
  const id = await create('Acta', null, 'uno');
  await update(id, { content: 'uno y dos' });
  // Asks twice to keep the same text without changing it in between. 'uno y dos' must then stand
  // among the versions once, and still be there after 'uno' takes its place.
  for (let times = 0; times < 2; times++) await update(id, { keep_version: true });
  await update(id, { content: 'uno' });
  const kept = Object.values<{ content: string }>((await read(id)).backups);
  expect(kept.map(({ content }) => content)).toEqual(['uno', 'uno y dos']);
});

test('whoever looks through earlier texts finds the one again with which they began', async () => {
  // One paragraph in the editor's JSON form. The block id is a parameter so that the same words
  // can be saved under different ids.
  const text = (words: string, id: string) =>
    JSON.stringify([
      { id, type: 'paragraph', content: [{ type: 'text', text: words, styles: {} }] },
    ]);
  const id = await create('Acta', null, text('Lo que escribió Bruno', 'a'));
  // Round 0 keeps Bruno's text, and each later round keeps what the round before it wrote. That
  // makes thirty requests: one for Bruno, ten each for 'Versión 0' and 'Versión 1', nine for
  // 'Versión 2'. Four texts may remain, so equality has to go by the words and not by the block
  // ids, which differ each time.
  for (let times = 0; times < 30; times++) {
    const { content } = await read(id);
    await update(id, { keep_version: content });
    // Each time its lines may have other names.
    await update(id, { content: text(`Versión ${times % 3}`, `b${times}`) });
  }
  const kept = Object.values<{ content: string; saved_at: string }>((await read(id)).backups);
  expect(kept.map(({ content }) => content.match(/"text":"([^"]*)"/)?.[1])).toEqual([
    'Lo que escribió Bruno',
    'Versión 0',
    'Versión 1',
    'Versión 2',
  ]);
  // Pages show the last text of each minute.
  expect(new Set(kept.map(({ saved_at }) => saved_at.slice(0, 16))).size).toBe(kept.length);
});

test('whoever wrote since the moment of an earlier text hears once that it is back', async () => {
  const id = await create('Acta', null, 'uno');
  // Two minutes ahead of now, so nobody has written since that moment and no letter is due.
  const before = new Date(Date.now() + 120_000).toISOString();
  await update(id, { content: 'uno y dos' }, team.bruno);
  await update(id, { back_to: before });
  expect(await lettersTo(server, team.bruno.email)).toEqual([]);
  // A minute ago lies before bruno's change, which this test has just made, so he is one of those
  // who wrote since. Going back twice must still bring him a single letter.
  const since = new Date(Date.now() - 60_000).toISOString();
  for (let times = 0; times < 2; times++) await update(id, { back_to: since });
  // Until then a page of his may say that it has heard of it.
  const letters = () => lettersTo(server, team.bruno.email);
  // The letter is sent by a background job after the answer has gone out, so it has to be waited
  // for.
  await expect.poll(letters, { timeout: 10_000 }).toHaveLength(1);
  expect((await letters())[0]).toContain(`doc=${id}&ws=${team.workspaceId}`);
  // Ana also wrote in it, but she is the one who brought the text back.
  expect(await lettersTo(server, team.ana.email)).toEqual([]);
});

test('what texts point to is known for the whole workspace, without those in the trash', async () => {
  const refer = (type: string, props: object) =>
    JSON.stringify([{ type: 'paragraph', content: [{ type, props }] }]);
  const id = await create('a', null, refer('docref', { docId: '12' }));
  // The canvas this one points to must not turn up below, because its document goes to the trash.
  const gone = await create('b', null, refer('canvasref', { canvasId: '5' }));
  await team.ana.call('delete-document', { id: gone }, 'DELETE');
  const references = () =>
    team.vera.call('get-document-references', { workspace_id: team.workspaceId });
  // The full shape of the answer: a kind that nothing points to is an empty list and not left out.
  const none = { docIds: [], canvasIds: [], recapIds: [], fileIds: [], urls: [] };
  expect((await references()).body).toEqual({ success: true, ...none, docIds: ['12'] });
  // A new text replaces the references of the old one, so '12' is gone from docIds. A single file
  // block yields both a file id and a url.
  await update(id, { content: refer('fileref', { fileId: '3', url: 'u' }) });
  expect((await references()).body).toMatchObject({ ...none, fileIds: ['3'], urls: ['u'] });
});

test('a picture that stands in the text itself keeps nothing from being saved', async () => {
  // 9000 bytes become 12,000 characters of base64 in one attribute. They are random so that
  // compression cannot shorten them where a length limit applies.
  const content = `<img src="data:image/png;base64,${randomBytes(9000).toString('base64')}">`;
  const id = await create('Foto', null, content);
  expect(await read(id)).toMatchObject({ content });
});

test('a text full of "<" that nothing closes keeps nobody waiting', async () => {
  // 300,000 characters with 100,000 openings. A pattern that looked from each opening to the end
  // of the text for its ">" would need billions of steps and run past the time limit of the test.
  const id = await create('Mapa', null, '<a '.repeat(100_000));
  expect(await read(id)).toMatchObject({ name: 'Mapa' });
});

test('a document tells what it is filed under, and of which kinds that is', async () => {
  const id = await create('Contrato');
  // Luz is filed before Ana, so the answer below shows an order by name and not by insertion.
  for (const [name, type] of [
    ['Luz', 'person'],
    ['Ana', 'person'],
    ['Obra', 'project'],
  ]) {
    const entityId = await entity(server, team.workspaceId, `${name}`, type);
    await server.services.db.run(sql`insert into document_entities values (${id}, ${entityId})`);
  }
  const ask = async (what: string) =>
    (await team.vera.call(`get-associated-${what}`, { document_id: `${id}` }, 'GET')).body.data;
  expect(await ask('instances')).toMatchObject([
    { canonical_name: 'Ana', type: 'person' },
    { canonical_name: 'Luz' },
    { canonical_name: 'Obra' },
  ]);
  expect(await ask('classes')).toEqual([
    { type: 'person', count: 2 },
    { type: 'project', count: 1 },
  ]);
});

test('a shared tree lies where its receiver placed it, as far as it was shared', async () => {
  const top = await create('Compartido', null, 'hola');
  const below = await create('Adentro', top);
  const apart = await create('Aparte');
  const own = (await team.zoe.call('create-workspace', { name: 'Zoe' })).body.data.id;
  const place = (document_id: number) =>
    team.zoe.call('manage-document-collaborators', {
      action: 'set_placement',
      document_id,
      parent_document_id: null,
      order: 7,
      workspace_id: own,
    });
  // Without a share there is nothing to place: the answer is 404, although zoe names a workspace
  // that is her own.
  expect((await place(top)).status).toBe(404);
  // The share is on the top document alone. What lies below is reached through include_tree.
  await server.services.db.run(sql`
    insert into shares (document_id, user_id, permission, include_tree, shared_by)
    values (${top}, ${team.zoe.id}, 'view', true, ${team.ana.id})`);
  expect((await place(top)).status).toBe(200);

  // The workspace stays that of the owner, even in a list that zoe asks for her own workspace.
  const shared = { shared: true, shared_permission: 'view', workspace_id: team.workspaceId };
  expect(await list({ workspace_id: own }, team.zoe)).toMatchObject([
    { id: top, ...shared, is_shared_root: true, order: 7 },
    { id: below, ...shared, is_shared_root: false, parent_document_id: top },
  ]);
  expect(await read(below, team.zoe)).toMatchObject({ name: 'Adentro', ...shared });
  // Sharing reaches what lies in the tree whatever its kind: this meeting is filed under a
  // document that is itself only reached through its parent.
  const lain = { workspace_id: team.workspaceId, parent_document_id: below };
  const recap = (await team.ana.call('create-meeting', lain)).body.data.id;
  const received = await team.zoe.call('get-meeting', { id: `${recap}` }, 'GET');
  expect(received.body.data).toMatchObject({ id: recap, ...shared });
  // 'Aparte' is in the same workspace but outside the shared tree.
  expect((await team.zoe.call('get-document', { id: String(apart) }, 'GET')).status).toBe(403);
  expect((await update(top, { content: 'x' }, team.zoe)).status).toBe(403);
  expect(await list()).toContainEqual(
    expect.objectContaining({ id: top, has_collaborators: true }),
  );

  await server.services.db.run(sql`update shares set permission = 'edit'`);
  expect((await update(top, { content: 'x' }, team.zoe)).status).toBe(200);
  // An edit share covers the text but not the place in the owner's tree, which takes the right to
  // write in the workspace.
  expect((await update(below, { parent_document_id: null }, team.zoe)).status).toBe(403);
  expect((await list({ workspace_id: own }, team.zoe))[1]).toMatchObject({
    tree_permission: 'edit',
  });
  // The folder decides where a new thing belongs: whichever workspace zoe names, the canvas ends
  // up in the one that owns the folder.
  for (const workspace_id of [own, team.workspaceId]) {
    const made = { workspace_id, name: 'De Zoe', parent_document_id: below };
    const { data } = (await team.zoe.call('create-canvas', made)).body;
    expect(data).toMatchObject({ workspace_id: team.workspaceId, parent_document_id: below });
  }
  // Not even an edit share on the very document lets its receiver delete it.
  expect((await team.zoe.call('delete-document', { id: top }, 'DELETE')).status).toBe(403);
});
