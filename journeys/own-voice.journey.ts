import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { sql } from '../server/database/sql';
import { stage } from './harness';
import { confirmedAccount, signIn } from './people';
import { startRecording } from './recorder';
import { serveModels } from './speakerModel';
import { speechModel } from './speech';
import { bandModel } from './voiceModel';
import { makeWorkspace, shows } from './workspaceScreen';

const EMAIL = 'ana@example.com';
const story = stage();
const model = await speechModel(story);

declare global {
  interface Window {
    /** Who hums into the microphone, by the height of their voice in hertz. */
    voice: number;
    microphones: MediaStreamTrack[];
  }
}

/** A microphone that hears whom the story wants. */
function installMicrophone() {
  window.voice = 300;
  window.microphones = [];
  navigator.mediaDevices.getUserMedia = async () => {
    const context = new AudioContext();
    const hum = context.createOscillator();
    const loudness = context.createGain();
    const out = context.createMediaStreamDestination();
    hum.connect(loudness).connect(out);
    hum.start();
    let at = 0;
    setInterval(() => {
      at += 1;
      hum.frequency.value = window.voice * (1 + (at % 7) / 4);
      loudness.gain.value = at % 7 === 6 ? 0 : 0.3;
    }, 50);
    window.microphones.push(...out.stream.getTracks());
    return out.stream;
  };
}

const speaks = (page: Page, voice: number) =>
  page.evaluate((hertz) => {
    window.voice = hertz;
  }, voice);

it('a voice that was enrolled is told from others in the next recording', async () => {
  await confirmedAccount(story, EMAIL, { terms: true });
  await makeWorkspace(story, EMAIL, 'Equipo');
  const device = await story.profile();
  await device.addInitScript(installMicrophone);
  await device.route('**/models/huella/**', (route) => route.fulfill({ body: bandModel() }));
  await serveModels(device);
  // It knows that nobody hums like this.
  await device.route('**/models/silero/**', (route) => route.abort());
  const page = await signIn(device, EMAIL);
  page.setDefaultTimeout(60_000);
  await shows(page, 'Equipo');

  const openSettings = () =>
    page.evaluate(() => window.dispatchEvent(new CustomEvent('qv:open-user-settings')));
  await openSettings();
  const dialog = page.getByRole('dialog');
  await dialog.getByRole('button', { name: 'Registrar mi voz' }).click();
  await dialog.getByRole('button', { name: 'Empezar' }).click();
  const read = async (sentence: number, voice = 300) => {
    await dialog.getByText(`Frase ${sentence} / 5`).waitFor();
    await speaks(page, voice);
    await dialog.getByRole('button', { name: 'Grabar' }).click();
    await page.waitForTimeout(2400);
    await dialog.getByRole('button', { name: 'Cortar' }).click();
  };
  for (const sentence of [1, 2, 3, 4, 5]) await read(sentence, sentence === 3 ? 1900 : 300);
  await dialog.getByText(/no se parece a las demás/).waitFor();
  await read(3);
  await dialog.getByText('Voz registrada').waitFor();
  await dialog.getByRole('button', { name: 'Listo' }).click();
  const open = () => window.microphones.filter(({ readyState }) => readyState === 'live').length;
  expect(await page.evaluate(open)).toBe(0);

  model.says('Eso lo hago yo mañana.');
  const recorder = await startRecording(page);
  await recorder.getByText(/^Yo: Eso lo hago yo mañana/).waitFor();
  await recorder.getByRole('button', { name: 'Detener' }).click();
  await recorder.waitFor({ state: 'detached' });
  // Also where the speakers of a meeting are told apart, whose text counts first.
  const { told } = await story.server.services.db.one<{ told: string }>(
    sql`select transcription_diarized as told from meetings`,
  );
  expect(told).toMatch(/^\[0:00\] Yo: Eso lo hago yo mañana/);

  await openSettings();
  await dialog.getByText('Tu voz está registrada').waitFor();
  await dialog.getByRole('button', { name: 'Borrar', exact: true }).click();
  await dialog.getByRole('button', { name: 'Borrar mi voz' }).click();
  await dialog.getByText('Todavía no registraste tu voz.').waitFor();
});
