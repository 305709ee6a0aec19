import type { Database } from '../database/database';
import { column, sql } from '../database/sql';
import { refuse } from '../refusal';
import type { Services } from '../services';
import { type Cargo, cargoOf, looseWhatStayed, MOVED_TABLES } from './cargo';
import { moveFiles } from './files';
import { cutTies, tieToAtlas } from './ties';

interface Move {
  table: 'documents' | 'meetings' | 'web_clips';
  id: number;
  from: string;
  to: string;
  userId: string;
}

/** Moves an item to the top of another workspace, with all that belongs to it. Answers what went. */
export async function moveToWorkspace(
  db: Database,
  services: Pick<Services, 'settings'>,
  { table, id, from, to, userId }: Move,
): Promise<Cargo> {
  // Whatever else changes the tree of the workspace waits, and so does a second move of the same item.
  await db.run(sql`select id from workspaces where id = ${from} for no key update`);
  const isThere = await db.maybe(sql`
    select 1 from ${column(table)}
    where id = ${id} and workspace_id = ${from} and deleted_at is null for update`);
  if (!isThere) return refuse(404, 'No existe o ya no está.');

  const cargo = await cargoOf(db, { table, id });
  const last =
    table === 'documents'
      ? sql`, "order" = (
          select coalesce(max("order") + 1000, 0) from documents
          where workspace_id = ${to} and parent_document_id is null)`
      : sql``;
  await db.run(sql`update ${column(table)} set parent_document_id = null ${last} where id = ${id}`);
  for (const moved of MOVED_TABLES) {
    await db.run(sql`
      update ${column(moved)} set workspace_id = ${to} where id = any(${cargo[moved]})`);
  }
  // The lists of the tools that one workspace is tied to aren't there in the other.
  await db.run(sql`update tasks set outside = '{}' where id = any(${cargo.tasks})`);
  await looseWhatStayed(db, cargo, from);
  for (const kind of ['document', 'meeting', 'artifact'] as const) {
    const ids = cargo[`${kind}s`];
    await db.run(sql`
      update publications set workspace_id = ${to} where kind = ${kind} and item_id = any(${ids})`);
    await db.run(sql`
      update coedited_states set workspace_id = ${to}
      where split_part(entity_type, '_', 1) = ${kind} and entity_id = any(${ids})`);
  }
  await moveFiles(db, services, cargo, { from, to, userId });
  await tieToAtlas(db, cargo, from, to);
  await cutTies(db, cargo, to);
  return cargo;
}
