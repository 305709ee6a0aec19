import { readNote } from '../../src/records/lines/findings';
import { textoDeRenglones } from '../../src/records/lines/noteText';
import { provisionalLineOf } from '../../src/records/provisional';
import { knownAtlas } from '../atlas/known';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { MOST_LINES, syncLines } from './lines';
import { writeIndex } from './notes';

/** Days further back are read when somebody opens them. */
const DAYS = 60;
const AT_ONCE = 30;

/**
 * Reads the lines of open notes that changed since they were last read: by another device, or by something that
 * writes into them from outside. Their days are found by whom they name, too. Answers how many lines changed, and
 * of which days something else is known by now.
 */
export async function readChangedNotes(
  db: Database,
  workspaceId: string,
): Promise<{ changed: number; days: string[] }> {
  const notes = await db.many<{ date: string; content: string; content_hash: string }>(sql`
    select date, content, content_hash from daily_notes
    where workspace_id = ${workspaceId} and closed_at is null and ignored_at is null
      and date > now()::date - ${DAYS}::integer and lines_hash is distinct from content_hash
    order by date desc limit ${AT_ONCE}`);
  const days: string[] = [];
  if (notes.length === 0) return { changed: 0, days };
  const { names } = await knownAtlas(db, workspaceId);
  let changed = 0;
  for (const { date, content, content_hash: hash } of notes) {
    const { tasks, entities } = readNote({ text: textoDeRenglones(content), date, known: names });
    const lines = tasks.slice(0, MOST_LINES).map(provisionalLineOf);
    const ofDay = await syncLines(db, workspaceId, date, lines, hash);
    const isNews = await writeIndex(db, workspaceId, date, { entities });
    if (ofDay > 0 || isNews) days.push(date);
    changed += ofDay;
  }
  return { changed, days };
}
