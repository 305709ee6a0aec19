import { randomUUID } from 'node:crypto';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { sql } from '../database/sql';
import { startTestServer, type TestServer } from '../testing/server';
import { makeTeam } from '../testing/team';

let server: TestServer;
beforeAll(async () => {
  server = await startTestServer();
});
afterAll(() => server.stop());

test('anybody with the link reads what is published, with its files, and nothing beside it', async () => {
  const { workspaceId: workspace_id, ana } = await makeTeam(server);
  const fileIn = (folder: string) =>
    `/storage/v1/object/public/editor-assets/${folder}/${randomUUID()}.png`;
  const [own, foreign] = [fileIn(workspace_id), fileIn(randomUUID())];
  const create = async (fields: object) =>
    (await ana.call('create-document', { workspace_id, ...fields })).body.data.id;
  const top = await create({ name: 'Guía', content: `<img src="${own}"><img src="${foreign}">` });
  const below = await create({ name: 'Anexo', parent_document_id: top });
  const apart = await create({ name: 'Secreto' });
  const { db } = server.services;
  await db.run(sql`
    insert into publications (kind, item_id, workspace_id, slug)
    values ('document', ${top}, ${workspace_id}, 'guia')`);
  const open = (query: Record<string, string>) => server.call('get-shared-document', query, 'GET');

  const { body } = await open({ slug: 'guia' });
  expect(body).toMatchObject({ success: true, name: 'Guía', documents: [{ id: top }] });
  expect(Object.keys(body.signed)).toEqual([own]);
  expect((await open({ slug: 'guia', id: `${below}` })).status).toBe(404);

  await db.run(sql`update publications set include_tree = true`);
  expect((await open({ slug: 'guia', id: `${below}` })).body).toMatchObject({ name: 'Anexo' });
  expect((await open({ slug: 'guia', id: `${apart}` })).status).toBe(404);

  await ana.call('delete-document', { id: top }, 'DELETE');
  expect((await open({ slug: 'guia' })).status).toBe(404);
});

test('the link of a recap shows its summary until somebody writes there, or empties it', async () => {
  const { workspaceId: workspace_id, ana } = await makeTeam(server);
  const given = { workspace_id, name: 'Obra', summary: 'Subir los precios' };
  const { id } = (await ana.call('create-meeting', given)).body.data;
  const publish = { action: 'publish', kind: 'meeting', id };
  const { slug } = (await ana.call('manage-publications', publish)).body.data;
  const shown = async () => (await server.call('get-shared-document', { slug }, 'GET')).body;
  expect(await shown()).toMatchObject({ content: 'Subir los precios', is_markdown: true });

  const emptied = JSON.stringify([{ type: 'paragraph', content: [] }]);
  await ana.call('update-meeting', { id, notes: emptied }, 'PUT');
  expect(await shown()).toMatchObject({ content: emptied, is_markdown: false });
});
