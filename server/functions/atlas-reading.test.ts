import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import type { FolderItem } from '../../src/records/atlas';
import { sql } from '../database/sql';
import { entity } from '../testing/atlas';
import { startTestServer, type TestServer } from '../testing/server';
import { changesOf, makeTeam, type Team } from '../testing/team';

let server: TestServer;
let team: Team;
beforeAll(async () => {
  server = await startTestServer();
});
afterAll(() => server.stop());
beforeEach(async () => {
  team = await makeTeam(server);
});

const ask = async (name: string, fields = {}, method = 'GET', person = team.ana) => {
  const { status, body } = await person.call(
    name,
    { workspace_id: team.workspaceId, ...fields },
    method,
  );
  return { status, ...body };
};
const add = (name: string, type?: string) => entity(server, team.workspaceId, name, type);
const create = async (what: string, fields: object) =>
  (await ask(`create-${what}`, fields, 'POST')).data.id;
const file = (tipo: string, id: number, entity_id: number, person = team.ana) =>
  ask('associate-item-entity', { tipo, id, entity_id }, 'POST', person);

test('two entities are related in one way, and a client in both directions', async () => {
  const [sur, obra] = [await add('Sur', 'project'), await add('Obra', 'project')];
  const pair = { from_entity_id: sur, to_entity_id: obra };
  const manage = (fields: object, method = 'POST', person = team.bruno) =>
    ask('manage-entity-relation', { ...pair, ...fields }, method, person);
  const saved = (await manage({})).data;
  expect(saved).toMatchObject({ ...pair, relation_type: 'hierarchy' });
  const list = async () => (await ask('get-workspace-relations')).data;
  const turned = { from_entity_id: obra, to_entity_id: sur };
  const client = { relation_type: 'client' };
  const sold = await manage({ action: 'add', ...client });
  expect(sold.relations).toMatchObject([
    { ...pair, ...client },
    { ...turned, ...client },
  ]);
  expect(await list()).toEqual(sold.relations);
  const bought = await manage({ action: 'update_type', ...client, ...turned });
  expect(bought.data).toMatchObject(turned);
  expect(await list()).toEqual(bought.relations);
  expect((await manage({ action: 'update_type', relation_type: 'team' })).data).toMatchObject({
    ...pair,
    relation_type: 'team',
  });
  expect(await list()).toMatchObject([{ ...pair, relation_type: 'team' }]);
  expect((await ask('get-entity-relations', { entity_id: obra })).data).toHaveLength(1);

  expect((await manage({}, 'POST', team.vera)).status).toBe(403);
  expect((await manage({}, 'DELETE', team.vera)).status).toBe(403);
  expect((await manage({ to_entity_id: sur })).status).toBe(400);
  const elsewhere = await makeTeam(server);
  const foreign = await entity(server, elsewhere.workspaceId, 'Ajena');
  expect((await manage({ to_entity_id: foreign })).status).toBe(404);
  expect((await ask('get-entity-relations', { entity_id: obra }, 'GET', team.zoe)).status).toBe(
    403,
  );

  await ask('delete-knowledge-entity', { id: obra }, 'DELETE');
  expect(await list()).toEqual([]);
  await ask('manage-trash', { action: 'restore', type: 'entity', id: obra }, 'POST');
  expect(await list()).toHaveLength(1);
  await manage({}, 'DELETE');
  expect((await manage({}, 'DELETE')).status).toBe(200);
  expect(await list()).toEqual([]);
  expect((await manage({ action: 'update_type' })).status).toBe(404);
});

test('whoever lists relations hears also of the one that another takes the place of', async () => {
  const [sur, obra] = [await add('Sur', 'project'), await add('Obra', 'project')];
  const relate = (from_entity_id: number, to_entity_id: number) =>
    ask('manage-entity-relation', { from_entity_id, to_entity_id }, 'POST');
  const before = await relate(sur, obra);
  const changes = changesOf(server, team.workspaceId);
  const now = await relate(obra, sur);
  expect(changes).toEqual([
    { tabla: 'entity_relations', op: 'INSERT', filas: [now.data.id, before.data.id] },
  ]);
});

