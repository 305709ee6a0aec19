import type { Vector } from '../../capture/voice/vectors';
import { productoPunto } from '../../records/voice';

/** Gives each voice the most similar speaker that nobody has who is certainly somebody else. */
export function assignSupersConstrained(
  supers: readonly { vector: Vector; duration: number }[],
  centroids: readonly Vector[],
  neighbours: readonly (readonly number[])[],
): number[] {
  const speakers = supers.map(() => -1);
  // Who is heard longest is the most reliable.
  const order = [...supers.entries()].sort(([, a], [, b]) => b.duration - a.duration);
  for (const [at, { vector }] of order) {
    const taken = new Set(neighbours[at]?.map((other) => speakers[other]));
    const ranked = bySimilarity(vector, centroids);
    speakers[at] = ranked.find((speaker) => !taken.has(speaker)) ?? ranked[0] ?? 0;
  }
  return speakers;
}

/** The most similar first. */
export function bySimilarity(vector: Vector, centroids: readonly Vector[]): number[] {
  const similarity = centroids.map((centroid) => productoPunto(vector, centroid));
  return [...centroids.keys()].sort((a, b) => (similarity[b] ?? 0) - (similarity[a] ?? 0));
}
