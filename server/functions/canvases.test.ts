import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { sql } from '../database/sql';
import { listenTo, openPage } from '../testing/realtime';
import { startTestServer, type TestPerson, type TestServer } from '../testing/server';
import { makeTeam, type Team } from '../testing/team';

let server: TestServer;
let team: Team;
beforeAll(async () => {
  server = await startTestServer();
  team = await makeTeam(server);
});
afterAll(() => server.stop());

test('a scene comes back as it was drawn, in lists it stays out, and a copy has its own', async () => {
  const { workspaceId: workspace_id, ana, bruno } = team;
  const { id } = (await ana.call('create-canvas', { workspace_id, name: 'Mapa' })).body.data;
  const content = {
    elements: [{ id: 'a', version: 3, text: 'Ñandú \u0000' }],
    appState: { zoom: 2 },
    files: {},
  };
  await bruno.call('update-canvas', { workspace_id, id, content }, 'PUT');
  await ana.call('update-canvas', { workspace_id, id, name: 'Mapa 2' }, 'PUT');
  const read = async (canvas: number) =>
    (await ana.call('get-canvas', { id: `${canvas}` }, 'GET')).body.data;
  // Without what the database can't read again.
  content.elements[0] = { id: 'a', version: 3, text: 'Ñandú ' };
  expect(await read(id)).toMatchObject({ name: 'Mapa 2', content });

  const copy = (await ana.call('duplicate-canvas', { workspace_id, id })).body.data;
  const other = { id: 'b', version: 1 };
  await ana.call('update-canvas', { id, content: { elements: [other] } }, 'PUT');
  expect(await read(copy.id)).toMatchObject({ name: 'Mapa 2 (copy)', content });
  const list = (await ana.call('get-canvases', { workspace_id }, 'GET')).body.data;
  expect(list).toHaveLength(2);
  expect(list[0]).not.toHaveProperty('content');
  const found = await ana.call('get-canvases', { workspace_id, search: 'COPY' }, 'GET');
  expect(found.body.data).toMatchObject([{ id: copy.id }]);
});

test('two who save at once keep what both drew, and the picture that only one of them has', async () => {
  const { workspaceId: workspace_id, ana, bruno } = team;
  const { id } = (await ana.call('create-canvas', { workspace_id, name: 'Mapa' })).body.data;
  const picture = { id: 'p', version: 1, index: 'a2', fileId: 'f' };
  const line = { id: 'l', version: 1, index: 'a1' };
  const save = (person: TestPerson, elements: object[], files: object | null) =>
    person.call('update-canvas', { id, content: { elements, files } }, 'PUT');
  const heard = await listenTo(await openPage(server, ana), `canvas-${id}`);
  await Promise.all([
    save(ana, [picture], { f: { dataURL: 'data:,' } }),
    save(bruno, [line], null),
  ]);
  await save(bruno, [line, picture], {});
  const { content } = (await ana.call('get-canvas', { id: `${id}` }, 'GET')).body.data;
  await vi.waitFor(() => expect(heard).toHaveLength(3));
  expect(heard[2]).toEqual({
    event: 'scene',
    payload: { elements: [line, picture], pictures: [] },
  });
  expect(content).toMatchObject({ elements: [line, picture], files: { f: { dataURL: 'data:,' } } });
});

test('pictures are read alone, go with a copy, and leave with what showed them', async () => {
  const { workspaceId: workspace_id, ana } = team;
  const { db } = server.services;
  const { id } = (await ana.call('create-canvas', { workspace_id, name: 'Fotos' })).body.data;
  const element = (name: string, more = {}) => ({ id: name, version: 1, fileId: name, ...more });
  // As scenes were stored before pictures had rows of their own.
  const scene = { elements: [element('a')], appState: {}, files: { a: { dataURL: 'data:,a' } } };
  await db.run(sql`update canvases set content = ${JSON.stringify(scene)}::json where id = ${id}`);
  const pictures = async (canvas: number, asked = {}) =>
    Object.keys(
      (await ana.call('get-canvas', { id: `${canvas}`, ...asked }, 'GET')).body.data.content.files,
    );
  expect(await pictures(id)).toEqual(['a']);

  const save = (elements: object[], files = {}) =>
    ana.call('update-canvas', { id, content: { elements, files } }, 'PUT');
  await save([element('b'), element('c')], {
    b: { dataURL: 'data:,b' },
    c: { dataURL: 'data:,c' },
  });
  expect(await pictures(id, { pictures: 'c,x' })).toEqual(['c']);
  expect(await pictures(id, { pictures: '' })).toEqual([]);
  const copy = (await ana.call('duplicate-canvas', { workspace_id, id })).body.data;
  await save([element('a', { version: 2, isDeleted: true, updated: 0 })]);
  expect((await pictures(id)).sort()).toEqual(['b', 'c']);
  expect((await pictures(copy.id)).sort()).toEqual(['a', 'b', 'c']);
});

test('only those with a right to its workspace get at a canvas', async () => {
  const { workspaceId: workspace_id, ana, vera, zoe } = team;
  const { id } = (await ana.call('create-canvas', { workspace_id, name: 'Mapa' })).body.data;
  const attempts = (person: TestPerson) =>
    Promise.all([
      person.call('get-canvas', { id: `${id}` }, 'GET'),
      person.call('update-canvas', { id, name: 'x' }, 'PUT'),
      person.call('duplicate-canvas', { id }),
      person.call('delete-canvas', { id }, 'DELETE'),
    ]);
  expect((await attempts(zoe)).map(({ status }) => status)).toEqual([403, 403, 403, 403]);
  expect((await attempts(vera)).map(({ status }) => status)).toEqual([200, 403, 403, 403]);
});
