import type { TrashItem } from '../../src/records/trash';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { contentsOf } from '../documents/contents';
import { lockTree, subtreeOf } from '../documents/tree';
import { forgetItems, type TrashKind } from './kind';

/**
 * Puts a document into the trash with everything below it, as one entry. Answers the ids that went.
 * Who deletes a folder may also have asked for each of its documents a moment before: those join it.
 */
export async function putInTrash(db: Database, id: number, userId: string): Promise<number[]> {
  await lockTree(db, id);
  const rows = await db.many<{ id: number; fresh: boolean }>(sql`
    with before as (
      select id, deleted_at is null as fresh from documents
      where id = any(${await subtreeOf(db, id)})
        and (deleted_at is null or (deleted_by = ${userId} and deleted_at > now() - interval '5 seconds'))
        and exists (select 1 from documents where id = ${id} and deleted_at is null))
    update documents
    set deleted_at = coalesce(deleted_at, now()), deleted_by = ${userId}, deleted_with = ${id}
    from before where documents.id = before.id
    returning documents.id, fresh`);
  return rows.filter(({ fresh }) => fresh).map((row) => row.id);
}

export const documents: TrashKind = {
  table: 'documents',
  list: 'documents',
  announcedAs: 'documents',
  along: contentsOf,
  items: (db, workspaceId) =>
    db.many<TrashItem>(sql`
      with trash as (
        select id, name, deleted_at, deleted_with from documents
        where workspace_id = ${workspaceId} and deleted_at is not null)
      select folder.id, folder.name, folder.deleted_at, count(*) - 1 as contains
      from trash folder join trash inside on inside.deleted_with = folder.id
      where folder.deleted_with = folder.id
      group by folder.id, folder.name, folder.deleted_at
      order by folder.deleted_at desc, folder.id desc`),

  async restore(db, id) {
    return db.ids(sql`
      update documents set deleted_at = null, deleted_by = null, deleted_with = null
      where id = any(${await wentWith(db, id)}) returning id`);
  },

  async purge(db, id) {
    const ids = await wentWith(db, id);
    await db.run(sql`delete from documents where id = any(${ids})`);
    await forgetItems(db, 'documents', ids);
    return ids;
  },
};

/** A document in the trash and what lies below it there since the same deletion. */
async function wentWith(db: Database, id: number): Promise<number[]> {
  await lockTree(db, id);
  return db.ids(sql`
    select id from documents
    where id = any(${await subtreeOf(db, id)}) and deleted_at is not null
      and deleted_with = (select deleted_with from documents where id = ${id})`);
}
