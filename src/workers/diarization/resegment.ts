import type { Vector } from '../../capture/voice/vectors';
import { productoPunto } from '../../records/voice';
import { bySimilarity } from './assignment';
import { type Link, lengthOf, type SpeechSegment, type SuperSegment } from './constraints';

interface ResegmentOptions {
  switchPenalty: number;
  supers: readonly SuperSegment[];
  /** Voices that are certainly different people. */
  links: readonly Link[];
}

const PAUSE_SEC = 1.5;

/**
 * Finds the most likely order of speakers. After a long pause a change costs almost nothing, for a short
 * segment little.
 */
export function viterbiResegment(
  segments: readonly SpeechSegment[],
  vectors: readonly Vector[],
  centroids: readonly Vector[],
  { switchPenalty, supers, links }: ResegmentOptions,
): number[] {
  const order = [...segments.keys()].sort((a, b) => startOf(a) - startOf(b));
  const heard = (at: number) =>
    centroids.map((centroid) => productoPunto(vectors[at] ?? [], centroid));
  let scores: number[] = [];
  /** For each segment but the first and each speaker, who best spoke before. */
  const before: number[][] = [];
  for (const [place, at] of order.entries()) {
    const last = order[place - 1];
    if (last === undefined) {
      scores = heard(at);
      continue;
    }
    const penalty = costOfChange(segments[last], segments[at], switchPenalty);
    const best = centroids.map((_, speaker) =>
      highest(scores.map((score, other) => (other === speaker ? score : score - penalty))),
    );
    scores = heard(at).map((similarity, speaker) => similarity + (best[speaker]?.value ?? 0));
    before.push(best.map(({ at: speaker }) => speaker));
  }

  const labels = segments.map(() => 0);
  let speaker = highest(scores).at;
  for (let place = order.length - 1; place >= 0; place--) {
    labels[order[place] ?? 0] = speaker;
    speaker = before[place - 1]?.[speaker] ?? speaker;
  }
  return repair(labels, centroids, supers, links);

  function startOf(at: number): number {
    return segments[at]?.start ?? 0;
  }
}

function costOfChange(
  last: SpeechSegment | undefined,
  next: SpeechSegment | undefined,
  switchPenalty: number,
): number {
  const pause = Math.max(0, (next?.start ?? 0) - (last?.end ?? 0));
  const shorter = Math.min(lengthOf(last), lengthOf(next));
  return switchPenalty * Math.min(1, Math.max(0.2, shorter)) * Math.exp(-pause / PAUSE_SEC);
}

/** What is certain about the voices holds against what is likely. */
function repair(
  found: readonly number[],
  centroids: readonly Vector[],
  supers: readonly SuperSegment[],
  links: readonly Link[],
): number[] {
  const labels = [...found];
  const give = (members: readonly number[], speaker: number) => {
    for (const at of members) labels[at] = speaker;
  };
  for (const { members } of supers) {
    const counts = centroids.map((_, speaker) =>
      members.reduce((sum, at) => sum + Number(labels[at] === speaker), 0),
    );
    give(members, highest(counts).at);
  }
  const speakerOf = (voice: SuperSegment) => labels[voice.members[0] ?? 0];
  for (const [a, b] of links) {
    const [first, second] = [supers[a], supers[b]];
    if (!first || !second || speakerOf(first) !== speakerOf(second)) continue;
    const shorter = second.duration < first.duration ? second : first;
    const other = bySimilarity(shorter.vector, centroids).find((at) => at !== speakerOf(shorter));
    if (other !== undefined) give(shorter.members, other);
  }
  return labels;
}

/** The first one of equals. */
function highest(values: readonly number[]): { at: number; value: number } {
  const value = Math.max(...values);
  return { at: Math.max(0, values.indexOf(value)), value };
}
