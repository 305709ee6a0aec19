import type { Database } from '../database/database';
import { type SqlText, sql } from '../database/sql';
import { refuse } from '../refusal';
import { allows, roleIn } from '../rights';
import { canOpen } from '../sharing/rights';
import { sharedRecaps } from '../sharing/trees';
import { filesOf, workspacesWith } from './moved';
import { SHARED } from './names';

/** Which files of a workspace's folder a person may look at, by their public addresses. */
export async function visibleTo(
  db: Database,
  userId: string,
  folder: string,
  addresses: readonly string[],
): Promise<readonly string[]> {
  if (folder === SHARED) return addresses;
  const visible = new Set<string>();
  for (const workspaceId of new Set([folder, ...(await workspacesWith(db, addresses))])) {
    const there = await filesOf(db, workspaceId, addresses);
    for (const address of await shownTo(db, userId, workspaceId, there)) visible.add(address);
  }
  if (visible.size === 0 && !(await roleIn(db, userId, folder)))
    refuse(403, 'No tenés acceso a esos archivos.');
  return [...visible];
}

/** All of a workspace's files as a member, else those in its documents, recaps and screenshots that were shared. */
export async function shownTo(
  db: Database,
  userId: string,
  workspaceId: string,
  addresses: readonly string[],
): Promise<Iterable<string>> {
  if (await roleIn(db, userId, workspaceId)) return addresses;
  const documents = await db.many<{ id: number; shows: string[] }>(sql`
    with places as (
      select document_id, target as address from document_references
      where kind = 'url' and ${isShown(sql`'document'`, sql`document_id`, sql`target`)}
      union
      select document_id, unnest(array[file_url, cropped_url]) from document_files)
    select id, json_agg(address) as shows from documents join places on document_id = id
    where workspace_id::text = ${workspaceId} and address = any(${addresses})
    group by id`);
  // Other addresses in a clip come from outside.
  const clips = await db.many<{ id: number; shows: string[] }>(sql`
    select id, json_build_array(image_url) as shows from web_clips
    where workspace_id::text = ${workspaceId} and image_url = any(${addresses})`);
  const visible = new Set<string>();
  for (const [table, items] of [
    ['documents', documents],
    ['web_clips', clips],
  ] as const) {
    for (const { id, shows } of items) {
      if (!(await allows(canOpen('read', table, id), { db, userId }))) continue;
      for (const address of shows) visible.add(address);
    }
  }
  const recaps = await sharedRecaps(db, workspaceId, userId);
  const shown = await db.many<{ address: string }>(sql`
    select distinct address
    from meetings
    cross join lateral (select concat_ws(' ', notes, user_notes, summary) as text) written
    join unnest(${addresses}::text[]) as address
      on strpos(text, address) > 0
        and substr(text, strpos(text, address) + length(address), 1) !~ '[a-z0-9]'
    where id = any(${recaps}) and ${isShown(sql`'meeting'`, sql`id`, sql`address`)}`);
  for (const { address } of shown) visible.add(address);
  return visible;
}

/** No guest wrote the address there without being able to see the file. */
export const isShown = (type: SqlText, id: SqlText, address: SqlText) => sql`
  not exists (
    select from named_files
    where item_type = ${type} and item_id = ${id} and not is_shown and strpos(${address}, path) > 0)`;