test('whoever provides to a client still does when another entity becomes a part of them', async () => {
  const [acme, beta, old, delta] = await Promise.all(
    ['Acme', 'Beta', 'Acme SA', 'Delta'].map((name) => add(name, 'organization')),
  );
  const relate = (from_entity_id?: number, to_entity_id?: number, relation_type = 'client') =>
    ask('manage-entity-relation', { from_entity_id, to_entity_id, relation_type }, 'POST');
  await relate(old, beta);
  await relate(old, delta);
  await relate(delta, acme, 'partner');
  await ask('merge-knowledge-entities', { source_id: old, target_id: acme }, 'POST');
  const { data } = await ask('get-entity-relations', { entity_id: acme });
  expect(data).toMatchObject([
    { from_entity_id: delta, to_entity_id: acme, relation_type: 'partner' },
    { from_entity_id: acme, to_entity_id: beta, relation_type: 'client' },
    { from_entity_id: beta, to_entity_id: acme, relation_type: 'client' },
  ]);
});

test('recordings in which nobody was heard belong to whom their name or event is about', async () => {
  const sur = await add('Sur', 'organization');
  const about = { related_entities: { clients: [{ id: sur }] } };
  const event_id = await create('event', { title: 'Ronda', start_date: '2027-01-04', ...about });
  const notes = '<h2>Temas</h2><p>Se habló.</p><p>Sigue</p>';
  const named = await create('meeting', { name: 'Charla con Sur', notes });
  const planned = await create('meeting', { event_id });
  const renamed = await create('meeting', { name: 'Otra' });
  await create('meeting', { name: 'Ajena' });
  await ask('update-meeting', { id: renamed, name: 'Precios de sur' }, 'PUT');
  const { data } = await ask('get-entity-dossier', { entity_id: sur });
  const read = data.meetings.map(({ id, summary }: Record<string, unknown>) => [id, summary]);
  expect(read.sort()).toEqual([
    [named, 'Temas · Se habló. Sigue'],
    [planned, ''],
    [renamed, ''],
  ]);
});

test('the dossier gathers what is filed under an entity, and what lies in its folder', async () => {
  const [sur, norte] = [await add('Súr', 'project'), await add('Norte', 'project')];
  const folder = await create('document', { name: 'sur' });
  const inside = await create('document', { name: 'Plan', parent_document_id: folder });
  const canvas = await create('canvas', { name: 'Mapa', parent_document_id: inside });
  const tagged = await create('document', {
    name: 'Acta',
    content: '<p>Dos <b>pala</b>bras &amp;</p>',
  });
  const naming = await create('document', { name: 'Carta', content: '<p>Va al sur</p>' });
  const titled = await create('document', { name: 'Oferta para Sur' });
  await create('document', { name: 'Riego', content: '<p>Un surco</p>' });
  const meeting = await create('meeting', { name: 'Reunión', summary: '## Hoy\n- Se **habló**' });
  await file('documento', tagged, sur);
  await file('recap', meeting, sur);
  await create('task', { title: 'Pintar', related_entities: { projects: [{ id: sur }] } });
  await ask('manage-entity-relation', { from_entity_id: norte, to_entity_id: sur }, 'POST');
  const { db } = server.services;
  await db.run(sql`
    insert into daily_notes (workspace_id, date, content) values
      (${team.workspaceId}, '2027-01-02', ${`<p>${'largo '.repeat(100)} el SUR ${'fin '.repeat(100)}</p>`}),
      (${team.workspaceId}, '2027-01-03', '<p>Un surco</p>'),
      (${team.workspaceId}, '2027-01-04', '[{"type":"p","content":[{"type":"text","text":"Súr"}]}]')`);

  const { data } = await ask('get-entity-dossier', { entity_id: sur, excerpt_chars: 40 });
  expect(data).toMatchObject({
    notes: [
      { date: '2027-01-04', snippet: 'Súr' },
      { date: '2027-01-02', snippet: expect.stringMatching(/^.{18,22}SUR.{15,20}$/) },
    ],
    relations: [{ from_entity_id: norte, to_entity_id: sur }],
    tasks: [{ title: 'Pintar', related_entities: { projects: [{ id: sur, name: 'Súr' }] } }],
    definitions: [],
    documents: [{ id: tagged, name: 'Acta', excerpt: 'Dos palabras &' }],
    documents_naming: [{ id: titled }, { id: naming, excerpt: 'Va al sur' }],
    meetings: [{ id: meeting, summary: 'Hoy · Se habló' }],
  });
  const { docs, canvas: canvases, recaps, subproyectos } = data.carpeta;
  expect(new Set(docs.map(({ id, raiz, en }: never) => [id, raiz, en].join()))).toEqual(
    new Set([`${folder},true,`, `${inside},false,sur`, `${tagged},true,`]),
  );
  expect(canvases).toMatchObject([{ id: canvas, nombre: 'Mapa', en: 'Plan' }]);
  expect(recaps).toMatchObject([{ id: meeting }]);
  expect(subproyectos).toEqual([{ id: norte, nombre: 'Norte', recaps: 0 }]);

  expect((await ask('get-entity-dossier', { entity_id: sur }, 'GET', team.zoe)).status).toBe(403);
  expect((await file('documento', tagged, norte, team.vera)).status).toBe(403);
  const elsewhere = await makeTeam(server);
  const foreign = await entity(server, elsewhere.workspaceId, 'Ajena');
  expect((await ask('get-entity-dossier', { entity_id: foreign })).status).toBe(404);
  expect((await file('documento', tagged, foreign)).status).toBe(404);
  const theirs = { workspace_id: elsewhere.workspaceId, name: 'Ajeno' };
  const foreignDocument = (await elsewhere.ana.call('create-document', theirs)).body.data.id;
  expect((await file('documento', foreignDocument, sur)).status).toBe(404);
});

