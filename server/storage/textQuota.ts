import type { Database } from '../database/database';
import { column, join, type SqlText, sql } from '../database/sql';
import { refuse } from '../refusal';
import type { Settings } from '../settings';

/** Nobody keeps a text in less, and what deletes one has to get through where there is no room. */
const SHORT = 1000;
/** While somebody makes room again, the others go on writing: what they type may take up a little more. */
const LONG = 200_000;
const RESERVE = 1.05;
/** How long a sum counts, to which is added what comes. */
const KEPT = 60_000;
/** A sum that says that there is no room is taken anew, though never for more than a part of the time. */
const PAUSE = 20;

/** Where a workspace's long texts stand. */
const TEXTS = {
  documents: ['content'],
  meetings: ['transcription', 'transcription_diarized', 'summary', 'notes', 'user_notes'],
  daily_notes: ['content', 'intelligence_index', 'analysis_summary'],
  tasks: ['description'],
  canvases: ['content'],
  web_clips: ['content_html', 'content_md'],
  calendar_events: ['description', 'recurrence', 'attendees'],
  knowledge_entities: ['description', 'context'],
};

/** What belongs to them. */
const PARTS = {
  canvas_pictures: ['picture', 'canvases', 'canvas_id'],
  document_versions: ['content', 'documents', 'document_id'],
  task_comments: ['cuerpo', 'tasks', 'task_id'],
} as const;

interface Sum {
  used: number;
  /** When it was taken, and how long that took, in milliseconds. */
  at: number;
  took: number;
}

const sums = new Map<string, Sum>();

/**
 * A workspace may keep as much in texts as in files. Adding them all up takes long where there are many, so that only
 * some requests do it.
 */
export async function requireRoomForTexts(
  db: Database,
  { storageQuotaMb }: Pick<Settings, 'storageQuotaMb'>,
  workspaceId: string,
  /** How much comes, in letters. */
  length: number,
): Promise<void> {
  if (length < SHORT) return;
  const most = storageQuotaMb * 1024 * 1024 * (length < LONG ? RESERVE : 1);
  const now = performance.now();
  let sum = sums.get(workspaceId);
  const age = now - (sum?.at ?? Number.NEGATIVE_INFINITY);
  if (!sum || age > KEPT || (sum.used > most && age > PAUSE * sum.took)) {
    const used = await usedBy(db, workspaceId);
    sum = { used, at: now, took: performance.now() - now };
    sums.set(workspaceId, sum);
  }
  if (sum.used > most) {
    refuse(413, 'No queda espacio para textos en este workspace: borrá alguno y probá de nuevo.');
  }
  sum.used += length;
}

/** The database knows how much room each text takes. */
async function usedBy(db: Database, workspaceId: string): Promise<number> {
  const sizeOf = (text: SqlText) => sql`coalesce(pg_column_size(${text}), 0)`;
  const sizes = [
    ...Object.entries(TEXTS).map(([table, columns]) => {
      const size = columns.map((name) => sizeOf(column(name)));
      return sql`select sum(${join(size, ' + ')}) as size from ${column(table)}
        where workspace_id = ${workspaceId}`;
    }),
    ...Object.entries(PARTS).map(
      ([table, [text, items, item]]) => sql`
        select sum(${sizeOf(sql`part.${column(text)}`)}) as size
        from ${column(table)} part join ${column(items)} item on item.id = part.${column(item)}
        where item.workspace_id = ${workspaceId}`,
    ),
  ];
  const { used } = await db.one<{ used: number }>(sql`
    select coalesce(sum(size), 0) as used from (${join(sizes, ' union all ')}) as texts`);
  return used;
}
