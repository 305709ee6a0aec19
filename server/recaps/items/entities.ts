import type { EntityReference } from '../../../src/records/actionItem';
import type { EntityTypeKey } from '../../../src/records/entity';
import { requireEntities } from '../../atlas/entities';
import type { Database } from '../../database/database';
import { sql } from '../../database/sql';

/** A proposal, the task that was made of it, or both. */
export interface Target {
  itemId: number | null;
  taskId: number | null;
}

export type Named = EntityReference & { type: EntityTypeKey };

/** The entities of proposals in their places. */
export const entitiesOfItems = (db: Database, ids: readonly number[]) =>
  grouped(
    db.many<Named & { owner: number }>(sql`
      select item_id as owner, id, canonical_name, type
      from action_item_entities join knowledge_entities on id = entity_id
      where item_id = any(${ids}) and deleted_at is null order by item_id, place, id`),
  );

/** The entities of tasks: whoever is in charge first, the others in their places in the proposal. */
export const entitiesOfTasks = (db: Database, ids: readonly number[]) =>
  grouped(
    db.many<Named & { owner: number }>(sql`
      select task_entities.task_id as owner, entity.id, canonical_name, type
      from task_entities join tasks on tasks.id = task_entities.task_id
      join knowledge_entities entity on entity.id = entity_id and entity.deleted_at is null
      left join action_items item on item.task_id = task_entities.task_id
      left join action_item_entities placed
        on placed.item_id = item.id and placed.entity_id = entity.id
      where task_entities.task_id = any(${ids})
      order by 1, entity.id is distinct from assignee_entity_id, place nulls last, entity.id`),
  );

async function grouped(
  rows: Promise<(Named & { owner: number })[]>,
): Promise<Map<number, Named[]>> {
  const found = new Map<number, Named[]>();
  for (const { owner, ...entity } of await rows) {
    found.set(owner, [...(found.get(owner) ?? []), entity]);
  }
  return found;
}

async function entitiesOf(db: Database, { itemId, taskId }: Target): Promise<Named[]> {
  if (taskId !== null) return (await entitiesOfTasks(db, [taskId])).get(taskId) ?? [];
  return itemId === null ? [] : ((await entitiesOfItems(db, [itemId])).get(itemId) ?? []);
}

/** Changes the entities of one kind, of which the first is the main one. */
export async function changeEntities(
  db: Database,
  workspaceId: string,
  target: Target,
  type: EntityTypeKey,
  change: (ids: number[]) => number[],
): Promise<void> {
  const before = (await entitiesOf(db, target)).filter((entity) => entity.type === type);
  const now = [...new Set(change(before.map(({ id }) => id)))];
  await requireEntities(db, workspaceId, now);
  const { itemId, taskId } = target;
  const gone = before.map(({ id }) => id).filter((id) => !now.includes(id));
  if (itemId !== null) {
    await db.run(sql`
      delete from action_item_entities where item_id = ${itemId} and entity_id = any(${gone})`);
    await db.run(sql`
      insert into action_item_entities (item_id, entity_id, place)
      select ${itemId}::bigint, * from unnest(${now}::bigint[], ${now.map((_, place) => place)}::integer[])
      on conflict (item_id, entity_id) do update set place = excluded.place`);
  }
  if (taskId === null) return;
  await db.run(
    sql`delete from task_entities where task_id = ${taskId} and entity_id = any(${gone})`,
  );
  await db.run(sql`
    insert into task_entities (task_id, entity_id) select ${taskId}::bigint, unnest(${now}::bigint[])
    on conflict do nothing`);
  const person = type === 'person' ? sql`, assignee_entity_id = ${now[0] ?? null}` : sql``;
  await db.run(sql`update tasks set updated_at = now() ${person} where id = ${taskId}`);
}
