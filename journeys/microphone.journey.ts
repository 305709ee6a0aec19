import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { sql } from '../server/database/sql';
import { stage } from './harness';
import { paste } from './openText';
import { countWindows, signedIn, startRecording } from './recorder';
import { babbleFile, speechModel } from './speech';

const story = stage({}, { hears: await babbleFile() });
const model = await speechModel(story);

declare global {
  interface Window {
    opened: MediaStreamTrack[];
    hasOther: boolean;
  }
}

/** Pulls the plug of the microphone that is heard. */
const unplug = (page: Page, hasOther: boolean) =>
  page.evaluate((isThere) => {
    window.hasOther = isThere;
    const track = window.opened.at(-1);
    track?.stop();
    track?.dispatchEvent(new Event('ended'));
  }, hasOther);

it('a recording goes on with another microphone, and without any it says so and ends in order', async () => {
  const page = await signedIn(story, 'ana@example.com');
  await page.evaluate(() => {
    const { mediaDevices } = navigator;
    const open = mediaDevices.getUserMedia.bind(mediaDevices);
    Object.assign(window, { opened: [], hasOther: true });
    mediaDevices.getUserMedia = async (constraints) => {
      if (!window.hasOther) throw new DOMException('', 'NotFoundError');
      const stream = await open(constraints);
      window.opened.push(...stream.getAudioTracks());
      return stream;
    };
  });
  countWindows(model);
  const recorder = await startRecording(page);
  await recorder.getByText('parte número 1 ').waitFor();

  // Neither the key that began the recording ends it, nor the press that closes the window.
  await page.keyboard.press('Space');
  await page.keyboard.press('Enter');
  await recorder.getByRole('button', { name: 'Cerrar' }).click();
  await page.getByRole('button', { name: 'Seguir grabando' }).click();
  await recorder.getByRole('button', { name: 'Detener' }).waitFor();

  await recorder.getByRole('tab', { name: 'Notas' }).click();
  await recorder.locator('[contenteditable="true"]:focus').waitFor({ timeout: 20_000 });
  await page.keyboard.type('Llamar a Carla');
  await recorder.getByText('Llamar a Carla').waitFor();
  // It is still on its way when the notes are left.
  await paste(page, {}, [{ name: 'pizarra.png', type: 'image/png' }]);
  await recorder.getByRole('tab', { name: 'Transcripción' }).click();

  await unplug(page, true);
  await recorder.getByText(/la grabación sigue con/).waitFor();
  await recorder.getByText('parte número 4 ').waitFor();

  await recorder.getByRole('button', { name: 'Minimizar' }).click();
  await unplug(page, false);
  await page
    .getByRole('button', { name: 'Expandir' })
    .getByText(/No se escucha nada/)
    .waitFor();
  expect(await page.title()).toContain('Revisá la grabación');
  await recorder.waitFor({ state: 'detached' });
  const [recap] = await story.server.services.db.many<{ transcription: string; notes: string }>(
    sql`select transcription, user_notes notes from meetings`,
  );
  expect(recap?.transcription).toContain('parte número 4 ');
  expect(recap?.notes).toMatch(/Llamar a Carla.*"url":"[^"]+\/editor-assets\//);
});

it('where the browser doesn’t let the sound be mixed, the microphone is recorded as it is', async () => {
  const page = await signedIn(story, 'beto@example.com');
  await page.evaluate(() => {
    const { prototype } = AudioContext;
    Object.defineProperty(prototype, 'state', { get: () => 'suspended' });
    prototype.resume = function resume() {
      void this.suspend();
      return new Promise(() => {});
    };
  });
  const recorder = await startRecording(page);
  await recorder.getByText(/se graba el micrófono tal como llega/).waitFor();
  await recorder.getByText(/parte número/).waitFor();
});
