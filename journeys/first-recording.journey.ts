import { createHash } from 'node:crypto';
import { createServer, type Server, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { afterAll, beforeAll, beforeEach, expect, it } from 'vitest';
import { sql } from '../server/database/sql';
import { speakingModel } from '../server/testing/speechModel';
import { stage } from './harness';
import { signedIn, startRecording } from './recorder';
import { babbleFile } from './speech';

const model = speakingModel([0, ' Hola', ' a', ' todo', ' el', ' equipo.', 30]);
const story = stage({}, { hears: await babbleFile() });
let source: Server;
let download: ServerResponse | null = null;
beforeAll(async () => {
  source = createServer((_, response) => {
    response.writeHead(200, { 'content-length': model.length });
    response.write(model.subarray(0, model.length / 2));
    download = response;
  });
  await new Promise<void>((resolve) => source.listen(0, '127.0.0.1', resolve));
});
beforeEach(async ({ task }) => {
  const sum = createHash('sha256').update(model).digest('hex');
  const { port } = source.address() as AddressInfo;
  const speechModel = `http://127.0.0.1:${port}/${task.id}.bin#sha256=${sum}`;
  await story.restart({ speechModel, speechThreads: 1 });
});
afterAll(() => {
  source.closeAllConnections();
  source.close();
});

it('what is said while the speech model is still coming is written down once it is there', async () => {
  const page = await signedIn(story, 'ana@example.com');
  const recorder = await startRecording(page);
  await recorder.getByText(/descargando \((49|50) %\)/).waitFor();
  download?.end(model.subarray(model.length / 2));
  await recorder.getByText(/^Hola/).waitFor();
  await recorder.getByRole('button', { name: 'Detener' }).click();
  await recorder.waitFor({ state: 'detached' });
  const { transcription } = await story.server.services.db.one<{ transcription: string }>(
    sql`select transcription from meetings`,
  );
  expect(transcription).toMatch(/^Hola/);
});

it('a recap whose words are still to come says what they wait for', async () => {
  const page = await signedIn(story, 'beto@example.com');
  const recorder = await startRecording(page);
  await recorder.getByText(/descargando \((49|50) %\)/).waitFor();
  await recorder.getByRole('button', { name: 'Detener' }).click();
  await recorder.waitFor({ state: 'detached' });
  await page.getByRole('button', { name: 'Recaps' }).first().click();
  await page.getByText('Las palabras de esta grabación todavía no llegaron').waitFor();
  await page.getByText(/El modelo de voz se está descargando/).waitFor();
  download?.end(model.subarray(model.length / 2));
  await page.getByText(/^Transcripción completa/).waitFor();
  await page.getByRole('tab', { name: 'Transcripción' }).click();
  await page
    .getByText(/Hola a todo el equipo/)
    .first()
    .waitFor();
});
