import { moveRepetition } from '../../src/records/calendar/series';
import type { LocalTime } from '../../src/records/calendar/zones';
import { addDays, daysBetween } from '../../src/records/days';
import type { Database } from '../database/database';
import type { StoredEvent } from './events';
import type { GivenWhen } from './fields';
import { endsOf } from './reader';
import { inZoneOf } from './zones';

/** When a repetition begins by somebody's clocks. Whole days begin without an hour. */
export async function beginningSeen(
  db: Database,
  event: StoredEvent,
  repetition: string,
  zone: string,
): Promise<LocalTime> {
  if (!event.time_zone) return { day: repetition, time: '' };
  return local((await inZoneOf(db, endsOf(event, repetition), zone))[0]);
}

function local(at = ''): LocalTime {
  const [day = '', time = ''] = at.split(' ');
  return { day, time };
}

/** When an event takes place, by the clocks of a zone. */
export interface Placed {
  when: GivenWhen & { start_date: string };
  clocks: string;
}

/**
 * A series keeps its own clocks until somebody gives it another hour, which is then one of theirs. So does an event
 * that begins to repeat where it stands. `when` says by the clocks of `zone` what becomes of a repetition.
 */
export async function byOwnClocks(
  db: Database,
  event: StoredEvent,
  repetition: string,
  when: Placed['when'],
  zone: string,
): Promise<Placed> {
  const { time_zone: own } = event;
  const { start_date, start_time, end_time = null, recurrence } = when;
  if (!own || own === zone || !recurrence || when.all_day) return { when, clocks: zone };
  const seen = await beginningSeen(db, event, repetition, zone);
  const isSeries = event.recurrence || start_date === seen.day;
  if (start_time !== seen.time || !isSeries) return { when, clocks: zone };

  const begins = addDays(start_date, daysBetween(seen.day, repetition) ?? 0);
  const { moved } = moveRepetition({ start_date, recurrence }, 'all', start_date, begins);
  const lasting = { ...when, end_time, time_zone: zone };
  const ends = local((await inZoneOf(db, endsOf(lasting, seen.day), own))[1]);
  return {
    when: {
      ...when,
      ...moved,
      end_date: addDays(moved.start_date, daysBetween(repetition, ends.day) ?? 0),
      start_time: event.start_time,
      end_time: end_time && ends.time,
    },
    clocks: own,
  };
}
