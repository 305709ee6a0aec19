import type { Database } from '../database/database';
import { sql } from '../database/sql';

/** A day and an hour of the clocks in a zone, such as "2027-03-14 09:30". */
export interface Local {
  at: string;
  zone: string;
  /** When that begins which ends then. Where the clocks skip this hour, both are as much later. */
  begins?: string;
}

let names: Promise<ReadonlySet<string>> | undefined;
const alike = new Map<string, string>();

/**
 * Tells how the database calls a zone: browsers and old calendars know some that it doesn't, such as "AET", or
 * that it takes for a fixed hour, such as "CST". One that neither knows is UTC.
 */
async function databaseZones(db: Database): Promise<(name: string) => string> {
  names ??= namesIn(db).catch((error) => {
    names = undefined;
    throw error;
  });
  const known = await names;
  return (name) => {
    if (known.has(name)) return name;
    const place = resolved(name) ?? 'UTC';
    if (known.has(place)) return place;
    const same = alike.get(place) ?? [...known].find((each) => resolved(each) === place) ?? 'UTC';
    alike.set(place, same);
    return same;
  };
}

export const databaseZone = async (db: Database, name: string): Promise<string> =>
  (await databaseZones(db))(name);

const namesIn = async (db: Database) =>
  new Set(
    (await db.many<{ name: string }>(sql`select name from pg_timezone_names`)).map(
      ({ name }) => name,
    ),
  );

function resolved(name: string): string | null {
  try {
    return new Intl.DateTimeFormat('en', { timeZone: name }).resolvedOptions().timeZone;
  } catch {
    return null;
  }
}

/** What a reader's clocks show then. The database knows the zones, for all that is stored and answered. */
export async function inZoneOf(
  db: Database,
  locals: readonly Local[],
  reader: string,
): Promise<string[]> {
  return askedOnce(db, locals, async (different, zoneOf) => {
    const shown = await db.many<{ at: string }>(sql`
      select to_char((at::timestamp + ((begins::timestamp at time zone zone at time zone zone) - begins::timestamp))
        at time zone zone at time zone ${zoneOf(reader)}, 'YYYY-MM-DD HH24:MI') as at
      from ${given(different)} order by place`);
    return shown.map(({ at }) => at);
  });
}

/** The moments, in milliseconds. */
export async function momentsOf(db: Database, locals: readonly Local[]): Promise<number[]> {
  return askedOnce(db, locals, async (different) => {
    const moments = await db.many<{ moment: string }>(sql`
      select at::timestamp at time zone zone as moment from ${given(different)} order by place`);
    return moments.map(({ moment }) => Date.parse(moment));
  });
}

/** Many events have the same hours, and many people are told of the same one. */
async function askedOnce<Answer>(
  db: Database,
  locals: readonly Local[],
  ask: (different: Local[], zoneOf: (name: string) => string) => Promise<Answer[]>,
): Promise<Answer[]> {
  const keyOf = ({ at, zone, begins = '' }: Local) => `${at} ${zone} ${begins}`;
  const different = new Map(locals.map((local) => [keyOf(local), local]));
  if (different.size === 0) return [];
  const zoneOf = await databaseZones(db);
  const asked = [...different.values()].map((local) => ({ ...local, zone: zoneOf(local.zone) }));
  const answers = await ask(asked, zoneOf);
  const known = new Map([...different.keys()].map((key, index) => [key, answers[index]]));
  return locals.map((local) => known.get(keyOf(local)) as Answer);
}

const given = (locals: readonly Local[]) => sql`
  unnest(${locals.map(({ at }) => at)}::text[], ${locals.map(({ zone }) => zone)}::text[],
    ${locals.map(({ at, begins = at }) => begins)}::text[])
    with ordinality as given(at, zone, begins, place)`;

/** A zone by its name: PostgreSQL takes "+3" and "GMT+3" for three hours west. */
export const isZone = (name: string): boolean => /^[A-Z]/i.test(name) && resolved(name) !== null;
