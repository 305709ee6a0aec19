import { reaches } from '../../capture/speakers/limits';
import { DEFAULTS, type DiarizationOptions } from '../../capture/speakers/options';
import type { SpeechSegment } from './constraints';
import type { Model } from './runtime';

export const RATE = 16_000;
/** The model needs some sound to say anything at all. */
const SHORTEST = RATE;
/**
 * Of each class of the model, the speaker: nobody, one of three, or two at once, of whom the first counts.
 */
const SPEAKERS = [null, 1, 2, 3, 1, 1, 2] as const;

/** The stretches of speech in at most some ten seconds, each with the number of its voice in them. */
export async function segmentAudio(
  model: Model,
  audio: Float32Array,
  { minSegSec = DEFAULTS.minSegSec }: DiarizationOptions = {},
): Promise<{ segments: SpeechSegment[]; rawCount: number }> {
  const heard = new Float32Array(Math.max(audio.length, SHORTEST));
  heard.set(audio);
  const { logits } = await model.run(heard, [1, 1, heard.length]);
  if (logits?.dims.at(-1) !== SPEAKERS.length) {
    throw new Error('El procesador de segmentación no expone la separación de hablantes');
  }
  const found = stretches(logits.data, heard.length / RATE).map((segment) => ({
    ...segment,
    end: Math.min(segment.end, audio.length / RATE),
  }));
  const segments = found.filter(({ start, end }) => reaches(end - start, minSegSec));
  return { segments, rawCount: found.length };
}

function stretches(logits: ArrayLike<number>, durationSec: number): SpeechSegment[] {
  const frames = Math.floor(logits.length / SPEAKERS.length);
  const secondOf = (frame: number) => (frame * durationSec) / frames;
  const found: (SpeechSegment & { confidence: number })[] = [];
  let first = 0;
  let sure = 0;
  let speaking: number | null = null;
  for (let frame = 0; frame <= frames; frame++) {
    const { speaker, chance } = frame < frames ? likeliest(logits, frame) : NOBODY;
    if (speaker !== speaking) {
      if (speaking !== null) {
        found.push({
          start: secondOf(first),
          end: secondOf(frame),
          localId: speaking,
          confidence: sure / (frame - first),
        });
      }
      speaking = speaker;
      first = frame;
      sure = 0;
    }
    sure += chance;
  }
  return found;
}

const NOBODY = { speaker: null, chance: 0 };

function likeliest(logits: ArrayLike<number>, frame: number) {
  const from = frame * SPEAKERS.length;
  const values = SPEAKERS.map((_, at) => logits[from + at] ?? 0);
  const highest = Math.max(...values);
  const sum = values.reduce((total, value) => total + Math.exp(value - highest), 0);
  return { speaker: SPEAKERS[values.indexOf(highest)] ?? null, chance: 1 / sum };
}
