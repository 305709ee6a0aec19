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
  return askedOnce(locals, async (different) => {
    const shown = await db.many<{ at: string }>(sql`
      select to_char(at::timestamp at time zone zone at time zone ${reader}, 'YYYY-MM-DD HH24:MI') as at
      from ${given(different)} order by place`);
    return shown.map(({ at }) => at);
  });
}

/** The moments, in milliseconds. */
export async function momentsOf(db: Database, locals: readonly Local[]): Promise<number[]> {
  return askedOnce(locals, async (different) => {
    const moments = await db.many<{ moment: string }>(sql`
      select at::timestamp at time zone zone as moment from ${given(different)} order by place`);
    return moments.map(({ moment }) => Date.parse(moment));
  });
}

/** Many events have the same hours, and many people are told of the same one. */
async function askedOnce<Answer>(
  locals: readonly Local[],
  ask: (different: readonly Local[]) => Promise<Answer[]>,
): Promise<Answer[]> {
  const different = new Map(locals.map((local) => [`${local.at} ${local.zone}`, local]));
  if (different.size === 0) return [];
  const answers = await ask([...different.values()]);
  const known = new Map([...different.keys()].map((key, index) => [key, answers[index]]));
  return locals.map(({ at, zone }) => known.get(`${at} ${zone}`) as Answer);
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
