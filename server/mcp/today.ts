import { sql } from '../database/sql';
import type { Visit } from '../frame';
import { localTime } from '../localTime';

/** The day that it is where the person lives. */
export async function todayOf({ services, user }: Visit): Promise<string> {
  const profile = await services.db.maybe<{ timezone: string | null }>(
    sql`select timezone from profiles where user_id = ${user.id}`,
  );
  return localTime(new Date(), profile?.timezone ?? null).day;
}
