import type { Permission } from '../../src/records/sharing';
import type { Database } from '../database/database';
import { column, sql } from '../database/sql';
import { refuse } from '../refusal';
import { allows, can, type Right, roleIn } from '../rights';

type SharedTable = 'documents' | 'canvases' | 'meetings' | 'web_clips';

/**
 * The right to read or change one item: as a member of its workspace, or because it was shared, by
 * itself or with the tree that it lies in; the wider of the two counts. Moving and deleting are for
 * members alone (`canWith`).
 */
export function canOpen(act: 'read' | 'write', table: SharedTable, id: number): Right {
  return async (asked) => {
    const item = await asked.db.maybe<{ workspace_id: string }>(
      sql`select workspace_id from ${column(table)} where id = ${id} and deleted_at is null`,
    );
    if (!item) return refuse(404, 'No existe o ya no está.');
    const member = can(act, item.workspace_id);
    if (await allows(member, asked)) return item.workspace_id;

    const permission = await permissionFor(asked.db, asked.userId, table, id);
    if (!permission) return member(asked);
    if (act === 'write' && permission === 'view')
      return refuse(403, 'Te lo compartieron sólo para ver.');
    return item.workspace_id;
  };
}

/** What somebody is told about an item that they may open by more than their role in its workspace. */
export async function receivedAs(
  db: Database,
  userId: string,
  workspaceId: string,
  table: SharedTable,
  id: number,
): Promise<{ shared?: true; shared_permission?: Permission }> {
  if (await allows(can('write', workspaceId), { db, userId })) return {};
  const permission = await permissionFor(db, userId, table, id);
  if (!(await roleIn(db, userId, workspaceId)))
    return { shared: true, shared_permission: permission ?? 'view' };
  return permission === 'edit' ? { shared_permission: permission } : {};
}

/** The widest of the ways in which an item reaches a person, by itself or with a folder above it. */
async function permissionFor(
  db: Database,
  userId: string,
  table: SharedTable,
  id: number,
): Promise<Permission | null> {
  const itself = {
    documents: sql`document_id = ${id}`,
    meetings: sql`meeting_id = ${id}`,
    canvases: sql`false`,
    web_clips: sql`false`,
  }[table];
  const share = await db.maybe<{ permission: Permission }>(sql`
    with recursive above as (
      select folder.id, folder.parent_document_id
      from documents folder join ${column(table)} item on folder.id = item.parent_document_id
      where item.id = ${id} and folder.deleted_at is null
      union
      select folder.id, folder.parent_document_id
      from documents folder join above on folder.id = above.parent_document_id
      where folder.deleted_at is null)
    select permission from item_access
    where user_id = ${userId}
      and (${itself} or include_tree and document_id in (select id from above))
    order by permission = 'edit' desc limit 1`);
  return share?.permission ?? null;
}
