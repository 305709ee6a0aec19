import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import type { TrashType } from '../../src/records/trash';
import { sql } from '../database/sql';
import { startTestServer, type TestPerson, type TestServer } from '../testing/server';
import { type Change, changesOf, makeTeam, type Team } from '../testing/team';

let server: TestServer;
let team: Team;
let changes: Change[];
beforeAll(async () => {
  server = await startTestServer();
});
afterAll(() => server.stop());
beforeEach(async () => {
  team = await makeTeam(server);
  changes = changesOf(server, team.workspaceId);
});

async function folderWithTree(): Promise<[top: number, middle: number, bottom: number]> {
  const ids: number[] = [];
  for (const name of ['Proyecto', 'Actas', 'Marzo']) {
    const parent_document_id = ids.at(-1);
    const fields = { workspace_id: team.workspaceId, name, parent_document_id };
    ids.push((await team.ana.call('create-document', fields)).body.data.id);
  }
  return ids as [number, number, number];
}

const discard = (id: number) => team.ana.call('delete-document', { id }, 'DELETE');
const trash = (action: string, type: TrashType, id: number, person: TestPerson = team.ana) =>
  person.call('manage-trash', { workspace_id: team.workspaceId, action, type, id });
const inTrash = async (types?: TrashType[]) =>
  (await team.vera.call('manage-trash', { workspace_id: team.workspaceId, action: 'list', types }))
    .body.data;
const documents = async () => {
  const query = { workspace_id: team.workspaceId };
  const { body } = await team.ana.call('get-documents-with-associations', query, 'GET');
  return body.data.map(({ id }: { id: number }) => id).sort();
};

test('a folder goes to the trash and comes back with everything below it', async () => {
  const ids = await folderWithTree();
  changes.length = 0;
  await discard(ids[0]);
  expect(await documents()).toEqual([]);
  expect((await inTrash()).documents).toMatchObject([
    { id: ids[0], name: 'Proyecto', contains: 2 },
  ]);
  await trash('restore', 'document', ids[0]);
  expect(await documents()).toEqual([...ids]);
  expect(changes.map(({ op, filas }) => [op, filas.sort()])).toEqual([
    ['DELETE', [...ids]],
    ['INSERT', [...ids]],
  ]);
});

test('whoever lists what lies in a document hears that it went, and that it is back', async () => {
  const [folder] = await folderWithTree();
  const { workspaceId: workspace_id } = team;
  const place = { workspace_id, name: 'Mapa', parent_document_id: folder };
  const canvas = (await team.ana.call('create-canvas', place)).body.data.id;
  const told = () => changes.splice(0).filter(({ tabla }) => tabla !== 'documents');
  told();
  await discard(folder);
  expect(told()).toEqual([{ tabla: 'canvases', op: 'UPDATE', filas: [canvas] }]);
  await trash('restore', 'document', folder);
  expect(told()).toEqual([{ tabla: 'canvases', op: 'UPDATE', filas: [canvas] }]);
});

test('a page asks for each document of a folder by itself, and it still is one entry', async () => {
  const ids = await folderWithTree();
  const inTurn = async (id: number) => expect((await discard(id)).status).toBe(200);
  for (const id of ids.toReversed()) await inTurn(id);
  expect((await inTrash()).documents).toMatchObject([{ id: ids[0], contains: 2 }]);

  // So does its undo.
  await Promise.all(ids.map((id) => trash('restore', 'document', id)));
  expect(await documents()).toEqual([...ids]);
  await Promise.all(ids.map(inTurn));
  expect((await inTrash()).documents).toMatchObject([{ id: ids[0], contains: 2 }]);
});

test('what was deleted by itself before its folder is not brought back by it', async () => {
  const [top, middle, bottom] = await folderWithTree();
  await discard(bottom);
  await server.services.db.run(
    sql`update documents set deleted_at = deleted_at - interval '10 seconds' where id = ${bottom}`,
  );
  await discard(top);
  await trash('restore', 'document', top);
  expect(await documents()).toEqual([top, middle]);
});

test('a document taken out of a deleted folder stands at the top until the folder is back', async () => {
  const [top, middle, bottom] = await folderWithTree();
  await discard(top);
  await trash('restore', 'document', bottom);
  const parentOf = async (id: number) =>
    (await team.ana.call('get-document', { id: `${id}` }, 'GET')).body.data.parent_document_id;
  expect(await parentOf(bottom)).toBe(null);
  await trash('restore', 'document', top);
  expect(await parentOf(bottom)).toBe(middle);
});

test('gone for good takes the tree along and leaves recaps that lay in it', async () => {
  const [top, middle] = await folderWithTree();
  const recap = await team.ana.call('create-meeting', {
    workspace_id: team.workspaceId,
    parent_document_id: middle,
  });
  const { id } = recap.body.data;
  expect((await trash('purge', 'document', top)).status).toBe(409);
  await discard(top);
  expect((await trash('purge', 'document', top, team.vera)).status).toBe(403);
  expect((await trash('purge', 'document', top)).status).toBe(200);
  expect((await trash('restore', 'document', top)).status).toBe(404);
  const meeting = await team.ana.call('get-meeting', { id }, 'GET');
  expect(meeting.body.data.parent_document_id).toBe(null);
});

test('canvases, recaps and clips lie there beside them, for members alone', async () => {
  const { workspaceId, ana, zoe } = team;
  const made = { workspace_id: workspaceId, name: 'Uno' };
  const canvas = (await ana.call('create-canvas', made)).body.data.id;
  const meeting = (await ana.call('create-meeting', made)).body.data.id;
  const clip = await server.services.db.one<{ id: number }>(sql`
    insert into web_clips (workspace_id, url, deleted_at) values (${workspaceId}, 'a.com', now())
    returning id`);
  await ana.call('delete-canvas', { id: canvas }, 'DELETE');
  await ana.call('delete-meeting', { id: meeting }, 'DELETE');

  expect(await inTrash()).toMatchObject({
    documents: [],
    canvases: [{ id: canvas, name: 'Uno' }],
    meetings: [{ id: meeting, name: 'Uno' }],
    clips: [{ id: clip.id, name: 'a.com' }],
    entities: [],
  });
  expect(await inTrash(['canvas'])).toMatchObject({ canvases: [{ id: canvas }], meetings: [] });

  expect((await trash('restore', 'meeting', meeting, zoe)).status).toBe(403);
  for (const [type, id] of [
    ['canvas', canvas],
    ['meeting', meeting],
    ['clip', clip.id],
  ] as const) {
    expect((await trash('restore', type, id)).status).toBe(200);
  }
  expect(await inTrash()).toMatchObject({ canvases: [], meetings: [], clips: [] });
  expect((await ana.call('get-canvas', { id: canvas }, 'GET')).status).toBe(200);
});
