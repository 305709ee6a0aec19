import { reaches } from './limits';

interface Span {
  start: number;
  end: number;
}

/** Some services leave out the time of a word. */
export type MaybeSpan = Partial<Span>;

export interface SpeakerSpan extends Span {
  speaker: number;
}

/** Who speaks during most of a span, or -1 where nobody does. */
export function hablanteConMasSolape(
  { start: from = Number.NaN, end: to = Number.NaN }: MaybeSpan,
  segments: readonly SpeakerSpan[],
): number {
  let longest = { speaker: -1, overlap: 0 };
  for (const { start, end, speaker } of segments) {
    const overlap = Math.min(to, end) - Math.max(from, start);
    if (overlap > longest.overlap) longest = { speaker, overlap };
  }
  return longest.speaker;
}

/** Who speaks nearest to the middle of a span. */
export function hablanteMasCercano(
  { start: from = 0, end: to = 0 }: MaybeSpan,
  segments: readonly SpeakerSpan[],
): number {
  const middle = (from + to) / 2;
  let nearest = { speaker: -1, distance: Number.POSITIVE_INFINITY };
  for (const { start, end, speaker } of segments) {
    const distance = Math.max(0, start - middle, middle - end);
    if (distance < nearest.distance) nearest = { speaker, distance };
  }
  return nearest.speaker;
}

/** Neighbours that have something in common, in one list each. */
export function runsBy<Item>(
  items: readonly Item[],
  keyOf: (item: Item) => unknown,
): [Item, ...Item[]][] {
  const runs: [Item, ...Item[]][] = [];
  for (const item of items) {
    const run = runs.at(-1);
    if (run && keyOf(run[0]) === keyOf(item)) run.push(item);
    else runs.push([item]);
  }
  return runs;
}

const MOST_PASSES = 4;

/** Gives what is too short for a turn of its own to whoever speaks before and after it. Changes the units. */
export function suavizarTurnos<Unit extends MaybeSpan & { speaker: number }>(
  units: Unit[],
  minTurnSec: number,
): Unit[] {
  if (units.length < 3) return units;
  for (let pass = 0; pass < MOST_PASSES; pass++) {
    const runs = runsBy(units, ({ speaker }) => speaker);
    const speakers = runs.map(([{ speaker }]) => speaker);
    let isSmooth = true;
    for (const [at, run] of runs.entries()) {
      const around = speakers[at - 1];
      const length = (run.at(-1)?.end ?? 0) - (run[0].start ?? 0);
      if (around === undefined || around !== speakers[at + 1] || reaches(length, minTurnSec)) {
        continue;
      }
      for (const unit of run) unit.speaker = around;
      isSmooth = false;
    }
    if (isSmooth) break;
  }
  return units;
}
