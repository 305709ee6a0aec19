import { afterAll, beforeAll, expect, test } from 'vitest';
import { sql } from '../../database/sql';
import { type FakeModel, startFakeModel } from '../../testing/fakeModel';
import { startTestServer, type TestServer } from '../../testing/server';
import { makeTeam, type Team } from '../../testing/team';

let model: FakeModel;
let server: TestServer;
let team: Team;

beforeAll(async () => {
  model = await startFakeModel();
  server = await startTestServer({ aiUrl: model.url });
  team = await makeTeam(server);
});
afterAll(async () => {
  await server?.stop();
  await model.stop();
});

test.each([
  ['{"A": "Otra", "B": "Bruno", "C": null}', { B: { name: 'Bruno' } }],
  ['{"Speaker B": "Bruno", "C": ["Eva"]}', { B: { name: 'Bruno' } }],
  ['{"B": "Unknown", "C": "Unknown"}', {}],
  ['{"B": "Desconocido", "C": "Eva"}', {}],
  ['{"B": "Ana Paz", "C": "Bruno"}', { C: { name: 'Bruno' } }],
  ['{"B": "Bruno", "C": "Bruno"}', {}],
])('speakers get the names that they say, and of %s what is one', async (answer, guessed) => {
  model.says(answer);
  const transcript = [
    '[0:01] Speaker A: Hola, soy Ana Paz.',
    '[0:03] Speaker B: Hola Ana. ¿Y Bruno?',
    '[0:05] Speaker C: Un desconocido me llamó, Eva.',
    '[0:07] Eva: A mí también.',
  ].join('\n');
  const input = { workspace_id: team.workspaceId, transcript };
  const { body } = await team.bruno.call('infer-speaker-names', input);
  expect(body.speakers).toEqual({ A: { name: 'Ana Paz' }, ...guessed });
});

test('everybody sees their own part, and what they made of it', async () => {
  const { workspaceId, bruno, vera } = team;
  const make = async (name: string, input: object) =>
    (await bruno.call(name, { workspace_id: workspaceId, ...input })).body.data;
  await bruno.call('get-knowledge', { workspace_id: workspaceId }, 'GET');
  const transcription =
    'Yo: Yo armo el presupuesto de redes.\nEva: Bruno conoce bien a la agencia.';
  const { id } = await make('create-meeting', { transcription, duration_minutes: 10 });
  const own = async (person = bruno) =>
    (await person.call('get-own-part', { meeting_id: id }, 'GET')).body.data;
  expect(await own()).toMatchObject({
    dicho: [{ texto: 'Yo armo el presupuesto de redes.' }],
    menciones: [{ texto: 'Bruno conoce bien a la agencia.', de: 'Eva' }],
    contenido: expect.stringContaining('## Te nombraron\n- Bruno conoce'),
  });
  expect(await own(vera)).toMatchObject({ contenido: null });
  const save = (content: string, base?: string | null) =>
    vera.call('save-own-part', { meeting_id: id, content, base });
  await save('Nada para mí');
  const { contenido_hash: base } = await own(vera);
  expect((await save('Algo para mí', base)).status).toBe(200);
  // From a page that was opened before.
  for (const older of [base, undefined]) {
    expect(await save('Nada más', older)).toMatchObject({
      status: 409,
      body: { code: 'text_changed', contenido: 'Algo para mí' },
    });
  }
  expect((await own(vera)).contenido).toBe('Algo para mí');
});

test('colleagues are called by their first names', async () => {
  const { workspaceId, bruno } = team;
  const { db } = server.services;
  await db.run(sql`
    update knowledge_entities set canonical_name = 'Bruno Sosa', name_key = 'bruno sosa'
    where self_of = ${bruno.id}`);
  const transcription = 'Bruno: Mando el presupuesto mañana.\nEva: Bruno conoce bien a la agencia.';
  const created = await team.ana.call('create-meeting', {
    workspace_id: workspaceId,
    transcription,
  });
  const asked = { meeting_id: created.body.data.id };
  expect((await bruno.call('get-own-part', asked, 'GET')).body.data).toMatchObject({
    dicho: [{ texto: 'Mando el presupuesto mañana.' }],
    menciones: [{ texto: 'Bruno conoce bien a la agencia.' }],
  });
});

test('what is on the screen is added to the recap at its second', async () => {
  const { ana, workspaceId } = team;
  const { body } = await ana.call('create-meeting', { workspace_id: workspaceId });
  const look = (second: number) =>
    ana.call('analyze-screenshot', { meeting_id: body.data.id, image: 'AAAA', second });
  model.says('Una planilla.\n\nTotal: 12');
  expect((await look(340.7)).body.data).toEqual({ description: 'Una planilla.\nTotal: 12' });
  expect(model.asked.at(-1)?.hasImage).toBe(true);
  await look(6005);
  const recap = await ana.call('get-meeting', { id: body.data.id }, 'GET');
  expect(recap.body.data.screen_description).toBe(
    '[05:40] Una planilla.\nTotal: 12\n\n[100:05] Una planilla.\nTotal: 12',
  );
});
