import { createHash } from 'node:crypto';
import { createServer, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { afterAll, beforeAll, describe, expect, it, vi } from 'vitest';
import { type FakeModel, startFakeModel, type Trouble } from '../testing/fakeModel';
import { startTestServer, type TestPerson, type TestServer } from '../testing/server';
import { sound } from '../testing/sound';
import { speakingModel } from '../testing/speechModel';
import { makeTeam, type Team } from '../testing/team';

beforeAll(() => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
});

async function transcribe(
  server: TestServer,
  { token }: TestPerson,
  fields: Record<string, string | Blob>,
) {
  const form = new FormData();
  for (const [name, value] of Object.entries(fields)) form.set(name, value);
  const response = await fetch(`${server.url}/functions/v1/transcribe-audio`, {
    method: 'POST',
    headers: { authorization: `Bearer ${token}` },
    body: form,
  });
  return { status: response.status, body: await response.json() };
}

describe('the server’s own engine', () => {
  const model = speakingModel([0, ' Hola', ' mundo', ' redondo.', 30]);
  let source: Server;
  let server: TestServer;
  let team: Team;

  beforeAll(async () => {
    source = createServer((_, response) => {
      response.writeHead(200, { 'content-length': model.length });
      response.end(model);
    });
    await new Promise<void>((resolve) => source.listen(0, '127.0.0.1', resolve));
    const sum = createHash('sha256').update(model).digest('hex');
    const { port } = source.address() as AddressInfo;
    server = await startTestServer({
      speechModel: `http://127.0.0.1:${port}/says-hello.bin#sha256=${sum}`,
      speechThreads: 1,
    });
    team = await makeTeam(server);
  });
  afterAll(async () => {
    await server?.stop();
    source.close();
  });

  it('fetches its model with the first recording, and then turns sound into words', async () => {
    const { ana, vera, workspaceId } = team;
    const state = async (input = {}) => (await ana.call('speech-state', input)).body.data;
    expect(await state()).toEqual({ state: 'missing' });

    const window = { workspace_id: workspaceId, audio: sound(3), language: 'es' };
    expect(await transcribe(server, ana, window)).toMatchObject({
      status: 503,
      body: { code: 'modelo_en_camino' },
    });
    await vi.waitFor(async () => expect(await state()).toEqual({ state: 'ready' }), 20_000);

    const heard = await transcribe(server, ana, window);
    expect(heard.body.data).toEqual({
      text: 'Hola mundo redondo.',
      segments: [{ start: 0, end: 3, text: 'Hola mundo redondo.' }],
      words: [],
      language: 'es',
    });
    const timed = await transcribe(server, ana, { ...window, words: '1', audio: sound(2, 44_100) });
    expect(timed.body.data.words.map(({ word }: { word: string }) => word)).toEqual([
      'Hola',
      'mundo',
      'redondo.',
    ]);
    expect((await transcribe(server, vera, window)).status).toBe(403);
    const noise = new Blob(['no sound at all'], { type: 'audio/webm' });
    expect((await transcribe(server, ana, { ...window, audio: noise })).status).toBe(415);
  }, 60_000);
});

it('says why its model does not come, while the window waits', async () => {
  const speechModel = `http://127.0.0.1:1/nowhere.bin#sha256=${'0'.repeat(64)}`;
  const server = await startTestServer({ speechModel, speechThreads: 1 });
  try {
    const { ana, workspaceId } = await makeTeam(server);
    const window = { workspace_id: workspaceId, audio: sound(1) };
    await vi.waitFor(async () => {
      const { status, body } = await transcribe(server, ana, window);
      expect(status).toBe(503);
      expect(body.reason).toContain('No se pudo descargar el modelo de voz');
    }, 50_000);
  } finally {
    await server.stop();
  }
}, 60_000);

describe('an outside service', () => {
  let service: FakeModel;
  let server: TestServer;
  let team: Team;

  beforeAll(async () => {
    service = await startFakeModel();
    server = await startTestServer({ speechUrl: service.url, speechKey: 'k' });
    team = await makeTeam(server);
  });
  afterAll(async () => {
    await server?.stop();
    await service.stop();
  });

  it('gets the sound in the usual form', async () => {
    service.says('Quedamos el viernes.');
    const heard = await transcribe(server, team.ana, {
      workspace_id: team.workspaceId,
      audio: sound(1),
      prompt: 'Acme',
      words: '1',
    });
    expect(heard.body.data).toMatchObject({
      text: 'Quedamos el viernes.',
      segments: [{ start: 0, end: 1.5, text: 'Quedamos el viernes.' }],
      language: 'es',
    });
    expect(service.asked.at(-1)).toMatchObject({
      path: '/v1/audio/transcriptions',
      text: expect.stringContaining('prompt=Acme'),
    });
  });

  // By these the recorder knows whether to send the window again.
  it.each<[Trouble, string, boolean]>([
    [429, 'saturad', true],
    [500, '502', true],
    ['cut', '502', true],
    [401, 'SPEECH_KEY', false],
    [422, 'no pudo leer', false],
  ])('answers %s in the words for it', async (trouble, words, again) => {
    service.fails(trouble);
    const window = { workspace_id: team.workspaceId, audio: sound(1) };
    const { status, body } = await transcribe(server, team.ana, window);
    expect(status).toBeGreaterThan(399);
    expect(body.error).toContain(words);
    const retried = /429|saturad|502|504|upstream|timeout|network|offline|jwt|sin token/i;
    expect(retried.test(body.error)).toBe(again);
  });

  it('tells a service that refuses everything from one that can’t read a window', async () => {
    service.fails(400, 400);
    const window = { workspace_id: team.workspaceId, audio: sound(1) };
    const { status, body } = await transcribe(server, team.ana, window);
    expect({ status, reason: body.reason }).toEqual({ status: 501, reason: 'as the test wanted' });
  });
});
