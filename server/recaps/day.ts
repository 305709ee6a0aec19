import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { knownZone, localTime } from '../localTime';

/** Where the clocks are by which a recap was recorded, as far as the devices of whoever did have told. */
export async function zoneOfRecap(db: Database, id: number): Promise<string> {
  const recorder = await db.maybe<{ timezone: string | null }>(sql`
    select timezone from meetings join profiles on user_id = created_by where meetings.id = ${id}`);
  return knownZone(recorder?.timezone);
}

/** The day of a recap, from which "tomorrow" counts for all who read it. */
export const dayIn = (zone: string, date: string): string => localTime(new Date(date), zone).day;
