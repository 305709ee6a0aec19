import type { DailyNote } from '../../src/records/dailyNote';
import { requireAnswerable } from '../answers';
import type { Database } from '../database/database';
import { json, type SqlText, sql } from '../database/sql';
import { refuse } from '../refusal';

export function readNote(
  db: Database,
  workspaceId: string,
  date: string,
): Promise<DailyNote | null> {
  return db.maybe<DailyNote>(sql`
    select ${noteFields} from daily_notes
    where workspace_id = ${workspaceId} and date = ${date}`);
}

/** Of the days that have a note. */
export async function readNotes(
  db: Database,
  workspaceId: string,
  dates: readonly string[],
): Promise<DailyNote[]> {
  const asked = sql`
    from daily_notes where workspace_id = ${workspaceId} and date = any(${dates}::date[])`;
  await requireAnswerable(db, sql`select octet_length(content) as size ${asked}`);
  return db.many<DailyNote>(sql`select ${noteFields} ${asked}`);
}

const noteFields = sql`
  id, date, content, analysis_summary, content_hash, closed_at, closure_id, ignored_at`;

/**
 * Changes the text of a day and nothing else of it, and answers whether it was another one. `base` is the hash of
 * the text that the writer started from, null where there was none: what somebody else wrote since stays.
 */
export async function writeText(
  db: Database,
  workspaceId: string,
  date: string,
  content: string,
  base?: string | null,
): Promise<boolean> {
  const movedOn =
    base === undefined
      ? sql`false`
      : sql`daily_notes.content_hash <> coalesce(${base}::text, md5(''))`;
  const changed = await upsert(db, workspaceId, date, sql`content`, sql`${content}::text`, {
    // The summary was one of the former text.
    also: sql`, analysis_summary = null, updated_at = now()`,
    // A page that hasn't heard of the closing must not rewrite what was closed.
    unless: sql`daily_notes.closed_at is not null or ${movedOn}`,
  });
  if (changed) return true;
  const note = await readNote(db, workspaceId, date);
  if (note?.content === content) return false;
  if (note?.closed_at) {
    refuse(409, 'Ese día ya está cerrado: reabrilo para cambiar su nota.', 'day_closed');
  }
  return refuse(409, 'Alguien más escribió en ese día.', 'note_changed', { note });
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
