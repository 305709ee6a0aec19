import { type EventRecurrence, repetitionsOf } from '../../src/records/calendar/series';
import { addDays } from '../../src/records/days';
import { alertasDeEventos } from '../../src/records/notificationPrefs';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { TITLE } from '../limits';
import { isAround, isShown, type StoredEvent, takesTimeOf } from './events';
import { isZone, momentsOf } from './zones';

type TimedEvent = Pick<
  StoredEvent,
  | 'id'
  | 'workspace_id'
  | 'collection_id'
  | 'title'
  | 'start_date'
  | 'start_time'
  | 'all_day'
  | 'time_zone'
  | 'recurrence'
  | 'alerts'
  | 'external_id'
  | 'planned'
  | 'created_by'
>;

export interface EventAlert {
  event: TimedEvent;
  person: Person;
  begins: number;
}

interface Person {
  user_id: string;
  /** Where they live. */
  zone: string;
  /** How long before an event they want to be told; null where they never chose. */
  calendar_alerts: number[] | null;
}

const MINUTE = 60_000;
const DAY = 24 * 60 * MINUTE;
/** Nobody is told earlier of anything. */
const MOST_DAYS = 28;

/** Of which events people are to be told in a span of time, the earlier end left out. */
export async function dueAlerts(db: Database, span: Span): Promise<EventAlert[]> {
  const [first, last] = [dayOf(span.after - DAY), dayOf(span.now + MOST_DAYS * DAY)];
  const read = await db.many<TimedEvent & Long>(sql`
    select id, workspace_id, collection_id, left(title, ${TITLE}) as title, start_date, start_time, all_day,
      time_zone, alerts, external_id, planned, created_by, xmin::text as version,
      case when pg_column_size(recurrence) <= ${SHORT} then recurrence end as recurrence,
      coalesce(pg_column_size(recurrence) > ${SHORT}, false) as is_long
    from calendar_events where not cancelled and ${isShown} and ${isAround(first, last)}`);
  const events = await withNamedDays(db, read, first, last);
  const people = await peopleFor(db, events);
  const candidates = events.flatMap((event) => {
    try {
      return candidatesFor(
        event,
        people.get(event.collection_id ?? event.workspace_id) ?? [],
        span,
      );
    } catch (error) {
      // Nobody else misses theirs for it.
      console.error(`[event-alerts] event ${event.id}:`, error);
      return [];
    }
  });

  const moments = await momentsOf(db, candidates);
  const due = candidates.flatMap(({ event, person, minutes }, index) => {
    const begins = moments[index] ?? 0;
    const rings = begins - minutes * MINUTE;
    return rings > span.after && rings <= span.now ? [{ event, person, begins }] : [];
  });
  return [...new Map(due.map((alert) => [nameOf(alert), alert])).values()];
}

/** Bytes of a rule that names no more than a few days. */
const SHORT = 2000;
/** Some are told days before an event or after it has begun, and elsewhere it is another day. */
const AROUND = 7;

interface Long {
  /** Its rule names thousands of days, and isn't read with the others. */
  is_long: boolean;
  version: string;
}

interface NamedDays {
  /** Of the event, and for which days it was read. */
  of: string;
  recurrence: EventRecurrence | null;
}

const namedDays = new WeakMap<Database, Map<number, NamedDays>>();

/** Such rules are read once a day and after each change, for the days that are near. */
async function withNamedDays(
  db: Database,
  events: readonly (TimedEvent & Long)[],
  first: string,
  last: string,
): Promise<TimedEvent[]> {
  const known = namedDays.get(db);
  const long = events.filter(({ is_long }) => is_long);
  const nameOfDays = ({ version }: Long) => `${version} ${first} ${last}`;
  const isNew = (event: TimedEvent & Long) => known?.get(event.id)?.of !== nameOfDays(event);
  const [from, to] = [addDays(first, -AROUND), addDays(last, AROUND)];
  const isNear = (day: string) => day >= from && day <= to;
  const read = new Map<number, EventRecurrence | null>();
  for (const { id } of long.filter(isNew)) {
    const found = await db.maybe<Pick<TimedEvent, 'recurrence'>>(sql`
      select recurrence from calendar_events where id = ${id}`);
    const rule = found?.recurrence;
    const near = rule && { ...rule, exdates: rule.exdates.filter(isNear) };
    read.set(id, near?.listed ? { ...near, listed: near.listed.filter(isNear) } : (near ?? null));
  }
  const now = new Map(
    long.map((event) => [
      event.id,
      {
        of: nameOfDays(event),
        recurrence: read.get(event.id) ?? known?.get(event.id)?.recurrence ?? null,
      },
    ]),
  );
  namedDays.set(db, now);
  return events.map(({ is_long, version: _, ...event }) =>
    is_long ? { ...event, recurrence: now.get(event.id)?.recurrence ?? null } : event,
  );
}

