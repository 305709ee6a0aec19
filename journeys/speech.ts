import { mkdtemp, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll } from 'vitest';
import { type FakeModel, startFakeModel } from '../server/testing/fakeModel';
import { encodeWavPcm16 } from '../src/capture/audio/wav';
import { babble, RATE } from '../src/capture/testing/babble';
import type { Stage } from './harness';

/** Something like speech, as a file for a browser's microphone. */
export async function babbleFile(seconds = 28): Promise<string> {
  const wave = encodeWavPcm16(babble(seconds), RATE);
  const file = join(await mkdtemp(join(tmpdir(), 'quorvanelle-voice-')), 'voice.wav');
  await writeFile(file, Buffer.from(await wave.arrayBuffer()));
  return file;
}

/** What turns speech into words in the stories of one file. */
export async function speechModel(story: Stage): Promise<FakeModel> {
  const model = await startFakeModel();
  beforeAll(() => story.restart({ speechUrl: model.url }));
  afterAll(() => model.stop());
  return model;
}
