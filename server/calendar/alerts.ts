import { repetitionsOf } from '../../src/records/calendar/series';
import { alertasDeEventos } from '../../src/records/notificationPrefs';
import type { NotificationPrefs } from '../../src/records/profile';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { eventsWhere, isAround, isShown, type StoredEvent } from './events';
import { isZone, momentsOf } from './zones';

export interface EventAlert {
  event: StoredEvent;
  person: Person;
  begins: number;
}

interface Person {
  user_id: string;
  /** Where they live. */
  zone: string;
  prefs: NotificationPrefs | null;
}

const MINUTE = 60_000;
const DAY = 24 * 60 * MINUTE;
/** Nobody is told earlier of anything. */
const MOST_DAYS = 28;

/** Of which events people are to be told in a span of time, the earlier end left out. */
export async function dueAlerts(
  db: Database,
  { after, now }: { after: number; now: number },
): Promise<EventAlert[]> {
  const around = isAround(dayOf(after - DAY), dayOf(now + MOST_DAYS * DAY));
  const events = await eventsWhere(db, sql`not cancelled and ${isShown} and ${around}`);
  const people = await peopleFor(db, events);
  const candidates = events.flatMap((event) =>
    (people.get(event.collection_id ?? event.workspace_id) ?? []).flatMap((person) =>
      minutesFor(event, person).flatMap((minutes) => {
        const [first, last] = [after, now].map((moment) => moment + minutes * MINUTE);
        const days = repetitionsOf(event, dayOf((first ?? 0) - DAY), dayOf((last ?? 0) + DAY));
        // Whole days begin with the person's own midnight.
        const zone = event.time_zone ?? person.zone;
        return days.map((day) => {
          return { event, person, minutes, at: `${day} ${event.start_time ?? '00:00'}`, zone };
        });
      }),
    ),
  );

  const begin = await beginnings(db, candidates);
  return candidates.flatMap(({ event, person, minutes, ...local }) => {
    const begins = begin.get(keyOf(local)) ?? 0;
    const rings = begins - minutes * MINUTE;
    return rings > after && rings <= now ? [{ event, person, begins }] : [];
  });
}

const dayOf = (moment: number) => new Date(moment).toISOString().slice(0, 10);

/** The event's own, else the person's, which are about events with an hour. */
const minutesFor = ({ alerts, all_day }: StoredEvent, { prefs }: Person): readonly number[] =>
  alerts ?? (all_day ? [] : alertasDeEventos(prefs ?? {}));

interface Local {
  at: string;
  zone: string;
}

const keyOf = ({ at, zone }: Local) => `${at} ${zone}`;

/** Many people are told of the same moment. */
async function beginnings(db: Database, locals: readonly Local[]): Promise<Map<string, number>> {
  const different = [...new Map(locals.map((local) => [keyOf(local), local])).values()];
  const moments = await momentsOf(db, different);
  return new Map(different.map((local, index) => [keyOf(local), moments[index] ?? 0]));
}

/** Everybody in a workspace, and the one person of a connected calendar. */
async function peopleFor(
  db: Database,
  events: readonly StoredEvent[],
): Promise<Map<string | number, Person[]>> {
  const collections = events.flatMap(({ collection_id: id }) => id ?? []);
  const workspaces = events.map(({ workspace_id }) => workspace_id);
  const people = sql`
    coalesce(timezone, 'UTC') as zone, preferences -> 'notification_prefs' as prefs
    from workspace_members left join profiles using (user_id)`;
  const members = await db.many<Person & { of: string }>(sql`
    select workspace_members.user_id, workspace_id as of, ${people}
    where workspace_id = any(${[...new Set(workspaces)]}::uuid[])`);
  const owners = await db.many<Person & { of: number }>(sql`
    select workspace_members.user_id, calendar_collections.id as of, ${people}
    join calendar_accounts using (workspace_id, user_id)
    join calendar_collections on account_id = calendar_accounts.id
    where calendar_collections.id = any(${[...new Set(collections)]})`);
  const found = new Map<string | number, Person[]>();
  for (const { of, ...person } of [...members, ...owners]) {
    const zone = isZone(person.zone) ? person.zone : 'UTC';
    found.set(of, [...(found.get(of) ?? []), { ...person, zone }]);
  }
  return found;
}
