import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { assetPathOf, folderOf } from './names';

/**
 * A file goes to another workspace with what shows it and keeps its address, whose folder then names the
 * workspace that it came from.
 */

/** Of these addresses, those of a workspace's files, also of those that came from another one. */
export async function filesOf(
  db: Database,
  workspaceId: string,
  addresses: readonly string[],
): Promise<string[]> {
  const paths = addresses.map((address) => assetPathOf(address));
  const found = await db.many<{ path: string }>(sql`
    select path from stored_objects
    where bucket = 'editor-assets' and workspace_id = ${workspaceId} and path = any(${paths})`);
  const own = new Set(found.map(({ path }) => path));
  return addresses.filter((_, index) => {
    const path = paths[index] ?? '';
    return own.has(path) || folderOf(path) === workspaceId;
  });
}

/** Where else the files of a workspace's folder are by now. */
export async function workspacesWith(
  db: Database,
  folder: string,
  addresses: readonly string[],
): Promise<string[]> {
  const paths = addresses.map((address) => assetPathOf(address));
  const found = await db.many<{ workspace_id: string }>(sql`
    select distinct workspace_id from stored_objects
    where bucket = 'editor-assets' and path = any(${paths}) and workspace_id::text <> ${folder}`);
  return found.map(({ workspace_id }) => workspace_id);
}

/**
 * Before workspaces are deleted: files that came from another one and are still shown there, by a copy
 * of what left, return to it.
 */
export async function returnFiles(db: Database, gone: readonly string[]): Promise<void> {
  await db.run(sql`
    update stored_objects set workspace_id = home.id from workspaces home
    where workspace_id = any(${gone}) and home.id::text = split_part(path, '/', 1)
      and home.id <> all(${gone})
      and exists (
        select from document_files
        where workspace_id = home.id and path in (file_path, cropped_path)
        union all
        select from document_references join documents on documents.id = document_id
        where workspace_id = home.id and kind = 'url' and target like '%/' || path)`);
}
