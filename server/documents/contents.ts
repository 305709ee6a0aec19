import type { Database } from '../database/database';
import { column, sql } from '../database/sql';

/**
 * What lies in documents, and the column that names the document: it moves with its folder, and is loose once that is
 * deleted. A kind that is new here also has its fields in the names that the palette looks through
 * (`search/names.ts`), in an account's export (`ownData/files.ts`) and in the room that texts take up
 * (`storage/textQuota.ts`).
 */
export const FOLDER_OF = {
  meetings: 'parent_document_id',
  canvases: 'parent_document_id',
  web_clips: 'parent_document_id',
  document_files: 'document_id',
  artifacts: 'document_id',
} as const;

export type FiledTable = keyof typeof FOLDER_OF;

export const FILED_TABLES = Object.keys(FOLDER_OF) as FiledTable[];

/** Those that can be deleted and come back, as documents can. */
export const TRASHED_TABLES = ['documents', 'meetings', 'canvases', 'web_clips'] as const;

/** What lies in some documents. Without them it is loose. */
export async function contentsOf(
  db: Database,
  documents: readonly number[],
): Promise<[FiledTable, number[]][]> {
  const trashed = new Set<string>(TRASHED_TABLES);
  const contents: [FiledTable, number[]][] = [];
  for (const table of FILED_TABLES) {
    const inside = sql`
      select id from ${column(table)} where ${column(FOLDER_OF[table])} = any(${documents})
        ${trashed.has(table) ? sql`and deleted_at is null` : sql``}`;
    contents.push([table, await db.ids(inside)]);
  }
  return contents;
}
