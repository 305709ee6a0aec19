import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { assetPathOf } from './names';

/**
 * A file goes to another workspace with what shows it and keeps its address, whose folder then names the
 * workspace that it came from. Where something that stayed shows it too, it is lent.
 */

/** Of these addresses, those of a workspace's files. */
export async function filesOf(
  db: Database,
  workspaceId: string,
  addresses: readonly string[],
): Promise<string[]> {
  const paths = addresses.map((address) => assetPathOf(address));
  const found = await db.many<{ path: string }>(sql`
    select path from unnest(${paths}::text[]) as path
    left join stored_objects using (path)
    where coalesce(bucket, 'editor-assets') = 'editor-assets'
      and coalesce(workspace_id::text, split_part(path, '/', 1)) = ${workspaceId}
    union
    select path from lent_files where workspace_id = ${workspaceId} and path = any(${paths})`);
  const own = new Set(found.map(({ path }) => path));
  return addresses.filter((_, index) => own.has(paths[index] ?? ''));
}

/** The workspaces that have any of these files. */
export async function workspacesWith(
  db: Database,
  addresses: readonly string[],
): Promise<string[]> {
  const paths = addresses.map((address) => assetPathOf(address));
  const found = await db.many<{ workspace_id: string }>(sql`
    select workspace_id from stored_objects
    where bucket = 'editor-assets' and path = any(${paths}) and workspace_id is not null
    union
    select workspace_id from lent_files where path = any(${paths})`);
  return found.map(({ workspace_id }) => workspace_id);
}

/** Files go along to another workspace. Those that are still shown where they were stay there too. */
export async function passOn(
  db: Database,
  { paths, staying, from, to }: { paths: string[]; staying: string[]; from: string; to: string },
): Promise<void> {
  const isLeaving = sql`path = any(${paths}) and path <> all(${staying}) and workspace_id = ${from}`;
  await db.run(sql`
    update stored_objects set workspace_id = ${to} where bucket = 'editor-assets' and ${isLeaving}`);
  await db.run(sql`delete from lent_files where ${isLeaving}`);
  await lend(db, paths, to);
  await forgetOwn(db);
}

/** A workspace sees these files, too. */
export async function lend(
  db: Database,
  paths: readonly string[],
  workspaceId: string,
): Promise<void> {
  if (paths.length === 0) return;
  await db.run(sql`
    insert into lent_files (path, workspace_id)
    select path, ${workspaceId} from stored_objects
    where bucket = 'editor-assets' and path = any(${paths})
    on conflict do nothing`);
}

/** Workspaces let go of their files, or of some: each goes to another workspace that shows it, if any. */
export async function handOn(
  db: Database,
  gone: readonly string[],
  paths: readonly string[] | null = null,
): Promise<void> {
  const those = paths ? sql`and path = any(${paths})` : sql``;
  await db.run(sql`delete from lent_files where workspace_id = any(${gone}) ${those}`);
  await db.run(sql`
    update stored_objects set workspace_id = heir.id
    from (select path as lent, min(workspace_id::text)::uuid as id from lent_files group by path) heir
    where bucket = 'editor-assets' and path = lent and workspace_id = any(${gone}) ${those}`);
  await forgetOwn(db);
}

/** Removes files from a workspace, and for good if no other one shows them. */
export async function removeFiles(
  db: Database,
  workspaceId: string,
  paths: readonly string[],
): Promise<void> {
  await handOn(db, [workspaceId], paths);
  await db.run(sql`
    delete from stored_objects
    where bucket = 'editor-assets' and workspace_id = ${workspaceId} and path = any(${paths})`);
}

/** Nobody lends a file to themselves. */
async function forgetOwn(db: Database): Promise<void> {
  await db.run(sql`
    delete from lent_files using stored_objects kept
    where kept.path = lent_files.path and kept.workspace_id = lent_files.workspace_id`);
}
