import { rm } from 'node:fs/promises';
import { strFromU8, unzipSync } from 'fflate';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { sql } from '../database/sql';
import { fileOf } from '../storage/objects';
import { taskFields } from '../tasks/changes';
import { startTestServer, type TestPerson, type TestServer } from '../testing/server';
import { makeTeam, type Team } from '../testing/team';
import { upload } from '../testing/uploads';

let server: TestServer;
let team: Team;
beforeAll(async () => {
  server = await startTestServer({ publicUrl: 'https://app.example.com' });
  team = await makeTeam(server);
});
afterAll(() => server.stop());

const ask = ({ token }: TestPerson) =>
  fetch(`${server.url}/functions/v1/export-account`, {
    method: 'POST',
    headers: { authorization: `Bearer ${token}` },
  });

test('an account is exported whole, with what it may read, and not again at once', async () => {
  const { ana, vera, zoe, workspaceId } = team;
  const add = async (name: string, fields: object) =>
    (await ana.call(name, { workspace_id: workspaceId, ...fields })).body.data.id as number;
  const { url } = await upload(server, ana, workspaceId, { type: 'image/png' });
  const folder = await add('create-document', { name: 'Obra/Norte' });
  const picture = `<p>Hola</p><img src="${url}" alt="foto">`;
  const inside = { name: 'plan', parent_document_id: folder, content: picture };
  const plan = await add('create-document', inside);
  await add('create-document', { ...inside, name: 'Plan', content: 'ñ🎉'.repeat(100_001) });
  await server.services.db.run(sql`
    insert into documents (workspace_id, name, content)
    select ${workspaceId}, 'Nota', n::text from generate_series(1, 45) as n`);
  const [bruno] = (
    await ana.call('upsert-knowledge', {
      workspace_id: workspaceId,
      entities: [{ canonical_name: 'Bruno', type: 'person' }],
    })
  ).body.data;
  const related_entities = { people: [{ id: bruno.id }] };
  const task_id = await add('create-task', { title: 'Llamar', related_entities });
  await ana.call('update-task', { task_id, assignee_entity_id: bruno.id });
  const page = { name: 'Menú', tipo: 'html', origen: 'claude', content: '<h1>ñandú</h1>' };
  await add('save-artifact', page);
  await add('save-artifact', { ...page, name: 'Carta' });
  const { path } = await server.services.db.one<{ path: string }>(sql`
    select path from artifact_versions join artifacts on id = artifact_id where name = 'Carta'`);
  await rm(fileOf(server.services, 'editor-assets', path));
  // In the evening it is tomorrow in Greenwich.
  await add('create-meeting', { name: 'Cena', date: '2027-01-02T02:40:00Z', summary: 'Rica' });
  await server.services.db.run(
    sql`update profiles set timezone = 'America/Buenos_Aires' where user_id = ${vera.id}`,
  );
  await zoe.call('create-workspace', { name: 'Ajeno' });

  const reply = await ask(vera);
  const files = unzipSync(new Uint8Array(await reply.arrayBuffer()));
  const read = (path: string) => strFromU8(files[`Equipo/${path}`] ?? new Uint8Array());
  expect(read('documentos/Obra_Norte/plan.md')).toBe(
    `Hola\n![foto](https://app.example.com/workspace?doc=${plan}&ws=${workspaceId})`,
  );
  expect(read('documentos/Obra_Norte/Plan (2).md')).toBe('ñ🎉'.repeat(100_001));
  expect(read('documentos/Nota (45).md')).toBe('45');
  expect(read('reuniones/2027-01-01 Cena.md')).toContain('Rica');
  expect(read('artefactos/Menú.html')).toBe('<h1>ñandú</h1>');
  expect(files).not.toHaveProperty(['Equipo/artefactos/Carta.html']);
  expect(read('artefactos/no encontrados.md')).toContain('\n- Carta\n');
  expect(JSON.parse(read('documentos.json'))).toHaveLength(48);
  const tasks = JSON.parse(read('tareas.json'));
  expect(tasks).toMatchObject([
    { title: 'Llamar', assignee_entity_id: bruno.id, entity_ids: [bruno.id], comments: [] },
  ]);
  // That one tells when a change is made.
  const { local_date: _, ...written } = taskFields.shape;
  for (const field of Object.keys(written)) expect(tasks[0]).toHaveProperty(field);
  expect(JSON.parse(read('calendario.json'))).toEqual([]);
  expect(Object.keys(files).filter((path) => !path.startsWith('Equipo/'))).toEqual(['perfil.json']);

  expect((await ask(vera)).status).toBe(429);
  expect((await ask(ana)).status).toBe(200);
});
