import { type InferenceSession, Tensor } from '../model/runtime';

const RATE = 16_000;
const FRAME = 512;
/** Of the frame before, which the model hears again. */
const CONTEXT = 64;
const FRAME_MS = (FRAME / RATE) * 1000;
/** A quiet voice counts as much as a loud one. */
const LOUDNESS = 0.5;
const MOST_LOUDER = 30;
const VOICE = 0.4;
/** A click or a cough is shorter. */
const SHORTEST_MS = 160;

/** Looks for speech in a window at 16 kHz. What isn't sent is lost, so a hint of it is enough. */
export async function buscarVoz(
  model: InferenceSession,
  samples: Float32Array,
): Promise<{ voz: boolean; msDeVoz: number }> {
  const louder = gainFor(samples);
  const input = new Float32Array(CONTEXT + FRAME);
  const sr = new Tensor('int64', BigInt64Array.of(BigInt(RATE)), []);
  let state = new Tensor('float32', new Float32Array(2 * 128), [2, 1, 128]);
  let frames = 0;
  for (let from = 0; from < samples.length; from += FRAME) {
    input.copyWithin(0, FRAME);
    input.fill(0, CONTEXT);
    input.set(samples.subarray(from, from + FRAME), CONTEXT);
    for (let at = CONTEXT; at < input.length; at++) input[at] = (input[at] ?? 0) * louder;
    const heard = await model.run({
      input: new Tensor('float32', input, [1, input.length]),
      state,
      sr,
    });
    state = heard.stateN as typeof state;
    if (Number(heard.output?.data[0]) > VOICE) frames += 1;
  }
  const msDeVoz = Math.round(frames * FRAME_MS);
  return { voz: msDeVoz >= SHORTEST_MS, msDeVoz };
}

function gainFor(samples: Float32Array): number {
  const loudest = samples.reduce((most, sample) => Math.max(most, Math.abs(sample)), 0);
  return loudest > 0 ? Math.min(MOST_LOUDER, Math.max(1, LOUDNESS / loudest)) : 1;
}
