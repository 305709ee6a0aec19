import type { Document } from '../../src/records/document';
import type { Database } from '../database/database';
import { column, sql } from '../database/sql';
import { refuse } from '../refusal';
import { can, type Right, roleIn } from '../rights';

type Permission = 'view' | 'edit';
type SharedTable = 'documents' | 'canvases' | 'meetings' | 'web_clips';

/**
 * The right to read or change one item: as a member of its workspace, or because it was shared,
 * by itself or with the tree that it lies in. Moving and deleting are for members alone (`canWith`).
 */
export function canOpen(act: 'read' | 'write', table: SharedTable, id: number): Right {
  return async ({ db, userId }) => {
    const item = await db.maybe<{ workspace_id: string }>(
      sql`select workspace_id from ${column(table)} where id = ${id} and deleted_at is null`,
    );
    if (!item) return refuse(404, 'No existe o ya no está.');
    if (await roleIn(db, userId, item.workspace_id))
      return can(act, item.workspace_id)({ db, userId });

    const permission = await permissionFor(db, userId, table, id);
    if (!permission) return refuse(403, 'No tenés acceso a este workspace.');
    if (act === 'write' && permission === 'view')
      return refuse(403, 'Te lo compartieron sólo para ver.');
    return item.workspace_id;
  };
}

/** What somebody from outside the workspace is told about an item that they may open; nothing for members. */
export async function receivedAs(
  db: Database,
  userId: string,
  workspaceId: string,
  table: SharedTable,
  id: number,
): Promise<{ shared?: true; shared_permission?: Permission }> {
  if (await roleIn(db, userId, workspaceId)) return {};
  const permission = await permissionFor(db, userId, table, id);
  return { shared: true, shared_permission: permission ?? 'view' };
}

async function permissionFor(
  db: Database,
  userId: string,
  table: SharedTable,
  id: number,
): Promise<Permission | null> {
  const itself = table === 'documents';
  const share = await db.maybe<{ permission: Permission }>(sql`
    with recursive above as (
      select ${itself ? sql`id` : sql`parent_document_id`} as id, ${itself}::boolean as itself
      from ${column(table)} where id = ${id}
      union
      select documents.parent_document_id, false from documents join above on above.id = documents.id)
    select permission from document_shares join above on above.id = document_id
    where user_id = ${userId} and (itself or include_tree)
    order by permission = 'edit' desc limit 1`);
  return share?.permission ?? null;
}

/** The trees that others shared with a person and that this person placed in a workspace. */
export function placedTrees(
  db: Database,
  userId: string,
  workspaceId: string,
): Promise<Document[]> {
  return db.many<Document>(sql`
    with recursive tree as (
      select documents.id, documents.workspace_id, name, mine.parent_document_id, mine."order",
        documents.created_at, updated_at, permission, include_tree, true as is_shared_root
      from document_shares mine join documents on documents.id = document_id
      where user_id = ${userId} and mine.workspace_id = ${workspaceId}
        and documents.workspace_id <> ${workspaceId} and deleted_at is null
      union
      select below.id, below.workspace_id, below.name, below.parent_document_id, below."order",
        below.created_at, below.updated_at, tree.permission, true, false
      from documents below join tree on tree.id = below.parent_document_id
      where tree.include_tree and below.deleted_at is null)
    select id, workspace_id, name, parent_document_id, "order", created_at, updated_at,
      true as shared, permission as shared_permission, is_shared_root, true as collab_tree
    from tree`);
}

/** Which documents of a workspace are worked on with people from outside, by id. */
export async function sharedOut(
  db: Database,
  workspaceId: string,
): Promise<Map<number, Pick<Document, 'has_collaborators' | 'collab_tree'>>> {
  const rows = await db.many<{ id: number; has_collaborators: boolean }>(sql`
    with recursive tree as (
      select distinct documents.id, include_tree, true as itself
      from document_shares join documents on documents.id = document_id
      where documents.workspace_id = ${workspaceId}
      union
      select below.id, true, false from documents below join tree on tree.id = below.parent_document_id
      where include_tree)
    select id, bool_or(itself) as has_collaborators from tree group by id`);
  return new Map(
    rows.map(({ id, has_collaborators }) => [id, { has_collaborators, collab_tree: true }]),
  );
}
