import type { CalendarEvent } from '../../records/calendar/event';
import { type DayPart, dayPartsOf } from '../../records/calendar/series';
import { addDays, daysBetween } from '../../records/days';

/** An event that was found on a day. */
export interface Repetition extends CalendarEvent {
  /** Its first day, as it is shown. */
  _occDate: string;
  /** Its name on the server. */
  _repetition: string;
}

/** One that may have been opened without a day. */
export type OpenedEvent = CalendarEvent & Partial<Repetition>;

export const isRepetition = (event: OpenedEvent): event is Repetition =>
  event._repetition !== undefined;

/** What a repetition of an event takes of one day. */
export interface Occurrence extends Repetition {
  /** Minutes of this very day, after midnight. */
  _from: number;
  _to: number;
}

export type EventsByDate = ReadonlyMap<string, readonly Occurrence[]>;

/** Whole days first, then as they begin. Those of hidden calendars are left out, unless all are wanted. */
export function eventsByDate(
  events: readonly CalendarEvent[],
  winStartISO: string,
  winEndISO: string,
  hiddenColIds: ReadonlySet<string>,
  localVisible: boolean,
  verTodos = false,
): EventsByDate {
  const days = new Map<string, Occurrence[]>();
  for (const event of events) {
    const { collection_id: collection } = event;
    const isShown = collection ? !hiddenColIds.has(collection) : localVisible;
    if (!isShown && !verTodos) continue;
    for (const part of dayPartsOf(event, winStartISO, winEndISO)) {
      const list = days.get(part.day);
      if (list) list.push(occurrenceOf(event, part));
      else days.set(part.day, [occurrenceOf(event, part)]);
    }
  }
  for (const list of days.values()) list.sort((a, b) => orderOf(a) - orderOf(b));
  return days;
}

export const occurrenceOf = (event: CalendarEvent, part: DayPart): Occurrence => ({
  ...event,
  _occDate: part.first,
  _repetition: part.repetition,
  _from: part.start,
  _to: part.end,
});

const orderOf = ({ all_day, _from }: Occurrence) => (all_day ? -1 : _from);

/** When a repetition is over, by the clock on the wall: "2027-03-14 24:00". */
export function endOf(event: CalendarEvent, first: string): { day: string; minutes: number } {
  const nights = (daysBetween(event.start_date, event.end_date) ?? 0) + 1;
  const parts = dayPartsOf(event, first, addDays(first, nights)).filter(
    (part) => part.first === first,
  );
  const last = parts.at(-1);
  return { day: last?.day ?? first, minutes: last?.end ?? 0 };
}

/** A moment by the clock on the wall. */
export interface LocalNow {
  today: string;
  minutes: number;
}

/** Whether the repetition that begins on a day has ended. */
export function isOver(event: CalendarEvent, first: string, { today, minutes }: LocalNow): boolean {
  const end = endOf(event, first);
  return end.day < today || (end.day === today && end.minutes <= minutes);
}
