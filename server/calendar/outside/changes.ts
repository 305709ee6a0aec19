import type { Scope } from '../../../src/records/calendar/series';
import {
  firstRepetition,
  recurrenceWithout,
  withoutRepetition,
} from '../../../src/records/calendar/series';
import { addDays, daysBetween } from '../../../src/records/days';
import type { Database } from '../../database/database';
import { assignments, json, sql } from '../../database/sql';
import { refuse } from '../../refusal';
import { allows, can } from '../../rights';
import type { Services } from '../../services';
import { ToolError } from '../../tools/ask';
import { changedWhen, changeEvent, settled } from '../changes';
import { eventsWhere, type StoredEvent } from '../events';
import {
  type ChangedFields,
  type ConnectedFields,
  type EventFields,
  isOfWhen,
  writtenOf,
} from '../fields';
import { dayAlong, moveTasks } from '../tasks';
import { accountWhere, openAccount } from './accounts';
import { keepAnswer, type Place } from './keep';
import type {
  RemoteEvent,
  RemoteTime,
  RemoteWriting,
  SharedFields,
  WrittenFields,
  WrittenTime,
} from './remote';
import { endingOn, ruleOf } from './rules';

/**
 * Events of connected calendars are changed there first, outside of any transaction. What is kept here is what
 * the calendar then answers, beside all that only this workspace knows of an event.
 */

interface Calendar {
  place: Place;
  /** What its service calls it. */
  name: string;
  writing: RemoteWriting;
}

export interface Writer {
  services: Services;
  userId: string;
  /** Of the caller's clocks. */
  zone: string;
  /** The same where a request is sent again. */
  requestId: string;
  /** Somebody has asked for it before and got no answer: the calendar may have it already. */
  isAgain?: boolean;
}

async function openCalendar({ services, userId }: Writer, id: number): Promise<Calendar> {
  const { db } = services;
  const stored = await db.maybe<{
    account_id: number;
    external_id: string;
    can_write: boolean;
  }>(sql`
    select account_id, external_id, can_write from calendar_collections where id = ${id}`);
  const account = await accountWhere(
    db,
    sql`accounts.id = ${stored?.account_id ?? null} and user_id = ${userId}`,
  );
  const { writing, hasWholeSeries } = openAccount(services, account);
  if (!stored?.can_write || !writing) return refuse(403, 'Ese calendario es de sólo lectura.');
  const { workspace_id } = account;
  const place = { id, workspace_id, user_id: userId, hasWholeSeries };
  return { place, name: stored.external_id, writing };
}

/** What a service says of a change that it doesn't take is for the person. */
async function asked<Result>(change: () => Promise<Result>): Promise<Result> {
  try {
    return await change();
  } catch (error) {
    if (error instanceof ToolError && error.trouble === 'ocupada') {
      refuse(503, 'El calendario no responde. Probá de nuevo en unos minutos.');
    }
    if (error instanceof ToolError) refuse(409, error.message);
    throw error;
  }
}

async function idOf(db: Database, { id }: Place, [event]: readonly RemoteEvent[]): Promise<number> {
  const kept = await db.maybe<{ id: number }>(sql`
    select id from calendar_events where collection_id = ${id} and external_id = ${event?.id ?? ''}`);
  return kept?.id ?? refuse(502, 'El calendario no contestó con el evento.');
}

/** What stands there already becomes what is wanted by now. */
async function create(
  { requestId, isAgain }: Writer,
  { writing, name }: Calendar,
  fields: WrittenFields & { when: WrittenTime },
  key = requestId,
): Promise<RemoteEvent[]> {
  const made = await asked(() => writing.create(name, key, fields));
  const [event] = made;
  if (!isAgain || !event) return made;
  const { when, conference } = fields;
  const changes = {
    ...fields,
    conference: event.conference ? undefined : conference,
    when: { ...when, rule: when.rule ?? null },
  };
  return asked(() => writing.change(name, event.id, changes));
}

/**
 * Takes away what a calendar may have made though nobody heard of it, where the event is wanted elsewhere by now. Only
 * whoever makes it again learns its name from every service: without guests, so that none of them hears of it.
 */
export function takeBackSoon(
  writer: Writer,
  event: StoredEvent,
  calendarId: number,
  key: string,
): void {
  if (event.collection_id === calendarId) return;
  const { db, background } = writer.services;
  background.run('calendars', async () => {
    const { place, name, writing } = await openCalendar(writer, calendarId);
    const fields = { title: event.title, when: newTime(event) };
    const [made] = await writing.create(name, key, fields);
    if (!made) return;
    await writing.remove(name, made.id);
    await db.run(sql`
      delete from calendar_events where collection_id = ${place.id} and external_id = ${made.id}`);
  });
}