test('a project keeps the folders of all its names, also when it has become a part of another', async () => {
  const [autumn, winter] = [
    await add('Campaña Otoño', 'project'),
    await add('Invierno', 'project'),
  ];
  for (const name of ['CAMPAÑA OTOÑO', 'Invierno']) {
    await create('document', {
      name: 'Plan',
      parent_document_id: await create('document', { name }),
    });
  }
  const filed = async (entity_id: number) => {
    const { carpeta } = (await ask('get-entity-dossier', { entity_id })).data;
    return carpeta.docs.map(({ nombre, en }: FolderItem) => [en, nombre].join('/')).sort();
  };
  // The folder is written otherwise, and so keeps its name.
  await ask('update-knowledge-entity', { id: autumn, canonical_name: 'Otoño' }, 'PATCH');
  expect(await filed(autumn)).toEqual(['/CAMPAÑA OTOÑO', 'CAMPAÑA OTOÑO/Plan']);
  await ask('merge-knowledge-entities', { source_id: autumn, target_id: winter }, 'POST');
  const both = ['/CAMPAÑA OTOÑO', '/Invierno', 'CAMPAÑA OTOÑO/Plan', 'Invierno/Plan'];
  expect(await filed(winter)).toEqual(both);
});

test('an entity has the tasks in its charge or named after it, and nothing of who bears a longer name', async () => {
  const [marta, other] = [await add('Marta'), await add('Marta Gómez')];
  const task = (title: string, fields = {}) => create('task', { title, ...fields });
  const insurance = await task('Pagar el seguro');
  await ask('update-task', { task_id: insurance, assignee_entity_id: marta }, 'POST');
  const called = await task('Llamar a marta');
  await task('Escribir a Marta Gómez');
  await ask('update-task', { task_id: called, status: 'completed' }, 'POST');
  const { db } = server.services;
  await db.run(sql`
    insert into daily_notes (workspace_id, date, content) values
      (${team.workspaceId}, '2027-01-02', '<p>Marta Gómez llegó tarde. Marta, no.</p>'),
      (${team.workspaceId}, '2027-01-03', '<p>Marta Gómez llegó tarde.</p>')`);
  const dossier = async (entity_id: number, fields = {}) =>
    (await ask('get-entity-dossier', { entity_id, ...fields })).data;
  expect(await dossier(marta)).toMatchObject({
    tasks: [{ title: 'Pagar el seguro' }, { title: 'Llamar a marta' }],
    notes: [{ date: '2027-01-02' }],
  });
  expect(await dossier(other)).toMatchObject({
    tasks: [{ title: 'Escribir a Marta Gómez' }],
    notes: [{ date: '2027-01-03' }, { date: '2027-01-02' }],
  });

  await task('Invitar a Marta', { due_date: '2020-01-01' });
  await task('Saludar a Marta');
  expect(await dossier(marta, { task_limit: 1 })).toMatchObject({
    tasks: [{ title: 'Invitar a Marta' }, { title: 'Llamar a marta' }],
    tasks_left: { tareas: 2, hitos: 0 },
  });
});

