import { promedio, type Vector } from '../../capture/voice/vectors';

/** A stretch of speech. */
export interface SpeechSegment {
  /** Seconds. */
  start: number;
  end: number;
  confidence?: number | undefined;
  /** The pass that found it, and the number that its voice has in that pass. */
  chunk?: number | undefined;
  localId?: number | undefined;
}

/** Two that are different people; the lower number first. */
export type Link = readonly [number, number];

/** The segments of one voice within one pass. */
export interface SuperSegment {
  /** Places in the list of segments. */
  members: number[];
  vector: Vector;
  /** Seconds. */
  duration: number;
}

const SHORTEST_WEIGHT = 0.2;

/** What the passes know: which segments are one person, and which are different people. */
export function buildConstraints(segments: readonly SpeechSegment[]) {
  const superOf: number[] = [];
  const members: number[][] = [];
  const byKey = new Map<string, number>();
  const byChunk = new Map<number, number[]>();
  for (const [at, { chunk, localId }] of segments.entries()) {
    const hasKey = chunk !== undefined && localId !== undefined;
    const known = hasKey ? byKey.get(`${chunk}:${localId}`) : undefined;
    const own = known ?? members.length;
    superOf.push(own);
    if (known !== undefined) {
      members[known]?.push(at);
      continue;
    }
    members.push([at]);
    if (!hasKey) continue;
    byKey.set(`${chunk}:${localId}`, own);
    byChunk.set(chunk, [...(byChunk.get(chunk) ?? []), own]);
  }
  const cannotLinks = [...byChunk.values()].flatMap((voices) =>
    voices.flatMap((voice, at) => voices.slice(at + 1).map((other): Link => [voice, other])),
  );
  return { superOf, members, cannotLinks };
}

export function superSegment(
  members: number[],
  segments: readonly SpeechSegment[],
  vectors: readonly Vector[],
): SuperSegment {
  const durations = members.map((at) => lengthOf(segments[at]));
  const weights = durations.map((duration) => Math.max(SHORTEST_WEIGHT, duration));
  return {
    members,
    vector:
      promedio(
        members.map((at) => vectors[at] ?? []),
        weights,
      ) ?? [],
    duration: durations.reduce((sum, duration) => sum + duration, 0),
  };
}

export const lengthOf = (segment: SpeechSegment | undefined): number =>
  segment ? segment.end - segment.start : 0;

/** For each of `count`, those that it is linked to. */
export function neighboursOf(count: number, links: readonly Link[]): number[][] {
  const neighbours = Array.from({ length: count }, (): number[] => []);
  for (const [a, b] of links) {
    neighbours[a]?.push(b);
    neighbours[b]?.push(a);
  }
  return neighbours;
}
