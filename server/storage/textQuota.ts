import type { Database } from '../database/database';
import { column, join, sql } from '../database/sql';
import { refuse } from '../refusal';
import type { Settings } from '../settings';

/** Shorter requests would take days to fill a disk, and are what people send all the time. */
const LONG = 200_000;

/** Where a workspace's long texts stand. */
const TEXTS = {
  documents: ['content'],
  meetings: ['transcription', 'transcription_diarized', 'summary', 'notes', 'user_notes'],
  daily_notes: ['content'],
  tasks: ['description'],
  canvases: ['content'],
  web_clips: ['content_html', 'content_md'],
};

/** A workspace may keep as much in texts as in files. The database knows how much room each text takes. */
export async function requireRoomForTexts(
  db: Database,
  { storageQuotaMb }: Pick<Settings, 'storageQuotaMb'>,
  workspaceId: string,
  /** How much comes, in bytes. */
  length: number,
): Promise<void> {
  if (length < LONG) return;
  const sizes = Object.entries(TEXTS).map(([table, columns]) => {
    const size = columns.map((name) => sql`coalesce(pg_column_size(${column(name)}), 0)`);
    return sql`select sum(${join(size, ' + ')}) as size from ${column(table)}
      where workspace_id = ${workspaceId}`;
  });
  sizes.push(sql`
    select sum(pg_column_size(picture)) as size from canvas_pictures
    join canvases on canvases.id = canvas_id where workspace_id = ${workspaceId}`);
  const { used } = await db.one<{ used: number }>(sql`
    select coalesce(sum(size), 0) as used from (${join(sizes, ' union all ')}) as texts`);
  if (used > storageQuotaMb * 1024 * 1024) {
    refuse(413, 'No queda espacio para textos en este workspace: borrá alguno y probá de nuevo.');
  }
}
