import type { AnnouncedTable } from '../../src/records/kinds';
import type { Recurso } from '../../src/records/sharing';
import type { Database } from '../database/database';
import { column, type SqlText, sql } from '../database/sql';

import { refuse } from '../refusal';
import { isUuid } from '../rights';

/** Something that can be shared, with what it takes to decide about it. */
export interface Thing {
  recurso: Recurso;
  id: string;
  name: string;
  workspace_id: string;
  /** Who a board belongs to; documents and recaps are the workspace's. */
  owner_id: string | null;
}

interface Kind {
  table: string;
  /** The column that points to it in the tables of shares and places. */
  key: SqlText;
  /** What has changed in a workspace where one of these arrives. */
  announcedAs: AnnouncedTable;
}

export const kinds: Record<Recurso, Kind> = {
  document: { table: 'documents', key: column('document_id'), announcedAs: 'documents' },
  meeting: { table: 'meetings', key: column('meeting_id'), announcedAs: 'meetings' },
  board: { table: 'boards', key: column('board_id'), announcedAs: 'tasks' },
};

/** By the id that a caller names; what lies in the trash is as good as gone. */
export async function thingOf(db: Database, recurso: Recurso, id: string): Promise<Thing> {
  const isBoard = recurso === 'board';
  const isId = isBoard ? isUuid(id) : /^\d{1,15}$/.test(id);
  const found =
    isId &&
    (await db.maybe<Omit<Thing, 'recurso' | 'id'>>(
      isBoard
        ? sql`select name, workspace_id, owner_id from boards where id = ${id}`
        : sql`select name, workspace_id, null as owner_id from ${column(kinds[recurso].table)}
            where id = ${id} and deleted_at is null`,
    ));
  return found ? { recurso, id, ...found } : refuse(404, 'No existe o ya no está.');
}

/** Rows of `shares`, `share_places` or `item_access` that are about a thing. */
export const isAbout = ({ recurso, id }: Pick<Thing, 'recurso' | 'id'>): SqlText =>
  sql`recurso = ${recurso} and recurso_id = ${id}`;

/**
 * Joins what a row of such a table, by its alias, is about: name, date and workspace as `thing`. A row whose
 * thing lies in the trash drops out.
 */
export function withThing(alias: string): SqlText {
  const row = column(alias);
  return sql`join lateral (
      select name, workspace_id, created_at as date, null::uuid as owner_id
      from documents where id = ${row}.document_id and deleted_at is null
      union all
      select name, workspace_id, date, null from meetings
      where id = ${row}.meeting_id and deleted_at is null
      union all
      select name, workspace_id, created_at, owner_id from boards where id = ${row}.board_id
    ) thing on true`;
}

/** What somebody is called before others: the name they gave themselves, or else their address. */
export const displayName = (userId: SqlText): SqlText => sql`(
  select coalesce(nullif(full_name, ''), email) from users left join profiles on user_id = users.id
  where users.id = ${userId})`;
