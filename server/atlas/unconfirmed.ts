import type { Database } from '../database/database';
import { type SqlText, sql } from '../database/sql';

/** Mentions from which on a name is likely to be somebody or something real. */
const PROBABLE = 3;

/** Names that come back in several recaps and that nobody has dismissed. */
const recurring = (workspaceId: string): SqlText => sql`
  select found.name_key, mode() within group (order by type) as type,
    mode() within group (order by found.name) as name, count(*)::integer as count
  from meeting_names found join meetings on meetings.id = meeting_id
  where meetings.workspace_id = ${workspaceId} and meetings.deleted_at is null
    and not exists (
      select 1 from dismissed_entity_names dismissed
      where dismissed.workspace_id = ${workspaceId} and dismissed.name_key = found.name_key)
  group by found.name_key having count(*) > 1`;

/** Those that nobody has saved yet. */
export const suggestedNames = (db: Database, workspaceId: string) =>
  db.many<{ type: string; name: string; count: number }>(sql`
    select type, name, count from (${recurring(workspaceId)}) as found
    where not exists (
      select 1 from knowledge_entities entity
      where entity.workspace_id = ${workspaceId} and deleted_at is null
        and confianza = 'confirmada'
        and (entity.name_key = found.name_key or found.name_key = any(alias_keys)))
    order by count desc, name_key limit 50`);

/**
 * Puts the names that come back into the atlas, as unconfirmed, and ties them to their recaps. One that somebody
 * deleted stays away.
 */
export async function inferEntities(db: Database, workspaceId: string): Promise<void> {
  await db.run(sql`
    insert into knowledge_entities
      (workspace_id, canonical_name, name_key, type, confianza, evidencia, probable)
    select ${workspaceId}::uuid, name, name_key, type, 'sombra', count, count >= ${PROBABLE}
    from (${recurring(workspaceId)}) as found
    where not exists (
      select 1 from knowledge_entities entity
      where entity.workspace_id = ${workspaceId}
        and (entity.name_key = found.name_key or found.name_key = any(alias_keys)))
    on conflict do nothing`);
  await db.run(sql`
    update knowledge_entities entity
    set evidencia = count, probable = count >= ${PROBABLE}, updated_at = now()
    from (${recurring(workspaceId)}) as found
    where workspace_id = ${workspaceId} and deleted_at is null and confianza = 'sombra'
      and entity.name_key = found.name_key and evidencia <> count`);
  await db.run(sql`
    insert into meeting_entities (meeting_id, entity_id)
    select meeting_id, entity.id
    from meeting_names found join meetings on meetings.id = meeting_id
    join knowledge_entities entity
      on entity.workspace_id = meetings.workspace_id and entity.name_key = found.name_key
    where meetings.workspace_id = ${workspaceId} and entity.deleted_at is null
      and confianza = 'sombra'
      and found.name_key in (select name_key from (${recurring(workspaceId)}) as again)
    on conflict do nothing`);
}

/** Somebody said that the name is nothing for the atlas. */
export const forgetUnconfirmed = (db: Database, workspaceId: string, key: string) =>
  db.ids(sql`
    delete from knowledge_entities
    where workspace_id = ${workspaceId} and name_key = ${key} and confianza = 'sombra'
    returning id`);
