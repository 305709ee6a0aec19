import {
  firstRepetition,
  goesApart,
  moveRepetition,
  moveWhole,
  nightsOf,
  repetitionsOf,
  type Scope,
  weekdaysAfter,
  withoutRepetition,
} from '../../src/records/calendar/series';
import { addDays, daysBetween, weekdayOf } from '../../src/records/days';
import type { Database } from '../database/database';
import { assignments, json, sql } from '../database/sql';
import { EVENT_DAYS, REPETITION_DAYS } from '../limits';
import { refuse } from '../refusal';
import { replaceLinks } from '../tasks/relations';
import { eventsWhere, noSuchEvent, REPETITION_GONE, type StoredEvent } from './events';
import {
  type ChangedFields,
  type EventFields,
  type GivenWhen,
  isOfWhen,
  writtenColumns,
  writtenOf,
} from './fields';
import type { RemoteTime } from './outside/remote';
import { beginningSeen, byOwnClocks, type Placed } from './ownClocks';
import { seenFrom } from './reader';
import { dayAlong, moveTasks } from './tasks';

interface NewEventBy {
  workspaceId: string;
  userId: string;
  zone: string;
  /** A block of the week planner. */
  planned: boolean;
}

export async function createEvent(
  db: Database,
  { workspaceId, userId, zone, planned }: NewEventBy,
  fields: EventFields & { start_date: string },
): Promise<number> {
  const { start_date: day } = fields;
  const { id } = await db.one<{ id: number }>(sql`
    insert into calendar_events (workspace_id, created_by, planned, start_date, end_date, all_day)
    values (${workspaceId}, ${userId}, ${planned}, ${day}, ${day}, true) returning id`);
  await changeEvent(db, await eventToChange(db, id), { all_day: false, ...given(fields) }, zone);
  return id;
}

/** Nobody else changes it until this is through. */
export async function eventToChange(db: Database, id: number): Promise<StoredEvent> {
  await db.run(sql`select 1 from calendar_events where id = ${id} for update`);
  const [event] = await eventsWhere(db, sql`id = ${id}`);
  return event ?? noSuchEvent();
}

/** Only what is given changes. Answers the tasks that go along with a day. */
export async function changeEvent(
  db: Database,
  event: StoredEvent,
  fields: ChangedFields,
  zone: string,
): Promise<number[]> {
  const { related_entities: related } = fields;
  const changes = Object.entries(writtenOf(fields)).map(([name, value]) => [
    name,
    value && typeof value === 'object' ? json(value) : value,
  ]);
  await db.run(sql`
    update calendar_events
    set ${assignments({ ...Object.fromEntries(changes), updated_at: sql`now()` })}
    where id = ${event.id}`);
  if (related) await replaceLinks(db, event.workspace_id, 'event', event.id, related);
  if (!isOfWhen(fields)) return [];

  const { before, when, clocks } = await changedWhen(db, event, fields, zone);
  await writeWhen(db, event.id, when, clocks);
  if (when.recurrence || event.recurrence) return [];
  return moveTasks(db, event.id, event.id, dayAlong(before, when.start_date));
}

/** When an event takes place then, and on which day it began `before` for whoever changes it. */
export async function changedWhen(
  db: Database,
  event: StoredEvent,
  { from_day, opened, ...fields }: ChangedFields,
  zone: string,
): Promise<Placed & { before: string }> {
  const { start_date: from } = event;
  const [seen = event] = await seenFrom(db, [event], { from, to: from, zone });
  const begins = fields.start_date ?? seen.start_date;
  const lasting = { start_date: begins, end_date: addDays(begins, nightsOf(seen)) };
  const when = { ...seen, ...lasting, ...given(fields) };
  const { start_date: to_day } = when;
  // The same may have been asked for before: a series that begins elsewhere by now stays there.
  const isMoved = opened !== undefined && opened.begins !== seen.start_date;
  const placed =
    from_day && event.recurrence
      ? movedWhen(db, event, { ...fields, from_day, to_day }, zone, (series, day) =>
          moveWhole(series, isMoved ? to_day : (opened?.day ?? day), to_day, fields.recurrence),
        )
      : byOwnClocks(db, event, from, when, zone);
  return { ...(await placed), before: seen.start_date };
}

