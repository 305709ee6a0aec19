import { randomUUID } from 'node:crypto';
import { Client, StreamableHTTPClientTransport } from '@modelcontextprotocol/client';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { sql } from '../database/sql';
import { startTestServer, type TestPerson, type TestServer } from '../testing/server';
import { changesOf, makeTeam, type Team } from '../testing/team';

let server: TestServer;
let team: Team;
beforeAll(async () => {
  server = await startTestServer();
  team = await makeTeam(server);
});
afterAll(() => server.stop());

async function tokenOf(person: TestPerson, token_type = 'mcp'): Promise<string> {
  const fields = { workspace_id: team.workspaceId, name: 'Asistente', token_type };
  return (await person.call('create-api-token', fields)).body.data.token;
}

/** What a program can do that holds this token: each call answers the text, a refusal after "✗". */
async function program(token: string) {
  const client = new Client({ name: 'test', version: '1' });
  const requestInit = { headers: { authorization: `Bearer ${token}` } };
  const address = new URL(`${server.url}/functions/v1/mcp`);
  await client.connect(new StreamableHTTPClientTransport(address, { requestInit }));
  const { tools } = await client.listTools();
  return async (name: string, fields: Record<string, unknown> = {}) => {
    const asksWhere = tools.find((tool) => tool.name === name)?.inputSchema.properties ?? {};
    const where = 'workspace_id' in asksWhere ? { workspace_id: team.workspaceId } : {};
    const { content, isError } = await client.callTool({
      name,
      arguments: { ...where, ...fields },
    });
    const [part] = content;
    return (isError ? '✗ ' : '') + (part?.type === 'text' ? part.text : '');
  };
}

const idIn = (text: string) => Number(/_id (\d+)/.exec(text)?.[1]);

test('what a program does is done as the person, and the workspace hears of it', async () => {
  const { bruno, workspaceId } = team;
  const { db } = server.services;
  const changes = changesOf(server, workspaceId);
  const use = await program(await tokenOf(bruno));
  expect(await use('list_workspaces')).toMatch(/^Hoy es \d{4}-.*\n- Equipo \(workspace_id: /);

  const task_id = idIn(await use('create_task', { title: 'Llamar', due_date: '2027-03-09' }));
  expect(await use('list_tasks')).toBe(
    `- task_id ${task_id} (pendiente, para el 2027-03-09): Llamar`,
  );
  expect(await use('update_task', { task_id, status: 'completed' })).toContain('(hecha');
  expect(await db.many(sql`select source_type, created_by from tasks`)).toEqual([
    { source_type: 'mcp', created_by: bruno.id },
  ]);
  expect(await use('create_task', { title: 'x', due: '2027-03-09' })).toMatch(/^✗.*"due"/s);

  const lines = Array.from({ length: 12 }, (_, index) => `- [ ] tarea ${index}`);
  await Promise.all(lines.map((markdown) => use('add_to_day', { markdown })));
  const date = new Date().toISOString().slice(0, 10);
  expect((await use('read_day', { date })).split('\n').sort()).toEqual(lines.sort());

  const entity_id = idIn(await use('create_entity', { name: 'Acme', type: 'organization' }));
  await use('update_entity', { entity_id, description: 'Hace techos.' });
  expect(await use('read_entity', { entity_id })).toContain('# Acme\n\nHace techos.');
  const kind = 'correccion';
  await use('contribute_to_entity', { entity_id, kind, text: 'Hace techos y pisos.' });
  expect(await use('read_entity', { entity_id })).toContain('(correccion): Hace techos y pisos.');
  await bruno.call('generate-entity-wiki', { workspace_id: workspaceId, entity_id });
  expect(await db.many(sql`select body_md from atlas_pages`)).toMatchObject([
    { body_md: expect.stringContaining('- Hace techos y pisos.') },
  ]);
  expect(
    await db.many(sql`
      select accion, origen, cliente from atlas_history where origen = 'mcp' order by id`),
  ).toEqual(
    ['creada', 'editada', 'aporte'].map((accion) => ({
      accion,
      origen: 'mcp',
      cliente: 'Asistente',
    })),
  );

  const other = idIn(await use('create_entity', { name: 'Beta', type: 'organization' }));
  const ends = { from_entity_id: entity_id, to_entity_id: other };
  await use('relate_entities', { ...ends, relation_type: 'client' });
  expect(await use('read_entity', { entity_id: other })).toContain(
    '## Relaciones\n\n- Beta es cliente de Acme (client)',
  );
  expect(new Set(changes.map(({ tabla, op }) => `${op} ${tabla}`))).toEqual(
    new Set([
      ...['INSERT tasks', 'UPDATE tasks', 'UPDATE daily_notes'],
      ...['INSERT knowledge_entities', 'UPDATE knowledge_entities', 'INSERT entity_relations'],
    ]),
  );
});

test('a document is rewritten only by whoever read its last text, which stays among the versions', async () => {
  const { bruno } = team;
  const use = await program(await tokenOf(bruno));
  const markdown = '# Plan\n\n- [x] uno';
  const document_id = idIn(await use('create_document', { name: 'Obra', markdown }));
  const read = () => use('read_document', { document_id });
  const version = /version: (\w+)/.exec(await read())?.[1];
  await use('add_to_document', { document_id, markdown: '- [ ] dos' });
  expect(await read()).toContain(`${markdown}\n- [ ] dos`);

  const rewritten = { document_id, markdown: 'Otro texto' };
  expect(await use('replace_document', { ...rewritten, version })).toMatch(
    /^✗ Alguien más escribió/,
  );
  const last = /version: (\w+)/.exec(await read())?.[1];
  expect(await use('replace_document', { ...rewritten, version: last })).toContain('Obra');
  expect(await read()).toMatch(/\)\n\nOtro texto$/);
  const { body } = await bruno.call('get-document', { id: document_id }, 'GET');
  expect(JSON.stringify(body.data.backups)).toContain('uno');
  expect(await use('search', { query: 'obra' })).toContain(`document_id ${document_id}, "Obra"`);
});