test('somebody who gets a surname keeps the tasks that call them by their first name, while nobody else has it', async () => {
  const [marta, luz] = [await add('Marta'), await add('Luz')];
  const titles = ['Llamar a Marta', 'Call Marta Friday', 'Avisar a Marta Gómez', 'Pagar la luz'];
  for (const title of [...titles, 'Cena con Luz']) await create('task', { title });
  const tasksOf = async (entity_id: number) => {
    const { tasks } = (await ask('get-entity-tasks', { entity_id })).data;
    return tasks.map(({ title }: { title: string }) => title).sort();
  };
  for (const [id, canonical_name] of [
    [marta, 'Marta Ruiz'],
    [luz, 'Luz Paz'],
  ]) {
    await ask('update-knowledge-entity', { id, canonical_name, reescribir: false }, 'PATCH');
  }
  expect(await tasksOf(marta)).toEqual(['Call Marta Friday', 'Llamar a Marta']);
  expect(await tasksOf(luz)).toEqual(['Cena con Luz']);
  await add('Marta Sosa');
  expect(await tasksOf(marta)).toEqual([]);
});

test('documents are filed under entities and taken off again', async () => {
  const [luz, id] = [await add('Luz'), await create('document', { name: 'Acta' })];
  const both = { document_id: id, knowledge_entity_id: luz };
  await ask('associate-document-entity', both, 'POST');
  await ask('associate-document-entity', both, 'POST');
  expect((await ask('get-document-entities', { document_id: id })).data).toMatchObject([
    { id: luz },
  ]);
  expect((await ask('get-documents-by-entity', { entity_id: luz })).data).toMatchObject([{ id }]);
  expect((await ask('vistazo', { tipo: 'documento', id })).data).toMatchObject({ nombre: 'Acta' });
  expect((await ask('dissociate-document-entity', both, 'DELETE', team.vera)).status).toBe(403);
  await ask('dissociate-document-entity', both, 'DELETE');
  expect((await ask('get-documents-by-entity', { entity_id: luz })).data).toEqual([]);
});

test('what moves from one entity to another leaves the first, and can be taken off any', async () => {
  const [from, to] = [await add('Sur', 'project'), await add('Norte', 'project')];
  const id = await create('canvas', { name: 'Mapa' });
  const item = { tipo: 'canvas', id };
  const folder = async (entity_id: number) =>
    (await ask('get-entity-dossier', { entity_id })).data.carpeta.canvas;
  await file('canvas', id, from);
  const move = { ...item, entity_id: to, desde: from };
  expect((await ask('associate-item-entity', move, 'POST')).data).toEqual({
    es_nuevo: true,
    salio: true,
    la_ve: null,
  });
  expect([await folder(from), await folder(to)]).toMatchObject([[], [{ id, etiquetado: true }]]);
  const off = { ...item, entity_id: to };
  expect((await ask('dissociate-item-entity', off, 'DELETE', team.vera)).status).toBe(403);
  await ask('dissociate-item-entity', off, 'DELETE');
  expect(await folder(to)).toEqual([]);
});

