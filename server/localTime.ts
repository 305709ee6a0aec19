import type { Database } from './database/database';
import { sql } from './database/sql';

/** Where somebody's clocks are, as far as their devices have told. */
export async function zoneOf(db: Database, userId: string): Promise<string> {
  const known = await db.maybe<{ timezone: string | null }>(
    sql`select timezone from profiles where user_id = ${userId}`,
  );
  return knownZone(known?.timezone);
}

/** A moment as the clocks there show it: "2027-01-01 23:40". */
export const clockTime = (moment: Date, timeZone: string | null): string =>
  formatFor(timeZone ?? 'UTC').format(moment);

/** The day and the hour of a moment where somebody lives; in UTC where nobody knows, or knows the place. */
export function localTime(moment: Date, timeZone: string | null): { day: string; hour: number } {
  const text = clockTime(moment, timeZone);
  return { day: text.slice(0, 10), hour: Number(text.slice(11, 13)) };
}

/** By how many milliseconds the clocks there are ahead of UTC. */
export function clocksAhead(moment: Date, timeZone: string | null): number {
  const shown = clockTime(moment, timeZone);
  return Date.parse(`${shown.replace(' ', 'T')}Z`) - Math.floor(moment.getTime() / 60_000) * 60_000;
}

const formatFor = (timeZone: string) =>
  new Intl.DateTimeFormat('sv-SE', {
    timeZone: knownZone(timeZone),
    dateStyle: 'short',
    timeStyle: 'short',
  });

/** The same zone, or UTC where there is none by that name. */
export function knownZone(timeZone: string | null | undefined): string {
  try {
    new Intl.DateTimeFormat('en', { timeZone: timeZone ?? 'UTC' });
    return timeZone ?? 'UTC';
  } catch {
    return 'UTC';
  }
}
