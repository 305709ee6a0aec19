import { afterAll, beforeAll, expect, it } from 'vitest';
import { sql } from '../server/database/sql';
import { type FakeModel, startFakeModel } from '../server/testing/fakeModel';
import type { DiarizationAnswer, DiarizationRequest } from '../src/capture/speakers/messages';
import { stage } from './harness';
import { countWindows, signedIn, startRecording } from './recorder';
import { serveModels } from './speakerModel';
import { babbleFile } from './speech';

const story = stage({}, { hears: await babbleFile() });
let model: FakeModel;
beforeAll(async () => {
  model = await startFakeModel();
  countWindows(model);
  await story.restart({ speechUrl: model.url });
});
afterAll(() => model?.stop());

/** Has the worker hear who hums: from which second to which, and how high. */
async function hear([hums, live]: readonly [
  readonly (readonly [number, number, number])[],
  boolean,
]): Promise<DiarizationAnswer[]> {
  const RATE = 16_000;
  const samples = new Float32Array(25 * RATE);
  for (const [from, to, hertz] of hums) {
    let phase = 0;
    for (let at = from * RATE; at < to * RATE; at++) {
      phase += (2 * Math.PI * hertz * (1 + (Math.floor(at / 800) % 7) / 10)) / RATE;
      samples[at] = 0.3 * Math.sin(phase);
    }
  }
  const worker = new Worker('/workers/diarizationWorker.js', { type: 'module' });
  const tell = (request: DiarizationRequest) => worker.postMessage(request);
  const answers: DiarizationAnswer[] = [];
  const ended = new Promise<void>((resolve, reject) => {
    worker.onerror = ({ message }) => reject(new Error(message));
    worker.onmessage = ({ data }: MessageEvent<DiarizationAnswer>) => {
      if (data.type !== 'stage') answers.push(data);
      if (data.type === 'result' || data.type === 'error') resolve();
    };
  });
  if (live) {
    tell({ type: 'live-init' });
    for (const offset of [0, 10, 20]) {
      const audio = samples.slice(offset * RATE, (offset + 10) * RATE);
      tell({ type: 'live-chunk', payload: { audio, offset } });
    }
    tell({ type: 'live-finish' });
  } else {
    tell({ type: 'run', payload: { audio: samples } });
  }
  await ended;
  worker.terminate();
  return answers;
}

const [ANA, BETO] = [400, 2300];
const MEETING = [
  [0, 6, ANA],
  [7, 13, BETO],
  [14, 25, ANA],
] as const;

it('who speaks when is found with the models that the server has', async () => {
  const device = await story.profile();
  const page = await device.open();
  expect(await page.evaluate(hear, [MEETING, false] as const)).toEqual([
    {
      type: 'error',
      message: `No se pueden leer los modelos desde ${new URL('/models/', page.url())} (config:false prep:false onnx:false). ¿El deploy incluye /models/?`,
    },
  ]);

  await serveModels(device);
  const [result] = await page.evaluate(hear, [MEETING, false] as const);
  expect(heard(result)).toEqual(['0–6: 0', '7–10: 1', '10–13: 1', '14–20: 0', '20–25: 0']);
  expect(result).toMatchObject({ type: 'result', numSpeakers: 2, durationSec: 25 });

  const [ready, ...live] = await page.evaluate(hear, [MEETING, true] as const);
  expect(ready).toEqual({ type: 'ready' });
  expect(live.map(heard)).toEqual([
    ['0–6: 0', '7–10: 1'],
    ['0–6: 0', '7–13: 1', '14–20: 0'],
    ['0–6: 0', '7–13: 1', '14–25: 0'],
    ['0–6: 0', '7–10: 1', '10–13: 1', '14–20: 0', '20–25: 0'],
  ]);
});

/** In whole seconds. */
function heard(answer: DiarizationAnswer | undefined): string[] {
  const spans =
    answer?.type === 'live' ? answer.turns : answer?.type === 'result' && answer.segments;
  return (spans || []).map(
    ({ start, end, speaker }) => `${Math.round(start)}–${Math.round(end)}: ${speaker}`,
  );
}

it('a recording looks for its speakers where the models are', async () => {
  const page = await signedIn(story, 'ana@example.com');
  await serveModels(page.context());
  const recorder = await startRecording(page);
  await recorder.getByText('parte número 3 ').waitFor();
  await recorder.getByRole('button', { name: 'Detener' }).click();
  await recorder.waitFor({ state: 'detached' });
  const { transcription_diarized: told } = await story.server.services.db.one<{
    transcription_diarized: string | null;
  }>(sql`select transcription_diarized from meetings`);
  // The babble that it hears is nobody's for these models; without them nothing is written there.
  expect(told).toContain('parte número 3 ');
});
