import type { Database } from '../database/database';
import { column, type SqlText, sql } from '../database/sql';
import { requireStaying } from '../moving/staying';
import { refuse } from '../refusal';

/**
 * A table of items joined with the document that each lies in, as `folder`. What lies in one that is
 * in the trash is loose until it comes back.
 */
export function withFolder(table: 'documents' | 'canvases' | 'meetings'): SqlText {
  const items = column(table);
  return sql`${items} left join documents folder
    on folder.id = ${items}.parent_document_id and folder.deleted_at is null`;
}

/**
 * Refuses a folder that isn't there, or isn't a document of the same workspace. Until what is put into it is stored,
 * nobody takes the folder elsewhere: it would go without that.
 */
export async function requireFolder(
  db: Database,
  workspaceId: string,
  folderId: number | null | undefined,
): Promise<void> {
  if (!folderId) return;
  await db.run(sql`select id from workspaces where id = ${workspaceId} for share`);
  const folder = await db.maybe(sql`
    select 1 from documents
    where id = ${folderId} and workspace_id = ${workspaceId} and deleted_at is null`);
  if (!folder) refuse(400, 'Esa carpeta no existe en este workspace.');
}

/**
 * Changes of a workspace's tree wait for each other: two moves at a time could close a ring that
 * neither of them sees, and a folder's deletion could overtake that of what it holds.
 */
export async function lockTree(db: Database, documentId: number): Promise<void> {
  await db.run(sql`
    select id from workspaces
    where id = (select workspace_id from documents where id = ${documentId}) for no key update`);
}

/** Like `requireFolder`, for a document that moves: it can't end up inside itself. */
export async function requireNewParent(
  db: Database,
  workspaceId: string,
  documentId: number,
  parentId: number | null,
): Promise<void> {
  if (!parentId) return;
  await lockTree(db, documentId);
  await requireFolder(db, workspaceId, parentId);
  await requireStaying(db, 'documents', documentId, workspaceId);
  const inside = await db.maybe(sql`
    with recursive above as (
      select ${parentId}::bigint as id
      union
      select parent_document_id from documents join above using (id))
    select 1 from above where id = ${documentId}`);
  if (inside) refuse(400, 'Un documento no puede quedar adentro de sí mismo.');
}

/** Documents and everything below them, the documents in the trash included. */
export function subtreeOf(db: Database, ...documentIds: number[]): Promise<number[]> {
  return db.ids(sql`
    with recursive tree as (
      select unnest(${documentIds}::bigint[]) as id
      union
      select documents.id from documents join tree on tree.id = parent_document_id)
    select id from tree`);
}
