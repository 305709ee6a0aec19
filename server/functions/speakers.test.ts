import { afterAll, beforeAll, expect, test } from 'vitest';
import { entity } from '../testing/atlas';
import { startTestServer, type TestServer } from '../testing/server';
import { makeTeam, type Team } from '../testing/team';

let server: TestServer;
let team: Team;
beforeAll(async () => {
  server = await startTestServer();
  team = await makeTeam(server);
});
afterAll(() => server.stop());

test('a person of the atlas has one voice, blended by weight, for members alone', async () => {
  const { workspaceId: workspace_id, ana, bruno, vera, zoe } = team;
  const luz = await entity(server, workspace_id, 'Luz');
  const hear = (embedding: number[], weight: number) => ({
    action: 'upsert',
    workspace_id,
    knowledge_entity_id: luz,
    label: 'Luz',
    embedding,
    weight,
  });
  await ana.call('manage-voiceprints', hear([2, 0], 3));
  const { item } = (await bruno.call('manage-voiceprints', hear([0, 1], 3))).body;
  expect(item).toMatchObject({ knowledge_entity_id: luz, weight: 6 });
  expect(item.embedding).toEqual([expect.closeTo(Math.SQRT1_2), expect.closeTo(Math.SQRT1_2)]);
  const list = { action: 'list', workspace_id };
  expect((await vera.call('manage-voiceprints', list)).body.items).toEqual([item]);

  const remove = { action: 'delete', id: item.id };
  expect((await zoe.call('manage-voiceprints', list)).status).toBe(403);
  expect((await zoe.call('manage-voiceprints', remove)).status).toBe(403);
  expect((await vera.call('manage-voiceprints', remove)).status).toBe(403);
  expect((await ana.call('manage-voiceprints', remove)).status).toBe(200);
  expect((await ana.call('manage-voiceprints', list)).body.items).toEqual([]);
});

test('everybody has one voice of their own, which nobody else reads', async () => {
  const voice = {
    aparato: 'escritorio',
    modelo: 'm',
    idioma: 'es',
    frases: 5,
    version: 'v',
    embedding: [0.5],
  };
  const ask = (accion: string, fields = {}, person = team.ana) =>
    person.call('huella-de-voz', { accion, ...fields });
  await ask('guardar', voice);
  const { huella } = (await ask('guardar', { ...voice, aparato: 'telefono' })).body;
  expect(huella).toMatchObject({ aparato: 'telefono', embedding: [0.5] });
  expect((await ask('leer')).body.huellas).toEqual([huella]);
  expect((await ask('leer', {}, team.bruno)).body.huellas).toEqual([]);
  await ask('borrar', {}, team.bruno);
  expect((await ask('leer')).body.huellas).toHaveLength(1);
  await ask('borrar');
  expect((await ask('leer')).body.huellas).toEqual([]);
});
