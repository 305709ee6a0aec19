import type { Written } from '../src/records/lines/dates';
import type { Database } from './database/database';
import { sql } from './database/sql';

/** The day of a text with how its workspace writes 2/3, which all who read the text have to know. */
export async function writtenIn(db: Database, workspaceId: string, day: string): Promise<Written> {
  const row = await db.maybe<{ month_first: boolean | null }>(sql`
    select (settings ->> 'month_first')::boolean as month_first from workspaces
    where id = ${workspaceId}`);
  return { day, isMonthFirst: row?.month_first === true };
}
