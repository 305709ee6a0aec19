import type { CalendarEvent } from '../../src/records/calendar/event';
import type { EventRecurrence } from '../../src/records/calendar/series';
import { requireAnswerable } from '../answers';
import type { Database } from '../database/database';
import { type SqlText, sql } from '../database/sql';
import { EVENT_DAYS, REPETITION_DAYS } from '../limits';
import { refuse } from '../refusal';
import { relationsOf } from '../tasks/relations';
import { writtenColumns, writtenUpTo } from './fields';
import { tasksOf } from './tasks';

/** Tells a page that what somebody has written in the event can only become a new one. */
const EVENT_GONE = 'evento_borrado';
/** The same where its series goes on without it. */
export const REPETITION_GONE = 'repeticion_borrada';

export const noSuchEvent = (): never =>
  refuse(404, 'Ese evento no existe o ya no está.', EVENT_GONE);

/** An event as it is stored: in days and hours of its own zone. */
export interface StoredEvent extends Omit<CalendarEvent, 'id' | 'collection_id'> {
  id: number;
  workspace_id: string;
  collection_id: number | null;
  /** Null for whole days. */
  time_zone: string | null;
  recurrence: EventRecurrence | null;
  /** How an outside calendar writes that. */
  rule: string | null;
  /** A block of the week planner, which takes the time of whoever made it alone. */
  planned: boolean;
  created_by: string | null;
}

/** Whether an event that a person sees takes their time. */
export const takesTimeOf = (
  { planned, created_by }: Pick<StoredEvent, 'planned' | 'created_by'>,
  userId: string,
): boolean => !planned || created_by === userId;

/** Calendars from outside may hold longer ones. */
const longest = sql`
  case when recurrence is null then ${EVENT_DAYS}::int else ${REPETITION_DAYS}::int end`;

const sizesOf = (condition: SqlText) =>
  sql`select octet_length(description) as size from calendar_events where ${condition}`;

export async function eventsWhere(db: Database, condition: SqlText): Promise<StoredEvent[]> {
  await requireAnswerable(db, sizesOf(condition));
  return readEvents(db, condition, writtenColumns);
}

/** Letters of a description that tell what an event is about. */
const BEGINNING = 1000;

/** For whoever only wants to know of them: one workspace's long descriptions hide nothing of the others. */
export const eventsInShort = (db: Database, condition: SqlText): Promise<StoredEvent[]> =>
  readEvents(db, condition, writtenUpTo(BEGINNING));

const readEvents = (db: Database, condition: SqlText, columns: SqlText) =>
  db.many<StoredEvent>(sql`
    select id, workspace_id, collection_id, external_id, ${columns}, start_date,
      least(end_date, start_date + ${longest}) as end_date, start_time, end_time, all_day, time_zone,
      recurrence, rule, attendees, organizer, conference, cancelled, planned, created_by
    from calendar_events where ${condition} order by start_date, start_time nulls first, id`);

/** Those that may take place between two days, wherever somebody reads them. */
export const isAround = (from: string, to: string): SqlText => sql`
  start_date <= ${to}::date + 1 and case
    when recurrence is null then end_date
    else coalesce((recurrence ->> 'until')::date + (end_date - start_date), 'infinity')
  end >= ${from}::date - 2`;

/** Not in a calendar that its person has hidden. */
export const isShown = sql`
  (collection_id is null or collection_id in (select id from calendar_collections where is_visible))`;

/** As a person's application has them, with what they are about and what is done meanwhile. */
export async function answered(
  db: Database,
  userId: string,
  events: readonly (StoredEvent | SeenEvent)[],
): Promise<CalendarEvent[]> {
  const ids = events.map(({ id }) => id);
  const related = await relationsOf(db, 'event', ids);
  const tasks = await tasksOf(db, ids);
  return events.map(({ time_zone, rule, planned, created_by, id, collection_id, ...event }) => ({
    ...event,
    id: String(id),
    ...(!takesTimeOf({ planned, created_by }, userId) && { planned_by_other: true }),
    collection_id: collection_id === null ? null : String(collection_id),
    related_entities: related.get(id) ?? {},
    event_tasks: tasks.get(id) ?? [],
  }));
}

/** With the days that some of its repetitions have for a reader elsewhere. */
export type SeenEvent = StoredEvent & Pick<CalendarEvent, 'days'>;
