import { normalizarVector, type Voiceprint } from '../../src/records/voice';

type Voice = Pick<Voiceprint, 'embedding' | 'weight'>;

/** One voice out of two recordings of it, each counting by its weight. */
export function blendVoices(known: Voice, heard: Voice): Voice {
  // Vectors of another length come from another model and can't be compared.
  if (known.embedding.length !== heard.embedding.length) return heard;
  const [a, b] = [normalizarVector(known.embedding), normalizarVector(heard.embedding)];
  return {
    embedding: normalizarVector(
      a.map((value, index) => value * known.weight + (b[index] ?? 0) * heard.weight),
    ),
    weight: known.weight + heard.weight,
  };
}