test('who appears together more than by chance is told apart from who just appears a lot', async () => {
  const [ana, eva, sur, luz] = [
    await add('Ana'),
    await add('Eva'),
    await add('Sur'),
    await add('Luz'),
  ];
  // Luz is everywhere; Ana and Eva always come together.
  const rows = [
    [ana, eva, luz],
    [ana, eva, luz],
    [ana, eva, luz],
    [sur, luz],
    [sur, luz],
    [sur, luz],
  ];
  for (const people of rows) {
    const meeting = await create('meeting', {});
    for (const each of people) await file('recap', meeting, each);
  }
  const edges = (await ask('get-atlas-graph-edges')).data;
  expect(edges).toEqual({
    wiki: [],
    semantic: [{ from_id: ana, to_id: eva, npmi: 1, together: 3 }],
    sombras: [],
  });
  const insights = (await ask('get-entity-insights', { entity_id: ana, limit: 8 })).data;
  expect(insights).toMatchObject({
    relations: [{ id: eva, name: 'Eva', type: 'person', together: 3, lift: 2 }],
    cooccurrence: [
      { id: eva, together: 3 },
      { id: luz, together: 3 },
    ],
    centroid_chunks: 3,
  });
  await ask('manage-entity-relation', { from_entity_id: eva, to_entity_id: ana }, 'POST');
  const fresh = await ask('get-entity-insights', { entity_id: ana, only_new: 'true' });
  expect(fresh.data.relations).toEqual([]);

  await server.services.db.run(
    sql`update knowledge_entities set confianza = 'sombra' where id = ${eva}`,
  );
  const { semantic, sombras } = (await ask('get-atlas-graph-edges', { limit: 1 })).data;
  expect(semantic).toEqual([]);
  expect(sombras).toEqual([{ from_id: ana, to_id: eva, veces: 3 }]);
});

test('a list of everybody pairs nobody', async () => {
  const everybody = Array.from({ length: 101 }, (_, at) => ({ canonical_name: `Persona ${at}` }));
  const { data } = await ask('upsert-knowledge', { entities: everybody }, 'POST');
  const edges = async () =>
    (await ask('get-atlas-graph-edges', { min_together: 1, min_npmi: -1 })).data.semantic;
  const id = await create('document', { name: 'Lista' });
  const fileAll = (ids: number[]) =>
    server.services.db.run(sql`
      insert into document_entities (document_id, entity_id) select ${id}, unnest(${ids}::bigint[])`);
  const [last, ...others] = data.map((each: { id: number }) => each.id);
  await fileAll(others);
  expect(await edges()).not.toEqual([]);
  await fileAll([last]);
  expect(await edges()).toEqual([]);
});

test('the history tells who did what, in pages', async () => {
  const entities = [{ canonical_name: 'Luz', type: 'person' }];
  const [{ id }] = (await ask('upsert-knowledge', { entities }, 'POST')).data;
  await ask('update-knowledge-entity', { id, type: 'project', context: 'x' }, 'PATCH', team.bruno);
  await ask('update-knowledge-entity', { id, canonical_name: 'Sol' }, 'PATCH');
  const page = async (fields: object) => (await ask('atlas-historial', fields, 'POST')).data;
  const first = await page({ limit: 2, entity_id: id });
  expect(first.items).toMatchObject([
    { accion: 'renombrada', propio: true, detalle: { antes: 'Luz', despues: 'Sol' } },
    {
      accion: 'editada',
      origen: 'manual',
      propio: false,
      entity_name: 'Luz',
      detalle: {
        antes: { tipo: 'person', contexto: null },
        despues: { tipo: 'project', contexto: 'x' },
      },
    },
  ]);
  const second = await page({ limit: 2, entity_id: id, antes_de: first.siguiente });
  expect(second).toMatchObject({ items: [{ accion: 'creada' }], siguiente: null });
  expect(await page({ origen: 'mcp' })).toEqual({ items: [], siguiente: null });
  expect(await page({ accion: 'cuerpo', id: first.items[0].id })).toEqual({ cuerpo: null });
  expect((await ask('atlas-historial', {}, 'POST', team.zoe)).status).toBe(403);
});

test('an entity has no article until one is written', async () => {
  const [luz, sol] = [await add('Luz'), await add('Sol')];
  const read = async (entity_id: number) => (await ask('get-atlas-page', { entity_id })).data;
  expect(await read(luz)).toEqual({ page: null, links: [], backlinks: [] });
  const { db } = server.services;
  await db.run(sql`insert into atlas_pages (entity_id, body_md) values (${luz}, 'Con [[Sol]]')`);
  await db.run(sql`insert into atlas_page_links values (${luz}, ${sol})`);
  expect(await read(luz)).toMatchObject({
    page: { body_md: 'Con [[Sol]]', citations: [] },
    links: [{ id: sol, name: 'Sol' }],
  });
  expect(await read(sol)).toMatchObject({ page: null, backlinks: [{ id: luz, name: 'Luz' }] });
  expect((await ask('get-atlas-graph-edges')).data.wiki).toEqual([[luz, sol]]);
});