test('what is taken along into another text shows there, too', async () => {
  const { ana, workspaceId } = team;
  const { settings, db } = server.services;
  const use = await program(await tokenOf(ana));
  const path = `${workspaceId}/${randomUUID()}.png`;
  const picture = `![Plano](${settings.publicUrl}/storage/v1/object/public/editor-assets/${path})`;
  const markdown = `${picture}\n\nSegún [Obra](#qvdoc-1)`;
  const document_id = idIn(await use('create_document', { name: 'Copia', markdown }));
  await use('add_to_document', { document_id, markdown });
  const { body } = await ana.call('create-meeting', { workspace_id: workspaceId, name: 'Obra' });
  await use('add_to_recap', { recap_id: body.data.id, markdown });
  const { content, notes } = await db.one<Record<'content' | 'notes', string>>(sql`
    select content, notes from documents, meetings
    where documents.id = ${document_id} and meetings.id = ${body.data.id}`);
  const types = [content, notes].map((text) => [...text.matchAll(/"type":"(image|docref|link)"/g)]);
  expect(types.map((found) => found.map(([, type]) => type))).toEqual([
    ['image', 'docref', 'image', 'docref'],
    ['image', 'docref'],
  ]);
  expect(await use('read_document', { document_id })).toContain(`${markdown}\n\n${markdown}`);
});

test('what was made in a chat is kept with its versions, under the assistant that it comes from', async () => {
  const { ana } = team;
  const fields = { workspace_id: team.workspaceId, name: 'Claude Code', token_type: 'mcp' };
  const use = await program((await ana.call('create-api-token', fields)).body.data.token);
  const page = { name: 'Tablero', type: 'html', content: '<p>Uno</p>' };
  const artifact_id = idIn(await use('save_artifact', page));
  expect(await use('save_artifact', { ...page, artifact_id })).toContain('versión 2');
  const { body } = await ana.call('get-artifact', { artifact_id });
  expect(body.data.artifact).toMatchObject({ origen: 'claude', version_actual: 2 });
});

test('a program can do no more than its token and its person', async () => {
  const { ana, bruno, workspaceId } = team;
  const { db } = server.services;
  const other = (await bruno.call('create-workspace', { name: 'Otro' })).body.data.id;
  const fields = { workspace_id: other, name: 'Secreta' };
  const secret = (await bruno.call('create-meeting', fields)).body.data.id;
  const token = await tokenOf(bruno);
  const use = await program(token);
  expect(await use('read_recap', { recap_id: secret })).toMatch(/^✗ .*otro workspace/);
  expect(await use('search', { workspace_id: other, query: 'secreta' })).toMatch(/^✗/);
  expect(await use('list_workspaces')).not.toContain('Otro');

  const member = sql`workspace_id = ${workspaceId} and user_id = ${bruno.id}`;
  await db.run(sql`update workspace_members set role = 'viewer' where ${member}`);
  expect(await use('create_task', { title: 'x' })).toMatch(/^✗ Tu rol/);
  expect(await use('search', { query: 'llamar' })).toContain('Llamar');
  await db.run(sql`delete from workspace_members where ${member}`);
  expect(await use('search', { query: 'llamar' })).toMatch(/^✗ No tenés acceso/);

  await db.run(sql`delete from api_tokens where user_id = ${bruno.id}`);
  for (const refused of [token, await tokenOf(ana, 'clipper'), ana.token, '']) {
    const reply = await fetch(`${server.url}/functions/v1/mcp`, {
      method: 'POST',
      headers: { authorization: `Bearer ${refused}` },
    });
    expect(reply.status).toBe(401);
    expect(reply.headers.get('www-authenticate')).toContain('/oauth-protected-resource"');
  }
});

test('a list that is too long says how it goes on, and an hour gets its day', async () => {
  const { ana, workspaceId } = team;
  const use = await program(await tokenOf(ana));
  await server.services.db.run(sql`
    insert into documents (workspace_id, name) select ${workspaceId}, 'Lote ' || n from generate_series(1, 205) n`);
  expect(await use('list_documents', { name: 'Lote' })).toMatch(/ 205 en total.*from 200\.\)$/);
  const rest = (await use('list_documents', { name: 'Lote', from: 200 })).split('\n');
  expect(rest).toHaveLength(6);
  expect(rest.at(-1)).not.toContain('Las que siguen');

  const made = await use('create_task', { title: 'Regar', remind_time: '09:30' });
  expect(made).toMatch(/para el \d{4}-\d\d-\d\d, con aviso a las 09:30/);
  const task_id = idIn(made);
  expect(await use('update_task', { task_id, due_date: null })).not.toContain('aviso');
  expect(await use('update_task', { task_id, remind_time: '10:00' })).toMatch(/para el .*10:00/);
});
