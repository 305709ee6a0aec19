import { claveSinAcentos } from '../../../src/records/names';
import type { Database } from '../../database/database';
import { sql } from '../../database/sql';
import { refuse } from '../../refusal';
import { dayIn, zoneOfRecap } from '../day';
import type { Target } from './entities';

export interface Deciding {
  workspaceId: string;
  userId: string;
}

interface Item {
  id: number;
  meeting_id: number;
  title: string;
  accepted: boolean;
  task_id: number | null;
  made_task: boolean;
}

/** Makes a task of a proposal, once, whoever else confirms it at the same moment. Answers the task. */
export async function acceptItem(
  db: Database,
  { workspaceId, userId }: Deciding,
  itemId: number,
  isDone: boolean,
): Promise<number> {
  const item = await itemToChange(db, itemId);
  const task = await db.maybe<{ id: number }>(sql`
    update tasks set deleted_at = null, updated_at = now() ${isDone ? DONE : item.accepted ? sql`` : OPEN}
    where id = ${item.task_id} and (deleted_at is null or ${!item.accepted}) returning id`);
  const taskId = task?.id ?? (await makeTask(db, { workspaceId, userId }, item, isDone));
  await db.run(sql`
    update action_items set accepted = true, discarded = false, task_id = ${taskId},
      made_task = ${task ? item.made_task : true}
    where id = ${item.id}`);
  return taskId;
}

const DONE = sql`, status = 'completed', completed_at = coalesce(completed_at, now())`;
/** It may have been confirmed as done before. */
const OPEN = sql`, milestone = false, status = case when milestone then 'pending' else status end,
  completed_at = case when milestone then null else completed_at end`;

/** What was already done when somebody confirmed it goes down in the history at once. */
async function makeTask(
  db: Database,
  { workspaceId, userId }: Deciding,
  item: Item,
  isDone: boolean,
): Promise<number> {
  const { date } = await db.one<{ date: string }>(
    sql`select date from meetings where id = ${item.meeting_id}`,
  );
  const day = dayIn(await zoneOfRecap(db, item.meeting_id), date);
  const { id } = await db.one<{ id: number }>(sql`
    insert into tasks (workspace_id, created_by, title, due_date, remind_time, action_clarity,
      source_type, source_meeting_id, source_date, milestone, status, completed_at, assignee_entity_id)
    select ${workspaceId}, ${userId}, item.title, due_date, remind_time, clarity,
      ${isDone ? 'recap_hito' : 'recap'}, meeting_id, ${day}::date,
      ${isDone}, ${isDone ? 'completed' : 'pending'}, ${isDone ? sql`now()` : null}::timestamptz,
      (select entity_id from action_item_entities join knowledge_entities on id = entity_id
        where item_id = item.id and type = 'person' and deleted_at is null order by place limit 1)
    from action_items item where item.id = ${item.id} returning id`);
  await db.run(sql`
    insert into task_entities (task_id, entity_id)
    select ${id}::bigint, entity_id from action_item_entities where item_id = ${item.id}`);
  return id;
}

/** Back among the proposals, also what somebody discarded. The task keeps its comments for when it is confirmed again. */
export async function unacceptItem(db: Database, { itemId, taskId }: Target): Promise<void> {
  const item = itemId === null ? await proposalOf(db, taskId) : await itemToChange(db, itemId);
  if (item.made_task) {
    await db.run(sql`
      with task as (
        update tasks set deleted_at = now(), updated_at = now() where id = ${item.task_id}
        returning due_date, remind_time)
      update action_items set due_date = task.due_date, remind_time = task.remind_time
      from task where action_items.id = ${item.id}`);
  }
  await db.run(sql`
    update action_items set accepted = false, discarded = false, task_id = ${item.made_task ? item.task_id : null}
    where id = ${item.id}`);
}

/** A task that was written down for the recap becomes a proposal of it. */
async function proposalOf(db: Database, taskId: number | null): Promise<Item> {
  const task = await db.maybe<{ title: string; meeting_id: number | null }>(sql`
    select title, source_meeting_id as meeting_id from tasks where id = ${taskId}`);
  if (!task?.meeting_id) return refuse(404, 'Esa propuesta ya no está.');
  const { id } = await db.one<{ id: number }>(sql`
    insert into action_items (meeting_id, title, title_key, accepted, task_id, made_task)
    values (${task.meeting_id}, ${task.title}, ${claveSinAcentos(task.title)}, true, ${taskId}, true)
    on conflict (meeting_id, title_key) do update
      set task_id = excluded.task_id, made_task = true, accepted = true, discarded = false
    returning id`);
  await db.run(sql`
    insert into action_item_entities (item_id, entity_id, place)
    select ${id}::bigint, entity_id, row_number() over (order by entity_id)
    from task_entities where task_id = ${taskId} on conflict do nothing`);
  return itemToChange(db, id);
}

/** It isn't found again either. */
export async function discardItem(db: Database, itemId: number): Promise<void> {
  const item = await itemToChange(db, itemId);
  if (item.accepted && item.made_task) {
    await db.run(sql`update tasks set deleted_at = now() where id = ${item.task_id}`);
  }
  await db.run(
    sql`update action_items set discarded = true, accepted = false where id = ${itemId}`,
  );
}

async function itemToChange(db: Database, id: number): Promise<Item> {
  const item = await db.maybe<Item>(sql`
    select id, meeting_id, title, accepted, task_id, made_task from action_items
    where id = ${id} for update`);
  return item ?? refuse(404, 'Esa propuesta ya no está.');
}
