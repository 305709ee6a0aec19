import type { Database } from '../database/database';
import { sql } from '../database/sql';

/** A day and an hour of the clocks in a zone, such as "2027-03-14 09:30". */
export interface Local {
  at: string;
  zone: string;
}

/** What a reader's clocks show then. The database knows the zones, for all that is stored and answered. */
export async function inZoneOf(
  db: Database,
  locals: readonly Local[],
  reader: string,
): Promise<string[]> {
  if (locals.length === 0) return [];
  const shown = await db.many<{ at: string }>(sql`
    select to_char(at::timestamp at time zone zone at time zone ${reader}, 'YYYY-MM-DD HH24:MI') as at
    from ${given(locals)} order by place`);
  return shown.map(({ at }) => at);
}

/** The moments, in milliseconds. */
export async function momentsOf(db: Database, locals: readonly Local[]): Promise<number[]> {
  if (locals.length === 0) return [];
  const moments = await db.many<{ moment: string }>(sql`
    select at::timestamp at time zone zone as moment from ${given(locals)} order by place`);
  return moments.map(({ moment }) => Date.parse(moment));
}

const given = (locals: readonly Local[]) => sql`
  unnest(${locals.map(({ at }) => at)}::text[], ${locals.map(({ zone }) => zone)}::text[])
    with ordinality as given(at, zone, place)`;

/** A zone by its name: PostgreSQL takes "+3" and "GMT+3" for three hours west. */
export function isZone(name: string): boolean {
  try {
    return /^[A-Z]/i.test(name) && new Intl.DateTimeFormat('en', { timeZone: name }) !== null;
  } catch {
    return false;
  }
}
