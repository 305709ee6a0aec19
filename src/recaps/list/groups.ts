import { isoDay } from '../../records/days';
import { type Meeting, type RecapEntity, timeOfRecap } from '../../records/meeting';

/** What the list shows together, the newest first. */
export interface RecapDay {
  key: string;
  /** "2027-03-09"; null where no time can be read. */
  date: string | null;
  recaps: Meeting[];
}

export interface RecapSeries {
  key: string;
  entity: RecapEntity;
  recaps: Meeting[];
}

/** An order in which recaps without a readable time come last. */
export const newestFirst = (recaps: readonly Meeting[]): Meeting[] =>
  recaps
    .map((recap) => ({ recap, time: timeOfRecap(recap) || Number.NEGATIVE_INFINITY }))
    .sort((a, b) => (a.time === b.time ? 0 : b.time - a.time))
    .map(({ recap }) => recap);

/** By the reader's days. The recaps come newest first. */
export function daysOf(recaps: readonly Meeting[]): RecapDay[] {
  const days: RecapDay[] = [];
  for (const recap of recaps) {
    const time = timeOfRecap(recap);
    const date = Number.isNaN(time) ? null : isoDay(new Date(time));
    const last = days.at(-1);
    if (last && last.date === date) last.recaps.push(recap);
    else days.push({ key: date ?? 'z-none', date, recaps: [recap] });
  }
  return days;
}

const SERIES_TYPES = ['project', 'organization', 'category', 'person'];

/** What makes a recap one of a series: its project before its organization, subject or person. */
function seriesEntityOf({ entities = [] }: Pick<Meeting, 'entities'>): RecapEntity | null {
  for (const wanted of SERIES_TYPES) {
    const found = entities.find(({ type }) => type === wanted);
    if (found) return found;
  }
  return null;
}

/** The recaps come newest first, and so do the series. */
export function seriesOf(recaps: readonly Meeting[]): { series: RecapSeries[]; loose: Meeting[] } {
  const series = new Map<string, RecapSeries>();
  const loose: Meeting[] = [];
  for (const recap of recaps) {
    const entity = seriesEntityOf(recap);
    if (!entity) {
      loose.push(recap);
      continue;
    }
    const key = `${entity.type}:${entity.id}`;
    const known = series.get(key);
    if (known) known.recaps.push(recap);
    else series.set(key, { key, entity, recaps: [recap] });
  }
  return { series: [...series.values()], loose };
}

/** On which weekdays (Monday is 0) and at which hour a series meets, as its recaps tell. */
export function seriesTimeRange(recaps: readonly Meeting[]): {
  weekdays: number[];
  hour: number | null;
} {
  const weekdays = new Set<number>();
  const hours = Array.from({ length: 24 }, () => 0);
  for (const recap of recaps) {
    const date = new Date(timeOfRecap(recap));
    if (Number.isNaN(date.getTime())) continue;
    weekdays.add((date.getDay() + 6) % 7);
    hours[date.getHours()] = (hours[date.getHours()] ?? 0) + 1;
  }
  const most = Math.max(...hours);
  return {
    weekdays: [...weekdays].sort((a, b) => a - b),
    hour: most > 0 ? hours.indexOf(most) : null,
  };
}

const KINDS = [
  ['standup', /daily|stand ?up/],
  ['retro', /retro/],
  ['oneOnOne', /1[:.]?1|1a1|one.?on/],
  ['planning', /plan/],
  ['client', /client|cuenta/],
  ['status', /sync|weekly|semanal|status/],
  ['review', /feedback|review|revisi/],
] as const;

export type SeriesKind = (typeof KINDS)[number][0] | 'meeting';

/** What kind of meeting its name tells of. */
export const seriesIconKind = (name: string): SeriesKind =>
  KINDS.find(([, words]) => words.test(name.toLowerCase()))?.[0] ?? 'meeting';
