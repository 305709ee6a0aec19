import type { CalendarEvent, EventAttendee } from '../../../src/records/calendar/event';
import type { EventRecurrence } from '../../../src/records/calendar/series';

/** Days and hours of the event's own zone. */
export interface RemoteTime {
  start_date: string;
  /** The last day, included. */
  end_date: string;
  all_day: boolean;
  start_time: string | null;
  end_time: string | null;
  /** Null for whole days. */
  time_zone: string | null;
}

/** An event as all outside calendars have it here, whatever their own shapes are. */
export interface RemoteEvent extends RemoteTime {
  /** Unique in its calendar. */
  id: string;
  etag: string | null;
  /** A repetition of another event that was changed, by the day that names it. */
  series: string | null;
  repetition: string | null;
  title: string;
  description: string | null;
  recurrence: EventRecurrence | null;
  /** RRULE and RDATE as the calendar has them. */
  rule: string | null;
  attendees: EventAttendee[] | null;
  organizer: NonNullable<CalendarEvent['organizer']> | null;
  conference: NonNullable<CalendarEvent['conference']> | null;
  cancelled: boolean;
}

export interface RemoteCalendar {
  external_id: string;
  name: string;
  color: string | null;
  can_write: boolean;
}

export interface RemoteCalendars {
  calendars: RemoteCalendar[];
  /** These are all: what isn't among them is gone. */
  isWhole: boolean;
}

export interface RemoteChanges {
  events: RemoteEvent[];
  /** Other than those that are among the events. */
  gone: string[];
  /** These are all events: what isn't among them is gone. */
  isWhole: boolean;
  /** Days of a series that don't take place, where they are told one by one. */
  skipped?: { series: string; day: string }[];
  /** How far this was read; null where everything is read each time. */
  mark: string | null;
}

/** When a new or changed event takes place, with the RRULE and RDATE lines of a series. */
export interface WrittenTime extends RemoteTime {
  recurrence: EventRecurrence | null;
  /** Null where it repeats no longer; missing where it never did, as a repetition that was changed. */
  rule?: string | null | undefined;
  /** Without the days of changed repetitions, which are events of their own. */
  exdates: string[];
}

/** What several people write in an event, here and there. */
export interface SharedFields {
  description?: string | null | undefined;
  attendees?: readonly EventAttendee[] | null | undefined;
}

/** Only what changes. */
export interface WrittenFields {
  /** What its person began with. */
  before?: SharedFields;
  title?: string | undefined;
  description?: string | null | undefined;
  attendees?: EventAttendee[] | null | undefined;
  conference?: 'add' | 'remove' | undefined;
  when?: WrittenTime | undefined;
}

/** One account, whichever service it is at. */
export interface Remote {
  /** Whether a series always comes with all of its changed repetitions, and with the days that are left out. */
  hasWholeSeries: boolean;
  calendars(): Promise<RemoteCalendars>;
  /** What has changed since a mark; everything without one, or where the service has forgotten it. */
  changes(
    calendar: string,
    mark: string | null,
    /** The ETags of the events that are kept here, without those of changed repetitions. */
    known: () => Promise<ReadonlyMap<string, string | null>>,
  ): Promise<RemoteChanges>;
  /** Missing where calendars are only read. */
  writing?: RemoteWriting;
  /** Missing where they weren't allowed. */
  contacts?(query: string): Promise<{ name: string; email: string }[]>;
}

/** When a repetition begins, by the clocks of its series. */
export type Repetition = Pick<RemoteTime, 'start_time' | 'time_zone'> & { day: string };

/** Each answers the event as it then is there, with its changed repetitions. */
export interface RemoteWriting {
  /** Done twice with the same key, there is one event. */
  create(calendar: string, key: string, fields: WrittenFields): Promise<RemoteEvent[]>;
  change(calendar: string, id: string, fields: WrittenFields): Promise<RemoteEvent[]>;
  /** One repetition of a series doesn't take place. */
  leaveOut(calendar: string, id: string, repetition: Repetition): Promise<void>;
  /** What is gone already counts as removed. */
  remove(calendar: string, id: string): Promise<void>;
  /** Tells whoever organises it. Null where the event has then left the calendar. */
  decline(calendar: string, id: string): Promise<RemoteEvent[] | null>;
}
