import { BANDS, filterBank } from '../../capture/model/filterBank';
import type { Vector } from '../../capture/voice/vectors';
import { normalizarVector } from '../../records/voice';
import { buildConstraints, type SpeechSegment } from './constraints';
import type { Model } from './runtime';
import { RATE } from './segmentation';

const LONGEST = 20 * RATE;
const SHORTEST = 0.4 * RATE;

/** The voice in each segment. Those of one voice have it in common: the more of it, the surer. */
export async function embedSegments(
  model: Model,
  audio: Float32Array,
  segments: readonly SpeechSegment[],
  onProgress: (done: number) => void = () => {},
): Promise<Vector[]> {
  const vectors: Vector[] = segments.map(() => []);
  let done = 0;
  for (const members of buildConstraints(segments).members) {
    const speech = clipsOf(
      audio,
      members.flatMap((at) => segments[at] ?? []),
    );
    const { values, frames } = filterBank(speech);
    const answer = await model.run(values, [1, frames, BANDS]);
    const { embeddings, logits, last_hidden_state: hidden } = answer;
    const { data = [] } = embeddings ?? logits ?? hidden ?? Object.values(answer)[0] ?? {};
    const vector = normalizarVector(Array.from(data));
    for (const at of members) {
      vectors[at] = vector;
      onProgress(done++);
    }
  }
  return vectors;
}

/** What the segments hold, one after the other. */
export function clipsOf(audio: Float32Array, segments: readonly SpeechSegment[]): Float32Array {
  const clips: Float32Array[] = [];
  let total = 0;
  for (const { start, end } of segments) {
    const from = Math.max(0, Math.floor(start * RATE));
    const clip = audio.subarray(from, Math.max(from, Math.floor(end * RATE)));
    const taken = clip.subarray(0, LONGEST - total);
    clips.push(taken);
    total += taken.length;
  }
  const speech = new Float32Array(Math.max(total, SHORTEST));
  let at = 0;
  for (const clip of clips) {
    speech.set(clip, at);
    at += clip.length;
  }
  return speech;
}
