/*
 * Places recaps and Pomodoro stretches on the local day and minute at which they began. Each recap
 * becomes a marker whose length is estimated from its transcription, and recapsByDate then spreads
 * overlapping markers over lanes. pomosByDate builds its marks with a finished, translated title.
 * recapOf uses the same moment of a recap to match it with a repetition of a series.
 */
import { traducir } from '../../i18n';
import { isoDay } from '../../records/days';
import type { Meeting } from '../../records/meeting';
import { type LoggedPomodoroBlock, POMODORO_BREAK } from '../../records/pomodoro';
import { aHora } from '../planner/minutes';
import type { Occurrence } from './events';

const MINUTE = 60_000;

/** A recorded recap at the edge of its day. */
export interface RecapMarker {
  id: number;
  name: string;
  workspace_id: string;
  min: number;
  ts: number;
  durMin: number;
  /** Those that overlap stand side by side. */
  lane: number;
}

type RecapOfDay = Pick<
  Meeting,
  'id' | 'name' | 'workspace_id' | 'date' | 'created_at' | 'transcription_length' | 'transcription'
>;

const LETTERS_A_MINUTE = 850;
/** Markers are at least so far apart that each can be hit. */
const SHORTEST_LANE = 20;

export function recapsByDate(recaps: readonly RecapOfDay[]): ReadonlyMap<string, RecapMarker[]> {
  // The lanes are filled greedily, which needs the markers in order of their minute. The days may
  // be mixed, since each has its own list of lanes.
  const markers = recaps
    .flatMap((recap) => markerOf(recap) ?? [])
    .sort((a, b) => a.min - b.min || a.ts - b.ts);
  const days = new Map<string, RecapMarker[]>();
  const lanes = new Map<string, number[]>();
  for (const marker of markers) {
    const day = isoDay(new Date(marker.ts));
    const ends = lanes.get(day) ?? [];
    // Takes the first lane that is free by now, else a new one. A marker at 600 lasting 10 minutes
    // holds its lane until 620: one at 615 goes beside it, one at 620 reuses the lane.
    const free = ends.findIndex((end) => end <= marker.min);
    const lane = free < 0 ? ends.length : free;
    ends[lane] = marker.min + Math.max(marker.durMin, SHORTEST_LANE);
    lanes.set(day, ends);
    days.set(day, [...(days.get(day) ?? []), { ...marker, lane }]);
  }
  return days;
}

/** The recap of an event. A series is recorded day by day; any other event keeps its recap where it is moved. */
export function recapOf(
  { id, recurrence, _occDate }: Pick<Occurrence, 'id' | 'recurrence' | '_occDate'>,
  recaps: readonly (RecapOfDay & Pick<Meeting, 'event_id'>)[],
): number | null {
  const isOfDay = (recap: RecapOfDay) => isoDay(momentOf(recap)) === _occDate;
  // event_id is compared as text because the two ids may differ in type; recaps without one belong
  // to no event.
  const own = recaps.filter(({ event_id }) => event_id && String(event_id) === id);
  return own.find((recap) => !recurrence || isOfDay(recap))?.id ?? null;
}

/**
 * A recap with only a date is put at noon local time. With neither value the date is invalid, and
 * markerOf drops the recap.
 */
const momentOf = ({ created_at, date }: RecapOfDay) =>
  new Date(created_at || `${date?.slice(0, 10)}T12:00:00`);

function markerOf(recap: RecapOfDay): Omit<RecapMarker, 'lane'> | null {
  const { id, name, workspace_id } = recap;
  const at = momentOf(recap);
  const ts = at.getTime();
  if (Number.isNaN(ts)) return null;
  const min = at.getHours() * 60 + at.getMinutes();
  return { id, name, workspace_id, min, ts, durMin: lengthOf(recap) };
}

function lengthOf({ transcription_length, transcription }: RecapOfDay): number {
  // The stored length goes before the text itself. Up to 40 letters say nothing about the duration
  // and give 15 minutes; anything longer is kept between 10 and 180.
  const letters = transcription_length ?? transcription?.length ?? 0;
  if (letters <= 40) return 15;
  return Math.min(180, Math.max(10, letters / LETTERS_A_MINUTE));
}

/** A stretch of work with the Pomodoro timer. */
export interface PomodoroMark {
  id: string;
  min: number;
  durMin: number;
  completado: boolean;
  titulo: string;
}

export function pomosByDate(
  blocks: readonly LoggedPomodoroBlock[],
): ReadonlyMap<string, PomodoroMark[]> {
  const days = new Map<string, PomodoroMark[]>();
  for (const block of blocks) {
    const start = new Date(block.inicio);
    // Written as a negation so that a missing fin, for which the comparison is false, is dropped
    // as well. A block that ends as it begins stays.
    if (block.fase === POMODORO_BREAK || !(block.fin >= block.inicio)) continue;
    const day = isoDay(start);
    days.set(day, [...(days.get(day) ?? []), markOf(block, start)]);
  }
  return days;
}

function markOf(block: LoggedPomodoroBlock, start: Date): PomodoroMark {
  const min = start.getHours() * 60 + start.getMinutes();
  // A stretch of a few seconds still takes one minute.
  const minutes = Math.max(1, (block.fin - block.inicio) / MINUTE);
  const paused = Math.round((block.pausaMs || 0) / MINUTE);
  // Only an explicit false counts as cut short; a block without the field is taken as completed.
  const completado = block.completado !== false;
  // The parts about the pause and the early end are false when they don't apply and are filtered
  // out before joining.
  const titulo = [
    traducir('Foco {{n}} min', { n: Math.round(minutes - paused) }),
    `${aHora(min)}–${aHora(min + minutes)}`,
    paused > 0 && traducir('{{n}} min en pausa', { n: paused }),
    !completado && traducir('cortado antes de tiempo'),
  ];
  return {
    id: String(block.id),
    min,
    completado,
    durMin: minutes,
    titulo: titulo.filter(Boolean).join(' · '),
  };
}