export const given = <Fields extends object>(fields: Fields) =>
  Object.fromEntries(Object.entries(fields).filter(([, value]) => value !== undefined)) as {
    [Name in keyof Fields]: Exclude<Fields[Name], undefined>;
  };

/** The days and hours are those of a zone. Whole days have none: they are the same everywhere. */
export function settled(
  when: GivenWhen & { start_date: string },
  zone: string,
): RemoteTime & Pick<StoredEvent, 'recurrence'> {
  const { start_date, recurrence = null } = when;
  const end_date = when.end_date ?? start_date;
  const all_day = when.all_day || !when.start_time;
  if (end_date < start_date) refuse(400, 'Un evento no puede terminar antes de empezar.');
  if ((daysBetween(start_date, end_date) ?? 0) > (recurrence ? REPETITION_DAYS : EVENT_DAYS)) {
    refuse(
      400,
      recurrence
        ? 'Un evento que se repite dura como mucho un año.'
        : 'Un evento dura como mucho cinco años.',
    );
  }
  if (firstRepetition({ start_date, recurrence }) === null) {
    refuse(400, 'Así el evento no cae en ningún día.');
  }
  return {
    start_date,
    end_date,
    all_day,
    recurrence,
    start_time: all_day ? null : (when.start_time ?? null),
    end_time: all_day ? null : (when.end_time ?? null),
    time_zone: all_day ? null : zone,
  };
}

async function writeWhen(
  db: Database,
  id: number,
  when: GivenWhen & { start_date: string },
  zone: string,
): Promise<void> {
  const { recurrence, ...time } = settled(when, zone);
  const changes = { ...time, recurrence: recurrence && json(recurrence), rule: null };
  await db.run(sql`update calendar_events set ${assignments(changes)} where id = ${id}`);
}

/** What else is given is changed of the repetitions that move. */
export interface Move extends Omit<EventFields, 'start_date'> {
  scope: Scope;
  /** The name of a repetition. */
  from_day: string;
  /** Its day by the clocks of whoever moves it: a page that has no answer yet to an earlier move knows only that. */
  seen_day?: string | undefined;
  /** Where it goes, by the clocks of whoever moves it. */
  to_day: string;
}

/**
 * Moves a repetition to another day or hour, alone or with others: to an event of its own, unless the whole
 * event has moved. Tells also which tasks and recaps went along.
 */
export async function moveEvent(
  db: Database,
  event: StoredEvent,
  move: Move,
  zone: string,
): Promise<Moved> {
  const { scope, to_day: to } = move;
  const named = await beginningSeen(db, event, move.from_day, zone);
  const from = addDays(move.from_day, daysBetween(named.day, move.seen_day ?? named.day) ?? 0);
  if (repetitionsOf(event, from, from).length === 0)
    refuse(404, 'Esa repetición ya no está.', REPETITION_GONE);
  const { day: seen } = from === move.from_day ? named : await beginningSeen(db, event, from, zone);
  const ahead = daysBetween(from, seen) ?? 0;
  const isWhole = scope !== 'future' || !event.recurrence || move.recurrence !== undefined;
  if (!isWhole && event.recurrence && goesApart(event.recurrence, from, addDays(to, -ahead))) {
    // All of them change where they are, and then that weekday goes.
    const days = daysBetween(seen, to) ?? 0;
    const end_date = move.end_date && addDays(move.end_date, -days);
    const rest = await moveEvent(db, event, { ...move, to_day: seen, end_date }, zone);
    return partWeekday(db, rest, days, zone);
  }
  const stays = withoutRepetition(event, scope, from);
  const id = stays ? await copyOf(db, event.id) : event.id;
  if (stays) await writeRecurrence(db, stays);
  const { when, clocks } = await movedWhen(
    db,
    event,
    { ...move, from_day: from },
    zone,
    (series, day) => moveRepetition(series, scope, day, to, move.recurrence).moved,
  );
  await writeWhen(db, id, when, clocks);
  const written = { ...writtenOf(move), related_entities: move.related_entities };
  await changeEvent(db, { ...event, id }, written, zone);

  // Tasks have the days on which whoever plans them sees the event.
  const rule = when.recurrence && event.recurrence;
  const othersStay = scope === 'future' && rule && weekdaysAfter(rule, from, addDays(to, -ahead));
  const newDay = (due: string) => {
    const repetition = addDays(due, -ahead);
    const isAlone = scope === 'this' || !when.recurrence;
    const isMoved = isAlone ? repetition === from : scope === 'all' || repetition >= from;
    const takesPlace = isMoved && repetitionsOf(event, repetition, repetition).length > 0;
    if (!takesPlace) return null;
    if (othersStay && weekdayOf(repetition) !== weekdayOf(from)) return due;
    const day = addDays(due, daysBetween(seen, to) ?? 0);
    return when.recurrence || day > due ? day : due;
  };
  const tasks = await moveTasks(db, event.id, id, newDay);
  const isRecorded = sql`(created_at at time zone ${zone})::date`;
  const recaps = await db.ids(sql`
    update meetings set event_id = ${String(id)}
    where event_id = ${String(event.id)} and ${id !== event.id}
      and ${scope === 'this' ? sql`${isRecorded} =` : sql`${isRecorded} >=`} ${seen}
    returning id`);
  return { moved: id, tasks, recaps };
}

