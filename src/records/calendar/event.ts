import type { RelatedEntities } from '../task';
import type { RepeatingEvent } from './series';

/** An event as the server sends it: days and times are those of the reader's clocks. */
export interface CalendarEvent extends RepeatingEvent {
  /** "tmp-ev-…" while it is being created. */
  id: string;
  workspace_id?: string;
  title: string;
  description?: string | null;
  /** The last day, included. */
  end_date: string;
  all_day: boolean;
  start_time: string | null;
  end_time: string | null;
  /** Minutes before it begins; null is what each person has in their settings. */
  alerts?: number[] | null;
  related_entities?: RelatedEntities;
  attendees?: EventAttendee[] | null;
  /** Of a connected calendar; the workspace's own events have none. */
  collection_id?: string | null;
  external_id?: string | null;
  organizer?: { self: boolean; name?: string; email?: string } | null;
  conference?: { join_url: string; label?: string } | null;
  cancelled?: boolean;
  color?: string | null;
  /** Somebody else has planned to do something then: it takes none of the reader's time. */
  planned_by_other?: boolean;
  /** What is done meanwhile: tasks, and lines of daily notes ("ghost-…") until they are tasks. */
  event_tasks?: EventTask[];
  /** A change of it is being saved. */
  _guardando?: boolean;
}

export interface EventTask {
  task_id: string;
}

export interface EventAttendee {
  name: string;
  email: string;
  /** "accepted", "declined" or "tentative"; anything else is no answer yet. */
  status: string | null;
}

/**
 * What people write in an event, each in a column of its name. Whatever stands here is saved, answered,
 * copied with a repetition that moves, and exported.
 */
export const WRITTEN_IN_EVENTS = ['title', 'description', 'alerts', 'color'] as const;
export type WrittenInEvent = (typeof WRITTEN_IN_EVENTS)[number];

/** What the event dialog and the gestures save: only what changes, and all of it for a new event. */
export interface EventChanges
  extends Partial<
    Pick<
      CalendarEvent,
      | WrittenInEvent
      | 'start_date'
      | 'end_date'
      | 'all_day'
      | 'start_time'
      | 'end_time'
      | 'recurrence'
      | 'related_entities'
      | 'attendees'
    >
  > {
  conference_action?: 'add' | 'remove';
}

export interface NewEvent extends EventChanges {
  title: string;
  start_date: string;
  collection_id?: string | null;
  /** A block of the week planner: it takes nobody's time but that of whoever makes it. */
  planned?: boolean;
  /** What it is made for: the id of a task, or "ghost-…" of a line of a daily note. */
  task_id?: string | undefined;
}

/** An event of any of the person's workspaces: time that is taken. */
export interface BusyEvent extends CalendarEvent {
  workspace_id: string;
  workspace_name: string;
}

// Connected calendars

export type CalendarProvider = 'google' | 'microsoft' | 'apple' | 'ical';

export interface CalendarAccount {
  id: string;
  email: string | null;
  display_name: string;
  provider: CalendarProvider;
  /** Anything but "active" has to be connected anew. */
  status: string;
  /** What went wrong when it was last read. */
  failure?: string | null;
  collections: ServedCollection[];
}

export interface ServedCollection {
  id: string;
  name: string;
  color: string | null;
  is_visible: boolean;
  can_write: boolean;
}
