import { randomBytes } from 'node:crypto';
import type { ClaseDePublicacion, Publicacion } from '../../src/records/sharing';
import type { Database } from '../database/database';
import { column, sql } from '../database/sql';
import { refuse } from '../refusal';
import { displayName } from './things';

/** What can be published, with its table. */
export const publishedTables = {
  document: 'documents',
  meeting: 'meetings',
  artifact: 'artifacts',
} as const satisfies Record<ClaseDePublicacion, string>;

interface Item {
  kind: ClaseDePublicacion;
  id: number;
}

const isOf = ({ kind, id }: Item) => sql`kind = ${kind} and item_id = ${id}`;

export function publicationOf(db: Database, { kind, id }: Item): Promise<Publicacion> {
  return db.one(sql`
    select slug, coalesce(is_public, false) as is_public,
      coalesce(include_tree, false) as include_tree, ${displayName(sql`item.created_by`)} as propietario
    from ${column(publishedTables[kind])} item
    left join publications on kind = ${kind} and item_id = item.id
    where item.id = ${id}`);
}

/** The link can't be guessed, and is the same one when something is published again. */
export async function publish(
  db: Database,
  workspaceId: string,
  { kind, id, include_tree: tree }: Item & { include_tree?: boolean | undefined },
): Promise<void> {
  // An artifact is never in the trash.
  const isOut = kind === 'artifact' ? sql`` : sql`and deleted_at is null`;
  const isThere = await db.maybe(
    sql`select 1 from ${column(publishedTables[kind])} where id = ${id} ${isOut}`,
  );
  if (!isThere) refuse(404, 'No existe o ya no está.');
  const slug = randomBytes(12).toString('base64url');
  await db.run(sql`
    insert into publications (kind, item_id, workspace_id, slug, include_tree)
    values (${kind}, ${id}, ${workspaceId}, ${slug}, ${tree ?? false})
    on conflict (kind, item_id) do update set is_public = true, workspace_id = excluded.workspace_id,
      include_tree = coalesce(${tree ?? null}, publications.include_tree)`);
}

export async function unpublish(db: Database, item: Item): Promise<void> {
  await db.run(sql`update publications set is_public = false where ${isOf(item)}`);
}
