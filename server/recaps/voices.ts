import type { Voiceprint } from '../../src/records/voice';

type Voice = Pick<Voiceprint, 'embedding' | 'weight'>;

/** One voice out of two recordings of it, each counting by its weight. */
export function blendVoices(known: Voice, heard: Voice): Voice {
  // Vectors of another length come from another model and can't be compared.
  if (known.embedding.length !== heard.embedding.length) return heard;
  const [a, b] = [unit(known.embedding), unit(heard.embedding)];
  return {
    embedding: unit(a.map((value, index) => value * known.weight + (b[index] ?? 0) * heard.weight)),
    weight: known.weight + heard.weight,
  };
}

function unit(vector: readonly number[]): number[] {
  const length = Math.hypot(...vector) || 1;
  return vector.map((value) => value / length);
}
