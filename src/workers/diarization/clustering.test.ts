import { beforeAll, expect, test, vi } from 'vitest';
import type { Vector } from '../../capture/voice/vectors';
import { clusterAssign } from './clustering';
import type { SpeechSegment } from './constraints';
import { agglomerativeSweepConstrained, similarityMatrix } from './sweep';

beforeAll(() => void vi.spyOn(console, 'log').mockImplementation(() => {}));

/** A direction that is this similar to the first one. */
const at = (similarity: number): Vector => [similarity, Math.sqrt(1 - similarity ** 2)];
const axis = (index: number): Vector => Array.from({ length: 7 }, (_, i) => Number(i === index));

/** Two seconds each: the pass that heard it, and which voice that was. */
const segments = (...heard: [chunk: number, localId: number][]): SpeechSegment[] =>
  heard.map(([chunk, localId], place) => ({
    start: place * 2,
    end: place * 2 + 2,
    chunk,
    localId,
  }));

const oneEach = (count: number) =>
  segments(...Array.from({ length: count }, (_, place): [number, number] => [place, 1]));
const oneVoice = [at(1), at(0)];

test.each([
  ['two moments alone are no proof of two people', oneVoice, oneEach(2), [0, 0]],
  ['heard beside each other they are', [at(1), at(0.3)], segments([0, 1], [0, 2]), [0, 1]],
  ['but not if they sound the same', [at(1), at(0.5)], segments([0, 1], [0, 2]), [0, 0]],
  ['what one pass says is one voice is one', oneVoice, segments([0, 1], [0, 1]), [0, 0]],
  ['clear groups are people', [at(1), at(0), at(1), at(0)], oneEach(4), [0, 1, 0, 1]],
  ['groups that differ a little are', [at(1), at(0.89), at(1), at(0.89)], oneEach(4), [0, 1, 0, 1]],
  ['less than that they are one', [at(1), at(0.9), at(1), at(0.9)], oneEach(4), [0, 0, 0, 0]],
])('%s', (_, vectors, heard, speakers) => {
  expect(clusterAssign(vectors, heard).labels).toEqual(speakers);
});

test('seven people at once are the six that there may be', () => {
  const voices = Array.from({ length: 7 }, (_, index): [number, number] => [0, index]);
  const { labels, cents } = clusterAssign(
    voices.map((_, index) => axis(index)),
    segments(...voices),
  );
  expect(new Set(labels).size).toBe(6);
  expect(cents).toHaveLength(6);
});

test('going over them in the order of time keeps what is certain', () => {
  const vectors = [at(1), at(-0.3), at(0.75), at(-0.3), at(1)];
  const heard = segments([0, 1], [0, 2], [1, 1], [1, 2], [2, 1]);
  expect(clusterAssign(vectors, heard, { vbx: true }).labels).toEqual([0, 1, 0, 1, 0]);
});

/** Always the same "random" numbers, between 0 and 1. */
function dice(seed = 7) {
  let state = seed;
  return () => {
    state = (state * 48_271) % 2_147_483_647;
    return state / 2_147_483_647;
  };
}

test('groups are joined as the mean distance of their members says', () => {
  const roll = dice();
  for (let run = 0; run < 20; run++) {
    const vectors = Array.from({ length: 14 }, () => at(roll()));
    const links = Array.from({ length: 6 }, (_, index): [number, number] => [index, index + 7]);
    const matrix = similarityMatrix(vectors);
    const apart = (a: number[], b: number[]) =>
      a.flatMap((i) => b.map((j) => 1 - (matrix[i * 14 + j] ?? 0))).reduce((x, y) => x + y) /
      (a.length * b.length);
    const isFree = (a: number[], b: number[]) =>
      !links.some(([i, j]) => [...a, ...b].includes(i) && [...a, ...b].includes(j));

    let groups = vectors.map((_, index) => [index]);
    while (groups.length > 3) {
      const pairs = groups.flatMap((a, i) => groups.slice(i + 1).map((b) => ({ a, b })));
      const free = pairs.filter(({ a, b }) => isFree(a, b));
      const [closest] = free.sort((x, y) => apart(x.a, x.b) - apart(y.a, y.b));
      if (!closest) break;
      groups = groups.filter((group) => group !== closest.a && group !== closest.b);
      groups.push([...closest.a, ...closest.b]);
    }
    const labels = agglomerativeSweepConstrained(14, links, 3, 14, matrix).get(groups.length) ?? [];
    const found = groups.map((_, label) => labels.flatMap((own, i) => (own === label ? [i] : [])));
    const sorted = (list: number[][]) =>
      list.map((group) => group.toSorted((a, b) => a - b).join());
    expect(sorted(found).sort()).toEqual(sorted(groups).sort());
  }
});
