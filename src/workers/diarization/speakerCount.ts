import type { Settings } from '../../capture/speakers/options';
import type { Vector } from '../../capture/voice/vectors';
import type { Link } from './constraints';
import { agglomerativeSweepConstrained, type Matrix, similarityMatrix } from './sweep';

type CountOptions = Pick<Settings, 'maxSpeakers' | 'silMin' | 'extraPenalty'> & {
  /** As many have certainly been heard. */
  kMin: number;
};

/** Decides how many people there are, and who is who. */
export function chooseClustersConstrained(
  vectors: readonly Vector[],
  cannotLinks: readonly Link[],
  { maxSpeakers, silMin, extraPenalty, kMin }: CountOptions,
): number[] {
  const count = vectors.length;
  const onePerson = vectors.map(() => 0);
  if (count <= 1) return onePerson;
  const similarity = similarityMatrix(vectors);
  const maxK = Math.min(maxSpeakers, count);
  const kLow = Math.min(Math.max(kMin, 2), maxK);
  const ways = agglomerativeSweepConstrained(count, cannotLinks, kLow, maxK, similarity);
  const rated = [...ways]
    .map(([k, labels]) => ({ k, labels, clear: silhouetteFromMatrix(similarity, count, labels) }))
    .sort((a, b) => a.k - b.k);

  if (kMin <= 1 && cannotLinks.length === 0) {
    const two = rated.find(({ k }) => k === 2);
    if (!two || two.clear < silMin) return onePerson;
  }
  let best = { labels: onePerson, score: Number.NEGATIVE_INFINITY };
  for (const { k, labels, clear } of rated) {
    const score = clear - (k - 2) * extraPenalty;
    if (score > best.score) best = { labels, score };
  }
  return best.labels;
}

/** How clearly groups stand apart, up to 1; -1 for a single one. */
function silhouetteFromMatrix(
  similarity: Matrix,
  count: number,
  labels: readonly number[],
): number {
  const sizes: number[] = [];
  for (const label of labels) sizes[label] = (sizes[label] ?? 0) + 1;
  if (sizes.filter(Boolean).length < 2) return -1;
  let total = 0;
  for (const [item, own] of labels.entries()) {
    const others = (sizes[own] ?? 0) - 1;
    if (others === 0) continue;
    const sums = new Float64Array(sizes.length);
    for (let other = 0; other < count; other++) {
      const group = labels[other] as number;
      const apart = 1 - (similarity[item * count + other] as number);
      if (other !== item) sums[group] = (sums[group] as number) + apart;
    }
    const within = (sums[own] ?? 0) / others;
    let nearest = Number.POSITIVE_INFINITY;
    for (const [group, sum] of sums.entries()) {
      const size = sizes[group];
      if (group !== own && size) nearest = Math.min(nearest, sum / size);
    }
    total += (nearest - within) / (Math.max(within, nearest) || 1e-9);
  }
  return total / count;
}