interface Moved {
  moved: number;
  /** The event of those that stay beside it from then on, where it can't be the same. */
  others?: number;
  tasks: number[];
  recaps: number[];
}

/** The weekday on which a series begins goes to another week: it becomes an event of its own. */
async function partWeekday(db: Database, rest: Moved, days: number, zone: string): Promise<Moved> {
  const series = await eventToChange(db, rest.moved);
  const { start_date: from, time_zone: own } = series;
  const { day: seen } = await beginningSeen(db, series, from, zone);
  const { moved, others } = moveRepetition(series, 'future', from, addDays(from, days));
  const id = others ? await copyOf(db, series.id) : series.id;
  await writeWhen(db, id, moved, own ?? zone);
  if (others) await writeWhen(db, series.id, others, own ?? zone);
  const tasks = await moveTasks(db, series.id, id, (due) =>
    weekdayOf(due) === weekdayOf(seen) ? addDays(due, days) : null,
  );
  const all = [...new Set([...rest.tasks, ...tasks])];
  return { ...rest, moved: id, ...(others && { others: series.id }), tasks: all };
}

/** When an event takes place after one of its repetitions has gone from a day to another, as `moved` says. */
async function movedWhen(
  db: Database,
  event: StoredEvent,
  { from_day: from, to_day: to, ...when }: Omit<Move, 'scope'>,
  zone: string,
  moved: (series: StoredEvent, day: string) => StoredEvent,
): Promise<Placed> {
  const { day } = await beginningSeen(db, event, from, zone);
  const { start_date, recurrence } = moved(moveRepetition(event, 'all', from, day).moved, day);
  const end_date = addDays(start_date, daysBetween(to, when.end_date ?? to) ?? 0);
  return byOwnClocks(db, event, from, { ...when, start_date, end_date, recurrence }, zone);
}

/** With all that is written in it and what it is about. */
async function copyOf(db: Database, id: number): Promise<number> {
  const copy = await db.one<{ id: number }>(sql`
    insert into calendar_events (workspace_id, created_by, planned, ${writtenColumns}, start_date,
      end_date, all_day)
    select workspace_id, created_by, planned, ${writtenColumns}, start_date, end_date, true
    from calendar_events where id = ${id} returning id`);
  await db.run(sql`
    insert into event_entities (event_id, entity_id)
    select ${copy.id}::bigint, entity_id from event_entities where event_id = ${id}`);
  return copy.id;
}

/** Deletes a repetition, with others or alone. An event without any is gone. */
export async function deleteEvent(
  db: Database,
  event: StoredEvent,
  scope: Scope,
  day: string | null,
): Promise<void> {
  if (event.recurrence && scope !== 'all' && !day) refuse(400, 'Falta decir qué repetición es.');
  const left = day && withoutRepetition(event, scope, day);
  if (left) await writeRecurrence(db, left);
  else await db.run(sql`delete from calendar_events where id = ${event.id}`);
}

const writeRecurrence = (db: Database, { id, recurrence }: StoredEvent) =>
  db.run(sql`
    update calendar_events set recurrence = ${json(recurrence)}, rule = null, updated_at = now()
    where id = ${id}`);
