import type { Database } from '../../database/database';
import { assignments, column, join, json, sql } from '../../database/sql';
import type { RemoteCalendars, RemoteChanges, RemoteEvent } from './remote';

/** Calendars that are new come along shown, and those that are gone take their events with them. */
export async function keepCalendars(
  db: Database,
  accountId: number,
  { calendars, isWhole }: RemoteCalendars,
): Promise<void> {
  const ids = calendars.map(({ external_id: id }) => id);
  // Servers in trouble name none.
  if (isWhole && ids.length > 0) {
    await db.run(sql`
      delete from calendar_collections
      where account_id = ${accountId} and external_id <> all(${ids}::text[])`);
  }
  // Their colour is what somebody chose here.
  await db.run(sql`
    insert into calendar_collections (account_id, external_id, name, color, can_write)
    select ${accountId}, external_id, name, color, can_write
    from jsonb_to_recordset(${json(calendars)})
      as given(external_id text, name text, color text, can_write boolean)
    on conflict (account_id, external_id) do update
    set name = excluded.name, can_write = excluded.can_write`);
}

/** A calendar that is kept here, and whose it is. */
export interface Place {
  id: number;
  workspace_id: string;
  user_id: string;
  /** Whether its series always come with all that was changed in them. */
  hasWholeSeries: boolean;
}

/** An event that is known already keeps its id, and with it all that was tied to it here. */
export async function keepChanges(
  db: Database,
  place: Place,
  { events, gone, isWhole, skipped = [], mark }: RemoteChanges,
): Promise<void> {
  const { id } = place;
  const there = sql`collection_id = ${id}`;
  const ids = events.map((event) => event.id);
  // A file may hold several: a series with its changed repetitions, or only some of those.
  const isNamed = sql`split_part(external_id, '#', 1) = any(${gone}::text[])`;
  await db.run(sql`
    delete from calendar_events
    where ${there} and external_id <> all(${ids}::text[]) and (${isWhole} or ${isNamed})`);
  await keepEvents(db, place, events);
  await leaveOut(db, id, skipped);
  await db.run(sql`update calendar_collections set read_mark = ${mark} where id = ${id}`);
}

/** An event as it was answered to a change. */
export async function keepAnswer(
  db: Database,
  place: Place,
  events: readonly RemoteEvent[],
): Promise<void> {
  await keepEvents(db, place, events);
  await leaveOut(db, place.id, []);
}

const AT_ONCE = 500;

async function keepEvents(db: Database, place: Place, events: readonly RemoteEvent[]) {
  const ordered = [
    ...events.filter(({ series }) => !series),
    ...events.filter(({ series }) => series),
  ];
  // A feed may name an event twice, which no single statement may write.
  const rows = [...new Map(ordered.map((event) => [event.id, event])).values()];
  const masters = rows.filter(({ series }) => !series).length;
  const parts = [rows.slice(0, masters), rows.slice(masters)].flatMap((some) =>
    Array.from({ length: Math.ceil(some.length / AT_ONCE) }, (_, part) =>
      some.slice(part * AT_ONCE, (part + 1) * AT_ONCE),
    ),
  );
  for (const part of parts) await keepSome(db, place, part);
  if (!place.hasWholeSeries) return;
  const ids = rows.map(({ id }) => id);
  await db.run(sql`
    delete from calendar_events changed using calendar_events master
    where changed.series_id = master.id and master.collection_id = ${place.id}
      and master.external_id = any(${ids}::text[]) and changed.external_id <> all(${ids}::text[])`);
}

const keepSome = (db: Database, place: Place, events: readonly RemoteEvent[]) =>
  db.run(sql`
    insert into calendar_events (workspace_id, created_by, collection_id, external_id, etag,
      series_id, repetition, title, description, start_date, end_date, all_day, start_time, end_time,
      time_zone, recurrence, rule, attendees, organizer, conference, cancelled)
    select ${place.workspace_id}, ${place.user_id}, ${place.id}, id, etag,
      (select id from calendar_events where collection_id = ${place.id} and external_id = series),
      repetition, title, description, start_date, end_date, all_day, start_time, end_time, time_zone,
      nullif(recurrence, 'null'), rule, nullif(attendees, 'null'), nullif(organizer, 'null'),
      nullif(conference, 'null'), cancelled
    from jsonb_to_recordset(${json(events)}) as given(id text, etag text, series text, repetition date,
      title text, description text, start_date date, end_date date, all_day boolean, start_time text,
      end_time text, time_zone text, recurrence jsonb, rule text, attendees jsonb, organizer jsonb,
      conference jsonb, cancelled boolean)
    on conflict (collection_id, external_id) do update
    set ${assignments(Object.fromEntries(CONTENT.map((name) => [name, given('excluded', name)])))},
      recurrence = ${place.hasWholeSeries ? sql`excluded.recurrence` : withFormerDays},
      updated_at = now()
    where (${rowOf('calendar_events')}) is distinct from (${rowOf('excluded')})`);

const CONTENT = [
  ...[
    'etag',
    'series_id',
    'repetition',
    'title',
    'description',
    'start_date',
    'end_date',
    'all_day',
  ],
  ...['start_time', 'end_time', 'time_zone', 'rule', 'attendees', 'organizer', 'conference'],
  'cancelled',
];
const given = (table: string, name: string) => sql`${column(table)}.${column(name)}`;
/** Many feeds are read whole each time: what is the same isn't written again. */
const rowOf = (table: string) =>
  join(
    [...CONTENT, 'recurrence'].map((name) => given(table, name)),
    ', ',
  );

/** What doesn't take place is told once, and not again with the series. */
const withFormerDays = sql`
  jsonb_set(excluded.recurrence, '{exdates}', (
    select coalesce(jsonb_agg(distinct day), '[]') from jsonb_array_elements(
      (excluded.recurrence -> 'exdates')
        || coalesce(nullif(calendar_events.recurrence, 'null') -> 'exdates', '[]')) day))`;

/** Repetitions that were changed are events of their own, and others don't take place: a series has neither. */
const leaveOut = (db: Database, id: number, skipped: readonly { series: string; day: string }[]) =>
  db.run(sql`
    update calendar_events master
    set recurrence = jsonb_set(recurrence, '{exdates}', (
      select jsonb_agg(distinct day) from (
        select jsonb_array_elements_text(recurrence -> 'exdates') as day
        union all select repetition::text from calendar_events where series_id = master.id
        union all select day from jsonb_to_recordset(${json(skipped)}) as given(series text, day text)
          where series = master.external_id) days))
    where collection_id = ${id} and recurrence is not null and (
      exists (select from calendar_events where series_id = master.id)
      or external_id = any(${skipped.map(({ series }) => series)}::text[]))`);