/** Answers its id here. `finish` is done along with keeping it. */
export async function createOutside(
  writer: Writer,
  { workspaceId, calendarId }: { workspaceId: string; calendarId: number },
  {
    attendees,
    conference_action,
    ...fields
  }: EventFields & ConnectedFields & { start_date: string },
  finish: (db: Database, id: number) => Promise<void>,
): Promise<number> {
  const calendar = await openCalendar(writer, calendarId);
  const { place } = calendar;
  if (place.workspace_id !== workspaceId) refuse(404, 'Ese calendario no está conectado.');
  const { title, description } = fields;
  const time = settled({ ...fields, all_day: fields.all_day ?? false }, writer.zone);
  const written = { title, description, attendees, conference: conference_action };
  const events = await create(writer, calendar, { ...written, when: newTime(time) });
  return writer.services.db.transaction(async (db) => {
    await keepAnswer(db, place, events);
    const id = await idOf(db, place, events);
    await keepOwn(db, id, fields, writer.zone);
    await finish(db, id);
    return id;
  });
}

/** What no calendar but this one knows of an event. */
async function keepOwn(db: Database, id: number, fields: EventFields, zone: string): Promise<void> {
  const { title: _, description: __, ...own } = writtenOf(fields);
  const [event] = await eventsWhere(db, sql`id = ${id}`);
  if (event)
    await changeEvent(db, event, { ...own, related_entities: fields.related_entities }, zone);
}

/** Answers the tasks that go along with a day. */
export async function changeOutside(
  writer: Writer,
  event: StoredEvent,
  { attendees, conference_action: conference, ...fields }: ChangedFields & ConnectedFields,
  before: SharedFields,
): Promise<number[]> {
  const { services, zone } = writer;
  const { title, description } = fields;
  const moved = isOfWhen(fields) ? await changedWhen(services.db, event, fields, zone) : null;
  const written: WrittenFields = {
    title,
    description,
    attendees,
    conference,
    when: moved
      ? await changedTime(services.db, event, settled(moved.when, moved.clocks))
      : undefined,
  };
  const isOutside = Object.values(written).some((value) => value !== undefined);
  if (!isOutside) {
    await services.db.transaction((db) => keepOwn(db, event.id, fields, zone));
    return [];
  }
  const { place, name, writing } = await openCalendar(writer, event.collection_id ?? 0);
  const { from_day: last } = fields;
  const endsThere = last && fields.recurrence === null && moved?.when.recurrence;
  if (endsThere) await removeLater(services.db, { writing, name }, event, last);
  const events = await asked(() =>
    writing.change(name, event.external_id ?? '', { ...written, before }),
  );
  return services.db.transaction(async (db) => {
    await keepAnswer(db, place, events);
    await keepOwn(db, event.id, fields, zone);
    if (!moved || moved.when.recurrence || event.recurrence) return [];
    // The calendar is the person's own, the tasks are the workspace's.
    const mayMoveTasks = can('write', event.workspace_id);
    if (!(await allows(mayMoveTasks, { db, userId: writer.userId }))) return [];
    return moveTasks(db, event.id, event.id, dayAlong(moved.before, moved.when.start_date));
  });
}

type Time = RemoteTime & Pick<StoredEvent, 'recurrence'>;

/** In other calendars the first day of a series is one on which it takes place. */
function newTime(time: Time): WrittenTime {
  const { recurrence, end_time, start_time } = time;
  const whole = { ...time, recurrence: recurrence && { ...recurrence, exdates: [] } };
  const start_date = firstRepetition(whole) ?? time.start_date;
  const nights = daysBetween(time.start_date, time.end_date) ?? 0;
  const isOverNight = nights === 0 && end_time !== null && end_time < (start_time ?? '');
  const moved = { ...time, start_date, end_date: addDays(start_date, isOverNight ? 1 : nights) };
  const rule = recurrence ? ruleOf(recurrence, moved) : undefined;
  return { ...moved, rule, exdates: recurrence?.exdates ?? [] };
}

async function changedTime(db: Database, event: StoredEvent, time: Time): Promise<WrittenTime> {
  const days = daysBetween(event.start_date, time.start_date) ?? 0;
  const until = time.recurrence?.until ?? null;
  const isSameRule =
    days === 0 &&
    event.time_zone === time.time_zone &&
    ruleIn(event.recurrence, until) === ruleIn(time.recurrence, until);
  if (time.recurrence?.listed && !isSameRule) {
    refuse(409, 'Esa repetición sólo se puede cambiar en el calendario del que viene.');
  }
  const written = newTime(time);
  const apart = await db.many<{ day: string }>(sql`
    select repetition as day from calendar_events where series_id = ${event.id}`);
  const moved = new Set(apart.map(({ day }) => addDays(day, days)));
  const before = event.rule && (until ? endingOn(event.rule, until, written) : event.rule);
  return {
    ...written,
    rule: (isSameRule && before) || (written.rule ?? (event.recurrence ? null : undefined)),
    exdates: written.exdates.filter((day) => !moved.has(day)),
  };
}

/** Equal where two say the same, but for the day on which they end where one is given. */
function ruleIn(recurrence: StoredEvent['recurrence'], until: string | null): string | null {
  const whole = { start_date: '', start_time: null, time_zone: null };
  const ending = recurrence && until ? { ...recurrence, count: null, until } : recurrence;
  return ending && `${ruleOf(ending, whole)} ${ending.listed ?? ''}`;
}

