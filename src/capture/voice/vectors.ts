import { normalizarVector, productoPunto } from '../../records/voice';

export type Vector = readonly number[];

/** The voice that several have in common. Absent for none. */
export function promedio(vectors: readonly Vector[]): number[] | null {
  const [first, ...others] = vectors.filter(({ length }) => length > 0);
  if (!first) return null;
  return normalizarVector(
    first.map((value, index) => others.reduce((sum, other) => sum + (other[index] ?? 0), value)),
  );
}

/** How much it resembles the one that it resembles most. */
export const mejorParecido = (vector: Vector, known: readonly Vector[]): number =>
  Math.max(...known.map((each) => productoPunto(vector, each)));
