import type { LocalNow, Occurrence } from '../maps/events';

/** Whoever comes early can begin to record. */
const BEFORE = 15;

type Timed = Pick<Occurrence, 'all_day' | 'cancelled' | '_from' | '_to'>;

/** On a day that the event takes a part of: whether it is under way. */
export const isEventLive = (event: Timed, day: string, { today, minutes }: LocalNow): boolean =>
  !event.all_day && day === today && minutes >= event._from && minutes < event._to;

/** Whether a recording can be of this event: it is under way, or about to begin. */
export const canRecordEvent = (event: Timed, day: string, now: LocalNow): boolean =>
  !event.cancelled && isEventLive({ ...event, _from: event._from - BEFORE }, day, now);
