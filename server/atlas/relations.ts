import type { EntityRelation, RelationType } from '../../src/records/atlas';
import type { Database } from '../database/database';
import { join, type SqlText, sql } from '../database/sql';

export const relationFields = sql`id, from_entity_id, to_entity_id, relation_type`;

/** The saved relations of a workspace, or some of them, whose two ends are there. */
export function listRelations(
  db: Database,
  workspaceId: string,
  { entityId, ids }: { entityId?: number; ids?: readonly number[] | undefined } = {},
): Promise<EntityRelation[]> {
  const some: SqlText[] = [
    ...(entityId ? [sql`and ${entityId} in (from_entity_id, to_entity_id)`] : []),
    ...(ids ? [sql`and id = any(${ids})`] : []),
  ];
  return db.many<EntityRelation>(sql`
    select ${relationFields} from entity_relations
    where workspace_id = ${workspaceId} ${join(some, ' ')} and not exists (
      select 1 from knowledge_entities
      where knowledge_entities.id in (from_entity_id, to_entity_id) and deleted_at is not null)
    order by id`);
}

export interface Ends {
  from: number;
  to: number;
}

const isBetween = ({ from, to }: Ends) =>
  sql`(from_entity_id, to_entity_id) in ((${from}, ${to}), (${to}, ${from}))`;

/** What is saved between two entities, whichever way it runs. The older row tells its direction. */
export const relationsBetween = (
  db: Database,
  workspaceId: string,
  ends: Ends,
): Promise<EntityRelation[]> =>
  db.many<EntityRelation>(sql`
    select ${relationFields} from entity_relations
    where workspace_id = ${workspaceId} and ${isBetween(ends)} order by id`);

export const removeRelations = (db: Database, workspaceId: string, ends: Ends): Promise<number[]> =>
  db.ids(sql`
    delete from entity_relations where workspace_id = ${workspaceId} and ${isBetween(ends)}
    returning id`);

/**
 * Two entities are related in one way, which takes the place of any other. That somebody provides to a
 * client is stored in both directions, the provider's first. `replaced` are the rows that are gone.
 */
export async function saveRelation(
  db: Database,
  workspaceId: string,
  { from, to }: Ends,
  type: RelationType,
): Promise<{ relations: EntityRelation[]; replaced: number[] }> {
  // Whoever saves the opposite at the same moment comes after this.
  await db.run(sql`
    select id from knowledge_entities where id = ${Math.min(from, to)} for no key update`);
  const replaced = await db.ids(sql`
    delete from entity_relations where from_entity_id = ${to} and to_entity_id = ${from}
    returning id`);
  const save = (one: number, other: number) =>
    db.one<EntityRelation>(sql`
      insert into entity_relations (workspace_id, from_entity_id, to_entity_id, relation_type)
      values (${workspaceId}, ${one}, ${other}, ${type})
      on conflict (from_entity_id, to_entity_id) do update set relation_type = excluded.relation_type
      returning ${relationFields}`);
  const saved = await save(from, to);
  const relations = type === 'client' ? [saved, await save(to, from)] : [saved];
  return { relations, replaced };
}
