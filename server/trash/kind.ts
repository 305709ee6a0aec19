import type { ToldOfMerge } from '../../src/records/entity';
import type { AnnouncedTable } from '../../src/records/kinds';
import type { TrashItem, TrashList } from '../../src/records/trash';
import type { Database } from '../database/database';
import { column, type SqlText, sql } from '../database/sql';

/** How one kind of item lies in the trash, comes back from it, or goes for good. */
export interface TrashKind {
  table: string;
  /** Its list in the reply. */
  list: keyof TrashList;
  announcedAs?: AnnouncedTable;
  items(db: Database, workspaceId: string): Promise<TrashItem[]>;
  /**
   * Both answer the rows concerned: none when the item isn't in the trash. An entity may become a part of another one:
   * `told` says who sees more then, as whoever restores it heard.
   */
  restore(db: Database, id: number, userId: string, told?: ToldOfMerge): Promise<number[]>;
  purge(db: Database, id: number, userId: string): Promise<number[]>;
  /** Rows of other tables that lists show in another way once these have gone or are back. */
  along?(db: Database, rows: readonly number[]): Promise<(readonly [AnnouncedTable, number[]])[]>;
}

/** The kinds whose items lie there one by one. */
export function singleItems(
  kind: Pick<TrashKind, 'table' | 'list' | 'announcedAs'> & { name: SqlText },
): TrashKind {
  const table = column(kind.table);
  return {
    ...kind,
    items: (db, workspaceId) =>
      db.many<TrashItem>(sql`
        select id, ${kind.name} as name, deleted_at from ${table}
        where workspace_id = ${workspaceId} and deleted_at is not null
        order by deleted_at desc, id desc`),
    restore: (db, id) =>
      db.ids(sql`
        update ${table} set deleted_at = null, deleted_by = null
        where id = ${id} and deleted_at is not null returning id`),
    async purge(db, id) {
      const gone = await db.ids(
        sql`delete from ${table} where id = ${id} and deleted_at is not null returning id`,
      );
      await forgetItems(db, kind.table, gone);
      return gone;
    },
  };
}

/** Puts one item into the trash; answers whether it was still out. */
export async function discard(
  db: Database,
  table: string,
  id: number,
  userId: string,
): Promise<boolean> {
  const changed = await db.run(sql`
    update ${column(table)} set deleted_at = now(), deleted_by = ${userId}
    where id = ${id} and deleted_at is null`);
  return changed > 0;
}

/**
 * What is kept about an item under its kind, the table's name in the singular, and its id: it doesn't go
 * with the row by itself.
 */
export async function forgetItems(
  db: Database,
  table: string,
  ids: readonly number[],
): Promise<void> {
  const kind = table.replace(/(?<=s)es$|s$/, '');
  await db.run(sql`
    delete from coedited_states
    where split_part(entity_type, '_', 1) = ${kind} and entity_id = any(${ids})`);
  await db.run(sql`delete from publications where kind = ${kind} and item_id = any(${ids})`);
  await db.run(sql`delete from named_files where item_type = ${kind} and item_id = any(${ids})`);
}
