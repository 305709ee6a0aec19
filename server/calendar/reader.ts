import {
  moveRepetition,
  nightsOf,
  type RepeatingEvent,
  repetitionsOf,
  type ShownRepetition,
} from '../../src/records/calendar/series';
import { addDays } from '../../src/records/days';
import type { Database } from '../database/database';
import type { SeenEvent, StoredEvent } from './events';
import { inZoneOf, type Local } from './zones';

/** The days that somebody looks at, and the zone in which they do. */
export interface Reading {
  from: string;
  to: string;
  zone: string;
}

/**
 * Events in the days and hours of a reader's clocks. A series from another zone may change its hour and its
 * day there during the year, so it brings the days of its repetitions along.
 */
export async function seenFrom(
  db: Database,
  events: readonly StoredEvent[],
  { from, to, zone: reader }: Reading,
): Promise<SeenEvent[]> {
  const isElsewhere = ({ time_zone: zone }: StoredEvent) => zone !== null && zone !== reader;
  const spans = events.filter(isElsewhere).flatMap((event) => [
    { event, day: event.start_date },
    ...(event.recurrence ? repetitionsAround(event, from, to) : []).map((day) => ({
      event,
      day,
    })),
  ]);
  const ends = spans.flatMap(({ event, day }) => endsOf(event, day));
  const shown = await inZoneOf(db, ends, reader);
  const byEvent = new Map<StoredEvent, ShownRepetition[]>();
  spans.forEach(({ event, day }, index) => {
    const [start_date = '', start_time = ''] = shown[2 * index]?.split(' ') ?? [];
    const [end_date = '', end_time = ''] = shown[2 * index + 1]?.split(' ') ?? [];
    const ends = { end_date, end_time: event.end_time && end_time };
    const list = byEvent.get(event);
    const repetition = { repetition: day, start_date, start_time, ...ends };
    if (list) list.push(repetition);
    else byEvent.set(event, [repetition]);
  });

  return events.map((event) => {
    const [first, ...days] = byEvent.get(event) ?? [];
    if (!first) return event;
    const { repetition, ...when } = first;
    if (!event.recurrence) return { ...event, ...when };
    const { start_date, recurrence } = moveRepetition(
      event,
      'all',
      repetition,
      when.start_date,
    ).moved;
    const end_date = addDays(start_date, nightsOf(when));
    return { ...event, ...when, start_date, end_date, recurrence, days };
  });
}

const repetitionsAround = (event: StoredEvent, from: string, to: string) =>
  repetitionsOf(event, addDays(from, -2 - nightsOf(event)), addDays(to, 1));

type Hours = Pick<RepeatingEvent, 'start_date' | 'end_date' | 'start_time' | 'end_time'> &
  Pick<StoredEvent, 'time_zone'>;

/** When a repetition begins and when it ends, by the clocks of its own zone. */
export function endsOf(event: Hours, day: string): Local[] {
  const { start_time, end_time, time_zone } = event;
  const hour = start_time ?? '00:00';
  const ends = end_time ?? hour;
  const nights = nightsOf(event) || Number(ends < hour);
  const zone = time_zone ?? 'UTC';
  const begins = `${day} ${hour}`;
  return [
    { at: begins, zone },
    { at: `${nights ? addDays(day, nights) : day} ${ends}`, zone, begins },
  ];
}
