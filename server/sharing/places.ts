import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { requireFolder } from '../documents/tree';
import { announceChange } from '../frame';
import { refuse } from '../refusal';
import type { Services } from '../services';
import { isAbout, kinds, type Thing } from './things';

/** Whether somebody placed what a row of `access` is about, in a workspace that they still belong to. */
export const isPlaced = sql`exists (
  select from share_places place join workspace_members own using (workspace_id, user_id)
  where place.user_id = access.user_id and place.recurso = access.recurso
    and place.recurso_id = access.recurso_id)`;

interface Place {
  workspaceId: string;
  parent_document_id: number | null;
  order: number;
}

/** Puts something that reaches a person, by whatever way, where they want to have it. */
export async function place(
  db: Database,
  userId: string,
  thing: Thing,
  { workspaceId, parent_document_id: parent, order }: Place,
): Promise<void> {
  await requireFolder(db, workspaceId, parent);
  const reaches = await db.maybe(sql`
    select 1 from item_access where ${isAbout(thing)} and user_id = ${userId}`);
  if (!reaches) refuse(404, 'Eso no está compartido con vos.');
  await db.run(sql`
    insert into share_places
      (user_id, ${kinds[thing.recurso].key}, workspace_id, parent_document_id, "order")
    values (${userId}, ${thing.id}, ${workspaceId}, ${parent}, ${order})
    on conflict (user_id, recurso, recurso_id) do update set workspace_id = excluded.workspace_id,
      parent_document_id = excluded.parent_document_id, "order" = excluded."order"`);
}

/** The lists of the workspace that it went to hold more now, perhaps a whole tree. */
export function announcePlaced(services: Services, thing: Thing, workspaceId: string): void {
  announceChange(services, workspaceId, kinds[thing.recurso].announcedAs, 'INSERT', null);
}
