import { beforeAll, expect, test, vi } from 'vitest';
import type { Vector } from '../../capture/voice/vectors';
import { alignToPrev, emitLive, liveFinish, newLiveState } from './live';

beforeAll(() => void vi.spyOn(console, 'log').mockImplementation(() => {}));

const ANA: Vector = [1, 0, 0];
const BETO: Vector = [0, 1, 0];
const CARLA: Vector = [0, 0, 1];

/** Ten seconds, of which each voice has two. */
function hear(live: ReturnType<typeof newLiveState>, ...voices: Vector[]) {
  const chunk = live.chunkSeq++;
  for (const [localId, vector] of voices.entries()) {
    const start = live.offset + localId * 2;
    live.segs.push({ start, end: start + 2, chunk, localId });
    live.embs.push(vector);
  }
  live.offset += 10;
  return emitLive(live);
}

test('people keep their numbers while others come and go', () => {
  const live = newLiveState();
  expect(hear(live)).toEqual({
    type: 'live',
    turns: [],
    numSpeakers: 0,
    centroids: [],
    durationSec: 10,
  });
  hear(live, ANA, BETO);
  expect(hear(live, BETO).turns.map(({ speaker }) => speaker)).toEqual([0, 1]);
  const { turns, numSpeakers } = hear(live, CARLA, BETO, ANA);
  expect(turns.map(({ speaker }) => speaker)).toEqual([0, 1, 2, 1, 0]);
  expect(numSpeakers).toBe(3);
  expect(turns[1]).toEqual({ speaker: 1, start: 12, end: 22 });

  const { segments, centroids } = liveFinish(live);
  expect(segments.map(({ speaker }) => speaker)).toEqual([0, 1, 1, 2, 1, 0]);
  expect(centroids).toEqual([ANA, BETO, CARLA]);
});

test('a speaker who is not found again keeps the number and the voice', () => {
  expect(alignToPrev([0, 1, 0], [CARLA, ANA], [ANA, BETO, CARLA])).toEqual({
    labels: [2, 0, 2],
    centroids: [ANA, BETO, CARLA],
  });
  expect(alignToPrev([0, 1], [ANA, BETO], [BETO]).labels).toEqual([1, 0]);
});

test.each([
  [31, 1],
  [29, 0],
])('what was said %i s ago is speaker %i', (ago, speaker) => {
  const live = newLiveState();
  live.offset = 90;
  const end = 100 - ago;
  // Once taken for somebody else.
  live.segs.push({ start: end - 2, end, chunk: 0, localId: 0 });
  live.embs.push(ANA);
  live.labels.push(1);
  live.centroids.push(ANA, BETO);
  hear(live, ANA, BETO, ANA, BETO);
  expect(live.labels[0]).toBe(speaker);
  expect(liveFinish(live).segments[0]?.speaker).toBe(0);
});
