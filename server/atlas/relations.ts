import type { EntityRelation } from '../../src/records/atlas';
import type { Database } from '../database/database';
import { type SqlText, sql } from '../database/sql';

export const relationFields = sql`id, from_entity_id, to_entity_id, relation_type`;

/** The saved relations of a workspace, or of one entity, whose two ends are there. */
export function listRelations(
  db: Database,
  workspaceId: string,
  entityId?: number,
): Promise<EntityRelation[]> {
  const ofEntity: SqlText = entityId
    ? sql`and ${entityId} in (from_entity_id, to_entity_id)`
    : sql``;
  return db.many<EntityRelation>(sql`
    select ${relationFields} from entity_relations
    where workspace_id = ${workspaceId} ${ofEntity} and not exists (
      select 1 from knowledge_entities
      where knowledge_entities.id in (from_entity_id, to_entity_id) and deleted_at is not null)
    order by id`);
}
