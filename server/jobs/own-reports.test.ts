import { mkdir, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { lettersTo } from '../testing/outbox';
import { startTestServer, type TestServer } from '../testing/server';
import { makeTeam, type Team } from '../testing/team';
import { ownReports } from './own-reports';

let server: TestServer;
let team: Team;
beforeAll(async () => {
  server = await startTestServer();
  team = await makeTeam(server);
});
afterAll(() => server.stop());

const TODAY = new Date().toISOString().slice(0, 10);
const dayAfter = (days: number) =>
  new Date(Date.parse(TODAY) + days * 24 * 3600_000).toISOString().slice(0, 10);
const at = (day: string, time: string) =>
  ownReports.run(server.services, new Date(`${day}T${time}Z`), new AbortController().signal);

const record = (person = team.ana, day = dayAfter(-1)) =>
  person.call('create-meeting', {
    workspace_id: team.workspaceId,
    date: `${day}T15:00:00Z`,
    transcription: 'Yo: ¿Cómo venimos con Acme? Me parece bien cerrar en marzo.\nBruno: Sí.',
  });

test('says what is missing, and then comes by mail as often as its person wants', async () => {
  const { ana } = team;
  const ask = async () => (await ana.call('send-own-report')).body.data;
  expect((await ask()).motivo).toBe('Este servidor no tiene con qué reconocer voces.');
  const models = join(server.services.settings.dataDir, 'models/huella');
  await mkdir(models, { recursive: true });
  await writeFile(join(models, 'wespeaker-r34-uint8.onnx'), '');
  server.services.settings.buildDir = server.services.settings.dataDir;
  expect(await ask()).toMatchObject({ ok: false, motivo: expect.stringMatching(/huella de voz/) });
  await ana.call('huella-de-voz', {
    accion: 'guardar',
    aparato: 'escritorio',
    embedding: Array(256).fill(0.1),
    modelo: 'm',
    idioma: 'es',
    frases: 5,
    version: '1',
  });
  await record();
  // What others record tells nothing about her.
  await record(team.bruno);
  expect(await ask()).toMatchObject({ ok: false, motivo: expect.stringMatching(/dos reuniones/) });
  await record();
  expect(await ask()).toEqual({ ok: true, enviado_a: ana.email });
  const [mail] = await lettersTo(server, ana.email);
  expect(mail).toMatch(/2 reuniones[\s\S]*una pregunta por reunión/);

  for (const _ of [1, 2]) await record(ana, dayAfter(5));
  const prefs = { informe_vos: true, informe_vos_dias: 7 };
  await ana.call('update-user-profile', { notification_prefs: prefs }, 'PUT');
  const letters = async () => (await lettersTo(server, ana.email)).length;
  await at(dayAfter(2), '08:00');
  await at(dayAfter(8), '12:00');
  expect(await letters()).toBe(1);
  // The server was away at eight.
  await at(dayAfter(7), '09:00');
  await at(dayAfter(7), '10:00');
  await at(dayAfter(8), '08:00');
  expect(await letters()).toBe(2);
});
