import type { Vector } from '../../capture/voice/vectors';
import type { Link } from './constraints';

/** Row after row, as many as columns. */
export type Matrix = Float32Array;

export function similarityMatrix(vectors: readonly Vector[]): Matrix {
  const count = vectors.length;
  const width = vectors[0]?.length ?? 0;
  // Most of the time goes by here, and least of it with all numbers in one row.
  const values = Float64Array.from(vectors.flat());
  const similarity = new Float32Array(count * count);
  for (let i = 0; i < count; i++) {
    similarity[i * count + i] = 1;
    for (let j = i + 1; j < count; j++) {
      let sum = 0;
      for (let at = i * width, other = j * width; at < (i + 1) * width; at++, other++) {
        sum += (values[at] as number) * (values[other] as number);
      }
      similarity[i * count + j] = sum;
      similarity[j * count + i] = sum;
    }
  }
  return similarity;
}

/**
 * Joins the closest groups, one pair after the other, but never two that are linked. Answers who is in which
 * group for each number of groups on the way from `kHigh` to `kLow`.
 */
export function agglomerativeSweepConstrained(
  count: number,
  cannotLinks: readonly Link[],
  kLow: number,
  kHigh: number,
  similarity: Matrix,
): Map<number, number[]> {
  const recorded = new Map<number, number[]>();
  const groups = createGroups(count, cannotLinks, similarity);
  let last = kLow;
  for (let left = count; ; left--) {
    if (left >= kLow && left <= kHigh) recorded.set(left, groups.labels());
    if (left <= last) return recorded;
    if (groups.joinClosest()) continue;
    if (recorded.size > 0) return recorded;
    // More people than there may be: the most similar ones share a group after all.
    groups.forgetLinks();
    groups.joinClosest();
    last = kHigh;
  }
}

const NOBODY = -1;

function createGroups(count: number, cannotLinks: readonly Link[], similarity: Matrix) {
  const distance = similarity.map((value) => 1 - value);
  const isBarred = new Uint8Array(count * count);
  /** How many are in the group that is named after its first item; 0 once it has joined another. */
  const size = new Int32Array(count).fill(1);
  const groupOf = Int32Array.from({ length: count }, (_, item) => item);
  /** Of the groups with a higher number, so that each pair is looked at once. */
  const closest = new Int32Array(count);

  for (const [a, b] of cannotLinks) bar(a, b);
  findAllClosest();

  function bar(a: number, b: number): void {
    isBarred[a * count + b] = 1;
    isBarred[b * count + a] = 1;
  }

  function findAllClosest(): void {
    for (let group = 0; group < count; group++) findClosest(group);
  }

  function findClosest(group: number): void {
    let best = NOBODY;
    let least = Number.POSITIVE_INFINITY;
    for (let other = group + 1; other < count; other++) {
      const at = group * count + other;
      const apart = distance[at] as number;
      if (apart >= least || size[other] === 0 || isBarred[at]) continue;
      best = other;
      least = apart;
    }
    closest[group] = best;
  }

  function join(i: number, j: number): void {
    const [own, joining] = [size[i] as number, size[j] as number];
    size[i] = own + joining;
    size[j] = 0;
    for (let item = 0; item < count; item++) if (groupOf[item] === j) groupOf[item] = i;
    for (let k = 0; k < count; k++) {
      if (size[k] === 0 || k === i) continue;
      const [toI, toJ] = [i * count + k, j * count + k];
      const sum = own * (distance[toI] as number) + joining * (distance[toJ] as number);
      distance[toI] = sum / (own + joining);
      distance[k * count + i] = distance[toI] as number;
      if (isBarred[toJ]) bar(i, k);
    }
    // The mean of two is never closer than both, so nobody else has found someone closer.
    for (let k = 0; k < j; k++) {
      if (size[k] !== 0 && (k === i || closest[k] === i || closest[k] === j)) findClosest(k);
    }
  }

  return {
    /** Answers false where every pair is linked. */
    joinClosest(): boolean {
      let first = NOBODY;
      let least = Number.POSITIVE_INFINITY;
      for (let group = 0; group < count; group++) {
        const other = closest[group] as number;
        if (size[group] === 0 || other === NOBODY) continue;
        const apart = distance[group * count + other] as number;
        if (apart >= least) continue;
        first = group;
        least = apart;
      }
      if (first === NOBODY) return false;
      join(first, closest[first] as number);
      return true;
    },
    forgetLinks(): void {
      isBarred.fill(0);
      findAllClosest();
    },
    /** Groups have their numbers in the order in which their first items come. */
    labels(): number[] {
      const numbers = new Map<number, number>();
      return Array.from(groupOf, (group) => {
        const number = numbers.get(group) ?? numbers.size;
        numbers.set(group, number);
        return number;
      });
    },
  };
}
