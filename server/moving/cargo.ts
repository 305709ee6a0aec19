import type { Database } from '../database/database';
import { column, sql } from '../database/sql';
import { contentsOf, FILED_TABLES, type FiledTable, TRASHED_TABLES } from '../documents/contents';

/** Whatever leaves a workspace together, as rows by their tables. */
export type Cargo = Record<(typeof MOVED_TABLES)[number], number[]>;

export const MOVED_TABLES = ['documents', ...FILED_TABLES, 'tasks', 'definitions'] as const;

/**
 * An item with everything that people see in it: what was deleted stays in the trash of its workspace, and so does
 * what has been loose since its folder was deleted. The tasks and decisions that a recap left behind belong to it;
 * what an outside tool keeps stays with the workspace that is tied to the tool.
 */
export async function cargoOf(
  db: Database,
  item: { table: 'documents' | 'meetings' | 'web_clips'; id: number },
): Promise<Cargo> {
  const documents = item.table === 'documents' ? await shownBelow(db, item.id) : [];
  const filed = Object.fromEntries(await contentsOf(db, documents)) as Record<FiledTable, number[]>;
  if (item.table !== 'documents') filed[item.table].push(item.id);
  return {
    documents,
    ...filed,
    tasks: await db.ids(sql`
      select id from tasks
      where source_meeting_id = any(${filed.meetings}) and deleted_at is null
        and not exists (select from tool_tasks where task_id = tasks.id)`),
    definitions: await db.ids(sql`
      select id from definitions where meeting_id = any(${filed.meetings})`),
  };
}

const shownBelow = (db: Database, documentId: number): Promise<number[]> =>
  db.ids(sql`
    with recursive tree as (
      select ${documentId}::bigint as id
      union
      select documents.id from documents join tree on tree.id = parent_document_id
      where deleted_at is null)
    select id from tree`);

/** What stayed of a folder that has left comes back loose. */
export async function looseWhatStayed(db: Database, { documents }: Cargo, from: string) {
  for (const table of TRASHED_TABLES) {
    await db.run(sql`
      update ${column(table)} set parent_document_id = null
      where parent_document_id = any(${documents}) and workspace_id = ${from}`);
  }
}
