import { afterAll, beforeAll, expect, it } from 'vitest';
import type { FoundInTexts } from '../../src/records/search';
import { sql } from '../database/sql';
import { startTestServer, type TestPerson, type TestServer } from '../testing/server';

let server: TestServer;
let ana: TestPerson;
let workspaceId: string;

beforeAll(async () => {
  server = await startTestServer();
  ana = await server.person('ana');
  workspaceId = (await make('create-workspace', { name: 'Equipo' })).id;
});
afterAll(() => server.stop());

async function make(name: string, fields: object) {
  const { status, body } = await ana.call(name, { workspace_id: workspaceId, ...fields });
  expect(body, name).toMatchObject({ success: true });
  expect(status).toBe(200);
  return body.data;
}

async function search(q: string, by = ana): Promise<FoundInTexts> {
  const { body } = await by.call('palette-search', { workspace_id: workspaceId, q }, 'GET');
  return body.data;
}

const block = (text: string, children: object[] = []) => ({
  type: 'paragraph',
  content: [{ type: 'text', text, styles: {} }],
  children,
});

it('finds by the beginnings of words, without accents, and tells the line', async () => {
  const long = 'Lo de siempre. '.repeat(20);
  await make('write-daily-note', {
    date: '2026-03-09',
    content: JSON.stringify([
      block('Buen día'),
      block('Pendientes', [block('Llamar a la señora Muñoz')]),
    ]),
  });
  const document = await make('create-document', {
    name: 'Contrato',
    content: '<p>Primera parte</p><p>Firma la señora Muñoz &amp; hijos</p>',
  });
  const recap = await make('create-meeting', {
    name: 'Semanal',
    transcription: `${long}La Señora MUÑOZ pidió otra fecha. ${long}`,
  });
  const task = await make('create-task', {
    title: 'Visitar a Muñoz',
    description: 'Es la señora del tercero',
  });

  const found = await search('munoz senor');
  expect(found.daily_notes).toEqual([{ date: '2026-03-09', line: 'Llamar a la señora Muñoz' }]);
  expect(found.documents).toEqual([
    {
      id: document.id,
      name: 'Contrato',
      parent_document_id: null,
      line: 'Firma la señora Muñoz & hijos',
    },
  ]);
  expect(found.meetings[0]).toMatchObject({ id: recap.id, name: 'Semanal' });
  expect(found.meetings[0]?.line).toMatch(/^…\S.* La Señora MUÑOZ pidió otra fecha\. .*…$/);
  // One word stands in its title, the other one in its description.
  expect(found.tasks).toMatchObject([{ id: task.id, line: 'Es la señora del tercero' }]);
});

it('finds what stands on a board, but not what was taken off it', async () => {
  const board = await make('create-canvas', { name: 'Retro' });
  const text = (id: string, fields: object) => ({ id, version: 1, type: 'text', ...fields });
  const elements = [
    text('a', { text: 'Probar el\ntobogán', originalText: 'Probar el tobogán' }),
    text('b', { text: 'Comprar hamacas', isDeleted: true }),
  ];
  await ana.call('update-canvas', { id: board.id, content: { elements } }, 'PUT');
  const copy = await make('duplicate-canvas', { id: board.id });
  expect((await search('probar tobogan')).canvases).toEqual([
    { id: copy.id, name: 'Retro (copy)', parent_document_id: null, line: 'Probar el tobogán' },
    { id: board.id, name: 'Retro', parent_document_id: null, line: 'Probar el tobogán' },
  ]);
  expect((await search('hamacas')).canvases).toEqual([]);
  expect((await search('retro')).canvases).toEqual([]);
});

it("leaves out what the name tells, what went to the trash, and a word's middle", async () => {
  await make('create-document', { name: 'Zanahorias', content: '<p>zanahorias</p>' });
  const gone = await make('create-document', { name: 'Sopa', content: '<p>zanahorias</p>' });
  expect((await search('zanah')).documents).toMatchObject([{ id: gone.id }]);
  expect((await search('horias')).documents).toEqual([]);
  await ana.call('delete-document', { id: gone.id }, 'DELETE');
  expect((await search('zanah')).documents).toEqual([]);
});

it('looks for the names that are too old to be told', async () => {
  const { id } = (await ana.call('create-workspace', { name: 'Archivo' })).body.data;
  await server.services.db.run(sql`
    insert into documents (workspace_id, name, updated_at)
    select ${id}, 'Acta ' || n, now() - n * interval '1 hour' from generate_series(1, 2001) n`);
  const ask = async (name: string, fields = {}) =>
    (await ana.call(name, { workspace_id: id, ...fields }, 'GET')).body.data.documents;
  expect(await ask('palette-names')).toHaveLength(2000);
  expect(await ask('palette-search', { q: 'acta 2001' })).toMatchObject([{ name: 'Acta 2001' }]);
  expect(await ask('palette-search', { q: 'acta 2000' })).toEqual([]);
});

