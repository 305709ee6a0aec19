import { mkdtemp, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { encodeWavPcm16 } from '../src/capture/audio/wav';
import { babble, RATE } from '../src/capture/testing/babble';

/** Something like speech, as a file for a browser's microphone. */
export async function babbleFile(seconds = 28): Promise<string> {
  const wave = encodeWavPcm16(babble(seconds), RATE);
  const file = join(await mkdtemp(join(tmpdir(), 'quorvanelle-voice-')), 'voice.wav');
  await writeFile(file, Buffer.from(await wave.arrayBuffer()));
  return file;
}
