import type { DailyNote } from '../../src/records/dailyNote';
import type { Database } from '../database/database';
import { json, type SqlText, sql } from '../database/sql';
import { refuse } from '../refusal';

export function readNote(
  db: Database,
  workspaceId: string,
  date: string,
): Promise<DailyNote | null> {
  return db.maybe<DailyNote>(sql`
    select id, date, content, analysis_summary, content_hash, closed_at, closure_id, ignored_at
    from daily_notes where workspace_id = ${workspaceId} and date = ${date}`);
}

/** Changes the text of a day and nothing else of it. Answers whether it was another one. */
export async function writeText(
  db: Database,
  workspaceId: string,
  date: string,
  content: string,
): Promise<boolean> {
  const changed = await upsert(db, workspaceId, date, sql`content`, sql`${content}::text`, {
    // The summary was one of the former text.
    also: sql`, analysis_summary = null, updated_at = now()`,
    // A page that hasn't heard of the closing must not rewrite what was closed.
    unless: sql`daily_notes.closed_at is not null`,
  });
  if (changed) return true;
  const same = await db.maybe(sql`
    select id from daily_notes
    where workspace_id = ${workspaceId} and date = ${date} and content = ${content}`);
  return same ? false : refuse(409, 'Ese día ya está cerrado: reabrilo para cambiar su nota.');
}

/** Changes what the day's note is known to be about. */
export function writeIndex(
  db: Database,
  workspaceId: string,
  date: string,
  index: unknown,
): Promise<boolean> {
  return upsert(db, workspaceId, date, sql`intelligence_index`, json(index));
}

/** Two pages may write the first words of a day at the same time, so its row is made and changed in one step. */
async function upsert(
  db: Database,
  workspaceId: string,
  date: string,
  column: SqlText,
  value: SqlText,
  { also = sql``, unless = sql`false` } = {},
): Promise<boolean> {
  const changed = await db.run(sql`
    insert into daily_notes (workspace_id, date, ${column}) values (${workspaceId}, ${date}, ${value})
    on conflict (workspace_id, date) do update set ${column} = excluded.${column} ${also}
    where daily_notes.${column} is distinct from excluded.${column} and not (${unless})`);
  return changed > 0;
}