it('finds documents by name and text alike, the named ones first', async () => {
  const named = await make('create-document', { name: 'Ñandúes del sur', content: '<p>Aves</p>' });
  const told = await make('create-document', {
    name: 'Viaje',
    content: '<p>Salimos temprano</p><p>Vimos ñandúes y <b>guanacos</b></p>',
  });
  const find = async (q: string) =>
    (await ana.call('search-documents', { workspace_id: workspaceId, q }, 'GET')).body.data;
  expect(await find('nandu')).toEqual([
    { id: named.id, name: 'Ñandúes del sur', line: '' },
    { id: told.id, name: 'Viaje', line: 'Vimos ñandúes y guanacos' },
  ]);
  expect(await find('nandu avestruz')).toEqual([]);
});

it.each(["' | !", '*:', '', "x') or true --"])(
  'takes %j as what it is: words or none',
  async (q) => {
    expect((await search(q)).documents).toEqual([]);
  },
);

it('tells the names of everything, but not to strangers', async () => {
  const folder = await make('create-document', { name: 'Carpeta' });
  const inside = await make('create-document', { name: 'Hoja', parent_document_id: folder.id });
  const [person] = await make('upsert-knowledge', {
    entities: [{ canonical_name: 'Íñigo Peña', type: 'person' }],
  });
  const { body } = await ana.call('palette-names', { workspace_id: workspaceId }, 'GET');
  expect(body.data.documents.slice(0, 2)).toEqual([
    { id: inside.id, name: 'Hoja', parent_document_id: folder.id },
    { id: folder.id, name: 'Carpeta' },
  ]);
  expect(body.data.entities).toContainEqual({
    id: person.id,
    canonical_name: 'Íñigo Peña',
    type: 'person',
  });

  const eva = await server.person('eva');
  for (const name of ['palette-names', 'palette-search']) {
    const answer = await eva.call(name, { workspace_id: workspaceId, q: 'munoz' }, 'GET');
    expect(answer).toMatchObject({ status: 403, body: { success: false } });
  }
});

it('tells the names of what somebody received from elsewhere', async () => {
  const zoe = await server.person('zoe');
  const { id: own } = (await zoe.call('create-workspace', { name: 'De Zoe' })).body.data;
  const [person] = await make('upsert-knowledge', {
    entities: [{ canonical_name: 'Zoe', type: 'person' }],
  });
  await server.services.db.run(sql`
    update knowledge_entities
    set linked_user_id = ${zoe.id}, link_workspace_id = ${own}, link_status = 'accepted',
      linked_by = ${ana.id}
    where id = ${person.id}`);
  const related_entities = { people: [{ id: person.id }] };
  await make('create-task', { title: 'Firmar', related_entities });
  const { body } = await zoe.call('palette-names', { workspace_id: own }, 'GET');
  expect(body.data.tasks).toMatchObject([{ title: 'Firmar', read_only: true }]);
});

it('finds what others shared into a workspace, by name and by text', async () => {
  const eva = await server.person('eva');
  const { id: own } = (await eva.call('create-workspace', { name: 'De Eva' })).body.data;
  const folder = await make('create-document', { name: 'Obra' });
  const text = '<p>Los azulejos son verdes</p>';
  const inside = { name: 'Plano', parent_document_id: folder.id, content: text };
  const plan = await make('create-document', inside);
  await make('create-document', { name: 'Privado', content: text });
  const recap = await make('create-meeting', {
    name: 'Visita',
    summary: '## Obra\n- Faltan **azulejos**.',
  });
  const share = async (recurso: string, recurso_id: number, include_tree: boolean) => {
    const thing = { recurso, recurso_id };
    const given = { action: 'share', ...thing, email: eva.email, permission: 'view', include_tree };
    expect((await ana.call('manage-shares', given)).status).toBe(200);
    await eva.call('manage-shares', { action: 'place', ...thing, workspace_id: own });
  };
  const ask = async (name: string, fields = {}) =>
    (await eva.call(name, { workspace_id: own, q: 'azulejo', ...fields }, 'GET')).body.data;
  expect(await ask('search-documents')).toEqual([]);
  await share('document', folder.id, true);
  await share('meeting', recap.id, false);
  // What lies in a folder that was shared by itself stays out of sight.
  const alone = await make('create-document', { name: 'Sola' });
  const hidden = { name: 'Sueldos', summary: 'azulejos', parent_document_id: alone.id };
  await make('create-meeting', hidden);
  await share('document', alone.id, false);

  expect((await ask('palette-names')).meetings).toMatchObject([{ id: recap.id, name: 'Visita' }]);
  const line = 'Los azulejos son verdes';
  expect(await ask('search-documents')).toEqual([{ id: plan.id, name: 'Plano', line }]);
  expect(await ask('palette-search')).toMatchObject({
    documents: [{ id: plan.id, line }],
    meetings: [{ id: recap.id, line: 'Faltan azulejos.' }],
  });
  const listed = await eva.call('get-shares', { action: 'with_me' }, 'GET');
  expect(listed.body.data).toContainEqual(
    expect.objectContaining({
      recurso: 'meeting',
      notes_preview: expect.stringContaining('azulejos'),
    }),
  );
  // Another program that somebody let into this workspace sees nothing of others.
  expect(await ask('palette-search', { names: true })).toMatchObject({
    documents: [],
    meetings: [],
  });
});
