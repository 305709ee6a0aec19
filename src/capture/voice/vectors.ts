import { normalizarVector, productoPunto } from '../../records/voice';

export type Vector = readonly number[];

/** The voice that several have in common, to which each may add more or less. Absent for none. */
export function promedio(vectors: readonly Vector[], weights?: readonly number[]): number[] | null {
  const sum: number[] = [];
  for (const [at, vector] of vectors.entries()) {
    const weight = weights?.[at] ?? 1;
    for (const [index, value] of vector.entries()) {
      sum[index] = (sum[index] ?? 0) + weight * value;
    }
  }
  return sum.length > 0 ? normalizarVector(sum) : null;
}

/** How much it resembles the one that it resembles most. */
export const mejorParecido = (vector: Vector, known: readonly Vector[]): number =>
  Math.max(...known.map((each) => productoPunto(vector, each)));