/** An outside event stands in each workspace with which its account is connected, and is told of once. */
const nameOf = ({ event, person, begins }: EventAlert) =>
  `${event.external_id ?? event.id} ${person.user_id} ${begins}`;

interface Span {
  after: number;
  now: number;
}

/** The repetitions of an event that may ring, for each person and as long before as they want. */
function candidatesFor(event: TimedEvent, people: readonly Person[], { after, now }: Span) {
  const wanted = people
    .filter(({ user_id }) => takesTimeOf(event, user_id))
    .flatMap((person) =>
      minutesFor(event, person).map((minutes) => {
        const first = dayOf(after + minutes * MINUTE - DAY);
        return { person, minutes, first, last: dayOf(now + minutes * MINUTE + DAY) };
      }),
    );
  if (wanted.length === 0) return [];
  const [first = ''] = wanted.map((each) => each.first).sort();
  const days = repetitionsOf(
    event,
    first,
    wanted
      .map((each) => each.last)
      .sort()
      .at(-1) ?? '',
  );
  return wanted.flatMap(({ person, minutes, first, last }) =>
    days
      .filter((day) => day >= first && day <= last)
      // Whole days begin with the person's own midnight.
      .map((day) => ({
        event,
        person,
        minutes,
        at: `${day} ${event.start_time ?? '00:00'}`,
        zone: event.time_zone ?? person.zone,
      })),
  );
}

const dayOf = (moment: number) => new Date(moment).toISOString().slice(0, 10);

/** The event's own, else the person's, which are about events with an hour. */
const minutesFor = ({ alerts, all_day }: TimedEvent, person: Person): readonly number[] =>
  alerts ?? (all_day ? [] : alertasDeEventos(person));

/** Everybody in a workspace, and the one person of a connected calendar. */
async function peopleFor(
  db: Database,
  events: readonly TimedEvent[],
): Promise<Map<string | number, Person[]>> {
  const collections = events.flatMap(({ collection_id: id }) => id ?? []);
  const workspaces = events.map(({ workspace_id }) => workspace_id);
  const members = await db.many<{ user_id: string; of: string }>(sql`
    select user_id, workspace_id as of from workspace_members
    where workspace_id = any(${[...new Set(workspaces)]}::uuid[])`);
  const owners = await db.many<{ user_id: string; of: number }>(sql`
    select user_id, calendar_collections.id as of
    from workspace_members join calendar_accounts using (workspace_id, user_id)
    join calendar_collections on account_id = calendar_accounts.id
    where calendar_collections.id = any(${[...new Set(collections)]})`);
  const all = [...members, ...owners];
  // Each person once, however many workspaces they have: what they chose may be long.
  const people = await db.many<Person>(sql`
    select user_id, coalesce(timezone, 'UTC') as zone,
      preferences #> '{notification_prefs,calendar_alerts}' as calendar_alerts
    from unnest(${[...new Set(all.map(({ user_id }) => user_id))]}::uuid[]) user_id
    left join profiles using (user_id)`);
  const byId = new Map(
    people.map((person) => [
      person.user_id,
      { ...person, zone: isZone(person.zone) ? person.zone : 'UTC' },
    ]),
  );
  const found = new Map<string | number, Person[]>();
  for (const { of, user_id } of all) {
    const person = byId.get(user_id);
    const others = found.get(of);
    if (person && others) others.push(person);
    else if (person) found.set(of, [person]);
  }
  return found;
}
