import type { NoteReading } from '../../src/records/lines/findings';
import { textoDeRenglones } from '../../src/records/lines/noteText';
import { MOST_LINES, provisionalLineOf } from '../../src/records/provisional';
import { knownAtlas } from '../atlas/known';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { writtenIn } from '../dateOrder';
import { readTexts } from '../longTexts/read';
import { syncLines } from './lines';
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
  const notes = await db.many<ChangedNote>(sql`
    select date, content, content_hash from daily_notes
    where workspace_id = ${workspaceId} and closed_at is null and ignored_at is null
      and date > now()::date - ${DAYS}::integer and lines_hash is distinct from content_hash
    order by date desc limit ${AT_ONCE}`);
  const days: string[] = [];
  if (notes.length === 0) return { changed: 0, days };
  const { names } = await knownAtlas(db, workspaceId);
  const { isMonthFirst } = await writtenIn(db, workspaceId, '');
  let changed = 0;
  for (const note of notes) {
    const { date, content } = note;
    const text = textoDeRenglones(content);
    const [read] = await readTexts(
      'findings',
      [{ text, date: { day: date, isMonthFirst }, known: names }],
      { db, workspaceId, texts: [text] },
    ).catch((error) => {
      console.error('[notes]', workspaceId, date, error);
      return [];
    });
    const news = await db.transaction((within) => keepReading(within, workspaceId, note, read));
    if (news === null) continue;
    if (news.lines > 0 || news.index) days.push(date);
    changed += news.lines;
  }
  return { changed, days };
}

interface ChangedNote {
  date: string;
  content: string;
  content_hash: string;
}

/** Null where somebody has written on meanwhile, or the note is too much to be read: then its lines stay. */
async function keepReading(
  db: Database,
  workspaceId: string,
  { date, content_hash: hash }: ChangedNote,
  read: NoteReading | undefined,
): Promise<{ lines: number; index: boolean } | null> {
  const note = sql`workspace_id = ${workspaceId} and date = ${date} and content_hash = ${hash}`;
  const isSame = await db.maybe(sql`select 1 from daily_notes where ${note} for update`);
  if (!isSame) return null;
  if (!read) {
    await db.run(sql`update daily_notes set lines_hash = content_hash where ${note}`);
    return null;
  }
  const lines = read.tasks.slice(0, MOST_LINES).map(provisionalLineOf);
  return {
    lines: await syncLines(db, workspaceId, date, lines, hash),
    index: await writeIndex(db, workspaceId, date, { entities: read.entities }),
  };
}
