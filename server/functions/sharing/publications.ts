import { z } from 'zod';
import type { Publicado } from '../../../src/records/sharing';
import type { Database } from '../../database/database';
import { sql } from '../../database/sql';
import { serverFunction } from '../../frame';
import { inWorkspace, itemId } from '../../input';
import { can, canWith } from '../../rights';
import { publicationOf, publish, publishedTables, unpublish } from '../../sharing/publishing';

const item = { kind: z.enum(['document', 'meeting', 'artifact']), id: itemId };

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
      : canWith('write', publishedTables[input.kind], input.id),
  async run({ db, workspaceId, input }) {
    switch (input.action) {
      case 'list':
        return published(db, workspaceId);
      case 'publish':
        await publish(db, workspaceId, input);
        break;
      case 'unpublish':
        await unpublish(db, input);
    }
    return publicationOf(db, input);
  },
});

function published(db: Database, workspaceId: string): Promise<Publicado[]> {
  return db.many(sql`
    select kind, item_id as id, slug, 
      coalesce(documents.name, meetings.name, artifacts.name) as name
    from publications
    left join documents on kind = 'document' and documents.id = item_id
    left join meetings on kind = 'meeting' and meetings.id = item_id
    left join artifacts on kind = 'artifact' and artifacts.id = item_id
    where publications.workspace_id = ${workspaceId} and is_public
      and (documents.id is not null and documents.deleted_at is null
        or meetings.id is not null and meetings.deleted_at is null
        or artifacts.id is not null)
    order by kind, publications.created_at desc`);
}
