import { normalizarNombre } from '../../src/records/names';
import { inferEntities } from '../atlas/unconfirmed';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { requireStaying } from '../moving/staying';
import { newNamesIn } from './gather';
import type { RecapMaterial } from './material';

/**
 * Tags a recap with who speaks in it, and with everybody and everything of the atlas that it names. It remembers
 * the names that the atlas doesn't have. What somebody took off or dismissed stays off.
 */
export async function tagRecap(db: Database, recap: RecapMaterial): Promise<void> {
  const { id, sentences, atlas, workspace_id: workspaceId } = recap;
  await requireStaying(db, 'meetings', id, workspaceId);
  const speakers = new Set(sentences.flatMap(({ speaker }) => speaker ?? []));
  const tagged = [
    ...sentences.flatMap(({ entities }) => entities),
    ...[...speakers].flatMap((name) => atlas.of(name) ?? []),
  ];
  await db.run(sql`
    insert into meeting_entities (meeting_id, entity_id)
    select ${id}::bigint, entity.id from knowledge_entities entity
    where entity.id = any(${tagged.map((entity) => entity.id)}::bigint[]) and deleted_at is null
      and not exists (
        select 1 from dismissed_entity_names dismissed
        where dismissed.workspace_id = ${workspaceId} and dismissed.name_key = entity.name_key)
    on conflict do nothing`);

  const names = newNamesIn(sentences, atlas);
  await db.run(sql`delete from meeting_names where meeting_id = ${id}`);
  await db.run(sql`
    insert into meeting_names (meeting_id, type, name, name_key)
    select ${id}::bigint, * from unnest(
      ${names.map(({ type }) => type)}::text[],
      ${names.map(({ name }) => name)}::text[],
      ${names.map(({ name }) => normalizarNombre(name))}::text[])
    on conflict do nothing`);
  await inferEntities(db, workspaceId);
}
