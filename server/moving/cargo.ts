import type { Database } from '../database/database';
import { column, sql } from '../database/sql';
import { subtreeOf } from '../documents/tree';

/** Whatever leaves a workspace together, as rows by their tables. */
export type Cargo = Record<(typeof MOVED_TABLES)[number], number[]>;

export const MOVED_TABLES = [
  'documents',
  'meetings',
  'canvases',
  'web_clips',
  'document_files',
  'artifacts',
  'tasks',
  'definitions',
] as const;

/**
 * An item with everything that lies in it, also in the trash. The tasks and decisions that a recap left
 * behind belong to it; what an outside tool keeps stays with the workspace that is tied to the tool.
 */
export async function cargoOf(
  db: Database,
  item: { table: 'documents' | 'meetings' | 'web_clips'; id: number },
): Promise<Cargo> {
  const documents = item.table === 'documents' ? await subtreeOf(db, item.id) : [];
  const inside = async (table: string, folder = 'parent_document_id') => [
    ...(item.table === table ? [item.id] : []),
    ...(await db.ids(
      sql`select id from ${column(table)} where ${column(folder)} = any(${documents})`,
    )),
  ];
  const meetings = await inside('meetings');
  return {
    documents,
    meetings,
    canvases: await inside('canvases'),
    web_clips: await inside('web_clips'),
    document_files: await inside('document_files', 'document_id'),
    artifacts: await inside('artifacts', 'document_id'),
    tasks: await db.ids(sql`
      select id from tasks where source_meeting_id = any(${meetings}) and outside = '{}'`),
    definitions: await db.ids(sql`select id from definitions where meeting_id = any(${meetings})`),
  };
}
