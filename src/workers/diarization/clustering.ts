import { reaches } from '../../capture/speakers/limits';
import { DEFAULTS, type DiarizationOptions, type Settings } from '../../capture/speakers/options';
import { promedio, type Vector } from '../../capture/voice/vectors';
import { productoPunto } from '../../records/voice';
import { assignSupersConstrained } from './assignment';
import {
  buildConstraints,
  type Link,
  neighboursOf,
  type SpeechSegment,
  type SuperSegment,
  superSegment,
} from './constraints';
import { logDiar } from './log';
import { viterbiResegment } from './resegment';
import { chooseClustersConstrained } from './speakerCount';

const MOST_REFINEMENTS = 3;

export interface Clustering {
  /** The speaker of each segment. */
  labels: number[];
  /** The voice of each speaker. */
  cents: Vector[];
  /** How many voices were heard long enough to count on them. */
  reliableCount: number;
}

/** Decides how many people speak, and which segment is whose. */
export function clusterAssign(
  vectors: readonly Vector[],
  segments: readonly SpeechSegment[],
  options: DiarizationOptions = {},
): Clustering {
  const settings: Settings = { ...DEFAULTS, ...options };
  const { superOf, members, cannotLinks } = buildConstraints(segments);
  const supers = members.map((each) => superSegment(each, segments, vectors));
  // One person is sometimes heard as two.
  const links = cannotLinks.filter(([a, b]) => !reaches(similar(a, b), settings.cannotMaxSim));
  const kMin = Math.min(settings.maxSpeakers, fewestSpeakers(supers.length, links));
  const { seeds, reliableCount } = chooseSeeds(supers, settings.minClusterSec);

  const refined = refine(supers, links, seedCentroids(supers, seeds, links, { ...settings, kMin }));
  const { speakers, centroids } = mergeAlike(supers, links, refined, settings.mergeSim);
  if (cannotLinks.length > 0 || kMin > 1) {
    logDiar('voces:', supers.length, 'distintas:', cannotLinks.length, '→', links.length, {
      kMin,
      hablantes: centroids.length,
    });
  }
  logSeparation(supers, speakers, centroids);

  const labels = superOf.map((at) => speakers[at] ?? 0);
  const isGoneOver = settings.vbx === true && centroids.length > 1;
  return {
    labels: isGoneOver
      ? viterbiResegment(segments, vectors, centroids, { ...settings, supers, links })
      : labels,
    cents: centroids,
    reliableCount,
  };

  function similar(a: number, b: number): number {
    return productoPunto(supers[a]?.vector ?? [], supers[b]?.vector ?? []);
  }
}

/** How many are all different from each other, as far as a quick look finds. */
function fewestSpeakers(count: number, links: readonly Link[]): number {
  const neighbours = neighboursOf(count, links);
  const linked = [...new Set(links.flat())];
  const group: number[] = [];
  linked.sort((a, b) => (neighbours[b]?.length ?? 0) - (neighbours[a]?.length ?? 0));
  for (const each of linked) {
    if (group.every((other) => neighbours[each]?.includes(other))) group.push(each);
  }
  return Math.max(1, group.length);
}

function chooseSeeds(supers: readonly SuperSegment[], minClusterSec: number) {
  const all = [...supers.keys()];
  const reliable = all.filter((at) => reaches(supers[at]?.duration ?? 0, minClusterSec));
  return { seeds: reliable.length < 2 ? all : reliable, reliableCount: reliable.length };
}

function seedCentroids(
  supers: readonly SuperSegment[],
  seeds: readonly number[],
  links: readonly Link[],
  options: Settings & { kMin: number },
): Vector[] {
  const placeOf = new Map(seeds.map((seed, place) => [seed, place]));
  const own = links.flatMap(([a, b]): Link[] => {
    const [first, second] = [placeOf.get(a), placeOf.get(b)];
    return first === undefined || second === undefined ? [] : [[first, second]];
  });
  const vectors = seeds.map((seed) => supers[seed]?.vector ?? []);
  const labels = chooseClustersConstrained(vectors, own, options);
  return [...new Set(labels)]
    .sort((a, b) => a - b)
    .map((label) => promedio(vectors.filter((_, place) => labels[place] === label)) ?? []);
}

interface Speakers {
  /** The speaker of each voice. */
  speakers: number[];
  centroids: Vector[];
}

/** What is assigned to a speaker says how they sound, which may change what is theirs. */
function refine(
  supers: readonly SuperSegment[],
  links: readonly Link[],
  seeds: readonly Vector[],
): Speakers {
  const neighbours = neighboursOf(supers.length, links);
  let centroids = [...seeds];
  let speakers = assignSupersConstrained(supers, centroids, neighbours);
  for (let turn = 0; turn < MOST_REFINEMENTS && centroids.length > 1; turn++) {
    const before = speakers;
    centroids = centroids.map((own, at) => voiceOf(supers, speakers, at) ?? own);
    speakers = assignSupersConstrained(supers, centroids, neighbours);
    if (speakers.every((speaker, at) => speaker === before[at])) break;
  }
  return { speakers, centroids };
}

function voiceOf(supers: readonly SuperSegment[], speakers: readonly number[], speaker: number) {
  return promedio(supers.flatMap(({ vector }, at) => (speakers[at] === speaker ? [vector] : [])));
}

/** Makes one speaker of two that sound the same, unless they were heard beside each other. */
function mergeAlike(
  supers: readonly SuperSegment[],
  links: readonly Link[],
  { speakers, centroids }: Speakers,
  mergeSim: number,
): Speakers {
  for (const [i, first] of centroids.entries()) {
    for (let j = i + 1; j < centroids.length; j++) {
      if (!reaches(productoPunto(first, centroids[j] ?? []), mergeSim)) continue;
      const areApart = links.some(([a, b]) => {
        const [one, other] = [speakers[a], speakers[b]];
        return (one === i && other === j) || (one === j && other === i);
      });
      if (areApart) continue;
      const merged = speakers.map((speaker) => {
        if (speaker === j) return i;
        return speaker > j ? speaker - 1 : speaker;
      });
      const left = centroids.filter((_, at) => at !== j);
      left[i] = voiceOf(supers, merged, i) ?? first;
      return mergeAlike(supers, links, { speakers: merged, centroids: left }, mergeSim);
    }
  }
  return { speakers, centroids };
}

/** Says whether the voices can be told apart at all. */
function logSeparation(
  supers: readonly SuperSegment[],
  speakers: readonly number[],
  centroids: readonly Vector[],
): void {
  const within = supers.map(({ vector }, at) =>
    productoPunto(vector, centroids[speakers[at] ?? 0] ?? []),
  );
  const between = centroids.flatMap((centroid, at) =>
    centroids.slice(at + 1).map((other) => productoPunto(centroid, other)),
  );
  const intra = mean(within);
  const entre = mean(between);
  const gap = intra - entre;
  const weak = gap > 0.15 ? 'flojo' : 'MODELO CIEGO (voces indistinguibles → adivina)';
  logDiar('separación:', gap > 0.35 ? 'SANO' : weak, {
    intra,
    entre,
    gap,
    masParecidas: between.reduce((most, value) => Math.max(most, value), 0),
  });
}

const mean = (values: readonly number[]): number =>
  values.reduce((sum, value) => sum + value, 0) / (values.length || 1);
