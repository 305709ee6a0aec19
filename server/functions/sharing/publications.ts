import { randomBytes } from 'node:crypto';
import { z } from 'zod';
import type { Publicacion, Publicado } from '../../../src/records/sharing';
import type { Database } from '../../database/database';
import { column, sql } from '../../database/sql';
import { serverFunction } from '../../frame';
import { inWorkspace, itemId } from '../../input';
import { refuse } from '../../refusal';
import { can, canWith } from '../../rights';
import { displayName } from '../../sharing/things';

const tables = { document: 'documents', meeting: 'meetings' } as const;
const item = { kind: z.enum(['document', 'meeting']), id: itemId };
type Item = { kind: keyof typeof tables; id: number };

/** What anybody with its link may read. */
export const managePublications = serverFunction({
  name: 'manage-publications',
  input: z.discriminatedUnion('action', [
    inWorkspace.extend({ action: z.literal('list') }),
    z.object({ action: z.enum(['get', 'unpublish']), ...item }),
    z.object({ action: z.literal('publish'), ...item, include_tree: z.boolean().optional() }),
  ]),
  right: (input) =>
    input.action === 'list'
      ? can('read', input.workspace_id)
      : canWith('write', tables[input.kind], input.id),
  async run({ db, workspaceId, input }) {
    switch (input.action) {
      case 'list':
        return published(db, workspaceId);
      case 'publish':
        await publish(db, workspaceId, input);
        break;
      case 'unpublish':
        await db.run(sql`update publications set is_public = false where ${isOf(input)}`);
    }
    return publicationOf(db, input);
  },
});

const isOf = ({ kind, id }: Item) => sql`kind = ${kind} and item_id = ${id}`;

function publicationOf(db: Database, { kind, id }: Item): Promise<Publicacion> {
  return db.one(sql`
    select slug, coalesce(is_public, false) as is_public,
      coalesce(include_tree, false) as include_tree, ${displayName(sql`item.created_by`)} as propietario
    from ${column(tables[kind])} item
    left join publications on kind = ${kind} and item_id = item.id
    where item.id = ${id}`);
}

/** The link can't be guessed, and is the same one when something is published again. */
async function publish(
  db: Database,
  workspaceId: string,
  { kind, id, include_tree: tree }: Item & { include_tree?: boolean | undefined },
): Promise<void> {
  const isThere = await db.maybe(sql`
    select 1 from ${kind === 'document' ? sql`documents` : sql`meetings`}
    where id = ${id} and deleted_at is null`);
  if (!isThere) refuse(404, 'No existe o ya no está.');
  const slug = randomBytes(12).toString('base64url');
  await db.run(sql`
    insert into publications (kind, item_id, workspace_id, slug, include_tree)
    values (${kind}, ${id}, ${workspaceId}, ${slug}, ${tree ?? false})
    on conflict (kind, item_id) do update set is_public = true, workspace_id = excluded.workspace_id,
      include_tree = coalesce(${tree ?? null}, publications.include_tree)`);
}

function published(db: Database, workspaceId: string): Promise<Publicado[]> {
  return db.many(sql`
    select kind, item_id as id, slug, coalesce(documents.name, meetings.name) as name
    from publications
    left join documents on kind = 'document' and documents.id = item_id
    left join meetings on kind = 'meeting' and meetings.id = item_id
    where publications.workspace_id = ${workspaceId} and is_public
      and (documents.id is not null and documents.deleted_at is null
        or meetings.id is not null and meetings.deleted_at is null)
    order by kind, publications.created_at desc`);
}
