import { mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, it, onTestFinished, vi } from 'vitest';
import { sound } from '../testing/sound';
import { speakingModel } from '../testing/speechModel';
import { ownSpeech } from './own';

const SECONDS = 5;

async function earsWith(model: Uint8Array) {
  const folder = await mkdtemp(join(tmpdir(), 'quorvanelle-speech-'));
  const speechModel = join(folder, 'model.bin');
  const replace = (by: Uint8Array) => writeFile(speechModel, by);
  await replace(model);
  const speech = ownSpeech({ speechModel, speechThreads: 1, dataDir: folder });
  onTestFinished(async () => {
    await speech.stop();
    await rm(folder, { recursive: true });
  });
  const hear = (words = false) => {
    const { signal } = new AbortController();
    return speech.transcribe({
      audio: sound(SECONDS),
      language: 'es',
      prompt: 'Hola.',
      translate: false,
      words,
      signal,
    });
  };
  return { speech, replace, hear };
}

it.each([
  ['to its end', [0, ' Lo', ' llamo', ' mañana.', 5], 'Lo llamo mañana.'],
  [
    'after a sentence that ends late',
    [0, ' Dale.', 4.1, 4.12, ' Yo', ' llamo', 5],
    'Dale. Yo llamo',
  ],
  ['once, where silence follows', [0, ' Dale.', 3], 'Dale.'],
])('hears a window %s', async (_, script, text) => {
  const { hear } = await earsWith(speakingModel(script));
  expect(await hear()).toMatchObject({ text, language: 'es' });
});

const whole = speakingModel([0, ' Hola.', 5]);
const headless = Buffer.from(whole).fill(0x7f, 4, 48);

it.each([
  ['truncated', whole.subarray(0, whole.length / 2)],
  ['with a damaged head', headless],
])(
  'lets windows wait for another file where the model is %s',
  async (_, damaged) => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    const { speech, replace, hear } = await earsWith(damaged);
    const reason = 'El modelo de voz está dañado: hay que reponer su archivo.';
    await expect(hear()).rejects.toMatchObject({ status: 501, message: reason });
    expect(await speech.state()).toEqual({ state: 'impossible', reason });
    await replace(whole);
    expect(await hear()).toMatchObject({ text: 'Hola.' });
    expect(await speech.state()).toEqual({ state: 'ready' });
  },
  20_000,
);
