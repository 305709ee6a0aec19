import type { DiarizationResult, LiveMessage } from '../../capture/speakers/messages';
import type { DiarizationOptions } from '../../capture/speakers/options';
import { runsBy, type SpeakerSpan } from '../../capture/speakers/turns';
import type { Vector } from '../../capture/voice/vectors';
import { productoPunto } from '../../records/voice';
import { bySimilarity } from './assignment';
import { clusterAssign } from './clustering';
import type { SpeechSegment } from './constraints';

/** New segments after which all speakers are looked for again. */
const SEGMENTS_AT_ONCE = 4;
/** Who spoke longer ago stays who they are. */
const FREEZE_SEC = 30;

/** A recording as far as it has been heard. */
export interface LiveState {
  opts: DiarizationOptions;
  /** With the seconds of the recording. */
  segs: SpeechSegment[];
  embs: Vector[];
  /** Seconds that have been heard. */
  offset: number;
  chunkSeq: number;
  /** What was told last: the speakers' voices (empty for a number that nobody has), and who speaks in each segment. */
  centroids: Vector[];
  labels: number[];
  /** The segments that there were when all speakers were last looked for. */
  clustered: number;
}

export const newLiveState = (opts: DiarizationOptions = {}): LiveState => ({
  opts,
  segs: [],
  embs: [],
  offset: 0,
  chunkSeq: 0,
  centroids: [],
  labels: [],
  clustered: 0,
});

/** Who has spoken so far. The numbers of those who are known don't change. */
export function emitLive(live: LiveState): LiveMessage {
  const { segs, embs, offset } = live;
  const isKnown = live.centroids.length > 0;
  if (segs.length > 0 && (!isKnown || segs.length - live.clustered >= SEGMENTS_AT_ONCE)) {
    const { labels, centroids } = clusterAgain(live);
    const isPast = (at: number) => (segs[at]?.end ?? 0) < offset - FREEZE_SEC;
    live.labels = labels.map((label, at) => (isPast(at) ? (live.labels[at] ?? label) : label));
    live.centroids = centroids;
    live.clustered = segs.length;
  }
  for (const vector of embs.slice(live.labels.length)) {
    const nearest = bySimilarity(vector, live.centroids);
    live.labels.push(nearest.find((speaker) => live.centroids[speaker]?.length) ?? 0);
  }
  return { type: 'live', turns: groupTurns(segs, live.labels), ...heard(live) };
}

/** The last word on who speaks when, also about the past. */
export function liveFinish(live: LiveState): DiarizationResult {
  if (live.segs.length > 0) Object.assign(live, clusterAgain(live));
  return { segments: labelled(live.segs, live.labels), ...heard(live) };
}

export const labelled = (segments: readonly SpeechSegment[], labels: readonly number[]) =>
  segments.map(({ start, end, confidence }, at) => ({
    start,
    end,
    speaker: labels[at] ?? 0,
    confidence,
  }));

function clusterAgain({ segs, embs, opts, centroids }: LiveState) {
  const found = clusterAssign(embs, segs, opts);
  return alignToPrev(found.labels, found.cents, centroids);
}

const heard = ({ labels, centroids, offset }: LiveState) => ({
  numSpeakers: new Set(labels).size,
  centroids: centroids.map((vector) => [...vector]),
  durationSec: offset,
});

/** Gives speakers the numbers that they had before. Who isn't found again keeps theirs. */
export function alignToPrev(
  labels: readonly number[],
  centroids: readonly Vector[],
  previous: readonly Vector[],
): { labels: number[]; centroids: Vector[] } {
  const pairs = centroids.flatMap((centroid, now) =>
    previous.flatMap((other, before) =>
      other.length > 0 ? [{ now, before, similarity: productoPunto(centroid, other) }] : [],
    ),
  );
  const numbers = new Map<number, number>();
  const taken = new Set<number>();
  for (const { now, before } of pairs.sort((a, b) => b.similarity - a.similarity)) {
    if (numbers.has(now) || taken.has(before)) continue;
    numbers.set(now, before);
    taken.add(before);
  }
  const aligned = [...previous];
  for (const [now, centroid] of centroids.entries()) {
    let number = numbers.get(now) ?? 0;
    if (!numbers.has(now)) while (taken.has(number)) number += 1;
    numbers.set(now, number);
    taken.add(number);
    aligned[number] = centroid;
  }
  return { labels: labels.map((label) => numbers.get(label) ?? label), centroids: aligned };
}

/** What one person says until somebody else speaks. */
function groupTurns(segments: readonly SpeechSegment[], labels: readonly number[]): SpeakerSpan[] {
  const inOrder = labelled(segments, labels).sort((a, b) => a.start - b.start);
  return runsBy(inOrder, ({ speaker }) => speaker).map((run) => ({
    speaker: run[0].speaker,
    start: run[0].start,
    end: run.reduce((latest, { end }) => Math.max(latest, end), run[0].end),
  }));
}
