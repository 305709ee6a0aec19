import type { Permission } from '../../src/records/sharing';
import type { Database } from '../database/database';
import { column, type SqlText, sql } from '../database/sql';
import { refuse } from '../refusal';
import { allows, can, isUuid, type Right, roleIn } from '../rights';
import { withThing } from './things';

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

    const { permission } = await wayTo(asked.db, asked.userId, table, id);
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
  const { permission } = await wayTo(db, userId, table, id);
  if (!(await roleIn(db, userId, workspaceId)))
    return { shared: true, shared_permission: permission ?? 'view' };
  return permission === 'edit' ? { shared_permission: permission } : {};
}

/**
 * The right to make something new, in a workspace or a folder of it. Whoever was given a folder's tree
 * for editing fills it too: what they make belongs to the folder's workspace.
 */
export function canMakeIn(workspaceId: string, folderId: number | null | undefined): Right {
  return async (asked) => {
    const { db, userId } = asked;
    const folder =
      folderId &&
      (await db.maybe<{ workspace_id: string }>(
        sql`select workspace_id from documents where id = ${folderId}`,
      ));
    if (folder && !(await roleIn(db, userId, folder.workspace_id))) {
      const { permission } = await widestWay(db, userId, sql`false`, sql`${folderId}::bigint`);
      if (permission === 'edit') return folder.workspace_id;
    }
    return can('write', workspaceId)(asked);
  };
}

/** The right to store files among a workspace's: for what one writes there, also as a guest. */
export function canStoreIn(workspaceId: string): Right {
  return async (asked) => {
    const edits =
      isUuid(workspaceId) &&
      (await asked.db.maybe(sql`
        select 1 from item_access access ${withThing('access')}
        where user_id = ${asked.userId} and permission = 'edit' and recurso <> 'board'
          and thing.workspace_id = ${workspaceId} limit 1`));
    return edits ? workspaceId : can('write', workspaceId)(asked);
  };
}

interface Way {
  permission: Permission | null;
  /** When the first of the ways was opened. */
  since: string | null;
}

/** How an item reaches a person who needn't be a member of its workspace. */
export const wayTo = (db: Database, userId: string, table: SharedTable, id: number): Promise<Way> =>
  widestWay(db, userId, ...whatIsShared(table, id));

/**
 * The workspaces in which somebody finds an item: its own, if they are a member of that, and then those where they have
 * what was shared with them.
 */
export async function workspacesWith(
  db: Database,
  userId: string,
  table: SharedTable,
  id: number,
): Promise<string[]> {
  const rows = await db.many<{ workspace_id: string }>(sql`
    select workspace_id from (
      select workspace_id, 1 as turn from ${column(table)} where id = ${id} and deleted_at is null
      union
      select coalesce(place.workspace_id, lands_in), 2
      from ${waysTo(userId, ...whatIsShared(table, id))} ways
      left join share_places place using (user_id, recurso, recurso_id)) spots
    join workspace_members using (workspace_id) where user_id = ${userId} order by turn`);
  return rows.map(({ workspace_id }) => workspace_id);
}

/** The item itself, where it can be shared by itself, and the folder whose tree it lies in. */
function whatIsShared(table: SharedTable, id: number): [itself: SqlText, folder: SqlText] {
  const itself = {
    documents: sql`document_id = ${id}`,
    meetings: sql`meeting_id = ${id}`,
    canvases: sql`false`,
    web_clips: sql`false`,
  }[table];
  return [itself, sql`(select parent_document_id from ${column(table)} where id = ${id})`];
}

const widestWay = (db: Database, userId: string, itself: SqlText, folder: SqlText): Promise<Way> =>
  db.one(sql`
    select min(permission) as permission, min(shared_at) as since
    from ${waysTo(userId, itself, folder)} ways`);

/** The ways in which something reaches a person: by itself, or with the tree of a folder above it. */
const waysTo = (userId: string, itself: SqlText, folder: SqlText): SqlText => sql`(
  with recursive above as (
    select id, parent_document_id from documents where id = ${folder} and deleted_at is null
    union
    select folder.id, folder.parent_document_id
    from documents folder join above on folder.id = above.parent_document_id
    where folder.deleted_at is null)
  select * from item_access
  where user_id = ${userId}
    and (${itself} or include_tree and document_id in (select id from above)))`;