export async function deleteOutside(
  writer: Writer,
  event: StoredEvent,
  scope: Scope,
  day: string | null,
): Promise<void> {
  const { db } = writer.services;
  if (event.recurrence && scope !== 'all' && !day) refuse(400, 'Falta decir qué repetición es.');
  const { place, name, writing } = await openCalendar(writer, event.collection_id ?? 0);
  const id = event.external_id ?? '';
  const isWhole = !event.recurrence || !day || scope === 'all';
  if (isWhole || !(await isLeftWithout(db, event, scope, day))) {
    await asked(() => writing.remove(name, id));
    await db.run(sql`delete from calendar_events where id = ${event.id}`);
    return;
  }
  const recurrence = event.recurrence && recurrenceWithout(event.recurrence, scope, day);
  if (scope === 'this') {
    await asked(() => writing.leaveOut(name, id, { ...event, day }));
    await db.run(sql`
      update calendar_events set recurrence = ${json(recurrence)} where id = ${event.id}`);
    return;
  }
  const when = await changedTime(db, event, { ...event, recurrence });
  await removeLater(db, { writing, name }, event, addDays(day, -1));
  const events = await asked(() => writing.change(name, id, { when }));
  await db.transaction((inside) => keepAnswer(inside, place, events));
}

/** Repetitions that were changed go with the rest of their series, too. */
async function removeLater(
  db: Database,
  { writing, name }: Pick<Calendar, 'writing' | 'name'>,
  series: StoredEvent,
  last: string,
): Promise<void> {
  const later = await db.many<{ id: number; external_id: string }>(sql`
    select id, external_id from calendar_events
    where series_id = ${series.id} and repetition > ${last}`);
  for (const { id, external_id } of later) {
    await asked(() => writing.remove(name, external_id));
    await db.run(sql`delete from calendar_events where id = ${id}`);
  }
}

/** Changed repetitions are events of their own here, but go with their series there. */
async function isLeftWithout(db: Database, event: StoredEvent, scope: Scope, day: string) {
  if (withoutRepetition(event, scope, day)) return true;
  const changed = await db.ids(sql`
    select id from calendar_events
    where series_id = ${event.id} and (${scope === 'this'} or repetition < ${day})`);
  return changed.length > 0;
}

/** Answers whether the event has left the person's calendar. */
export async function declineOutside(writer: Writer, event: StoredEvent): Promise<boolean> {
  const { db } = writer.services;
  const { place, name, writing } = await openCalendar(writer, event.collection_id ?? 0);
  const events = await asked(() => writing.decline(name, event.external_id ?? ''));
  if (events) await db.transaction((inside) => keepAnswer(inside, place, events));
  else await db.run(sql`delete from calendar_events where id = ${event.id}`);
  return events === null;
}

/** What goes into a calendar is asked for by its own name. */
export const keyOfMoved = (requestId: string, id: number) => `${requestId}-${id}`;

/**
 * Into a connected calendar, out of one (null), or from one to another. Here it stays the same event. Changed
 * repetitions of a series go along as events of their own.
 */
export async function moveOutside(
  writer: Writer,
  event: StoredEvent,
  to: number | null,
): Promise<void> {
  const { db } = writer.services;
  const from =
    event.collection_id === null ? null : await openCalendar(writer, event.collection_id);
  const target = to === null ? null : await openCalendar(writer, to);
  if (target && target.place.workspace_id !== event.workspace_id) {
    refuse(404, 'Ese calendario no está conectado.');
  }
  const rows = await eventsWhere(db, sql`id = ${event.id} or series_id = ${event.id}`);
  const answers = new Map<number, RemoteEvent[]>();
  for (const row of rows) {
    if (!target) break;
    const { title, description, attendees } = row;
    const key = keyOfMoved(writer.requestId, row.id);
    const fields = { title, description, attendees, when: newTime(row) };
    answers.set(row.id, await create(writer, target, fields, key));
  }
  if (from) await asked(() => from.writing.remove(from.name, event.external_id ?? ''));
  await db.transaction(async (inside) => {
    // An earlier attempt may have been read from the calendar meanwhile, as an event of its own.
    const made = [...answers.values()].flatMap(([event]) => event?.id ?? []);
    await inside.run(sql`
      delete from calendar_events where collection_id = ${to} and external_id = any(${made}::text[])
        and id <> all(${rows.map(({ id }) => id)}::bigint[])`);
    for (const { id } of rows) {
      const events = answers.get(id) ?? [];
      const changes = {
        collection_id: to,
        external_id: events[0]?.id ?? null,
        etag: null,
        rule: null,
        series_id: null,
        repetition: null,
        // Only calendars that send invitations have them.
        ...(to === null && { attendees: null, organizer: null, conference: null }),
      };
      await inside.run(sql`update calendar_events set ${assignments(changes)} where id = ${id}`);
      if (target) await keepAnswer(inside, target.place, events);
    }
  });
}
