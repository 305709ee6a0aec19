import type { Task } from '../../src/records/task';
import type { Database } from '../database/database';
import { type SqlText, sql } from '../database/sql';
import { allows, can, canWith, type Right } from '../rights';
import { type Choice, listTasks } from './list';

interface Reader {
  workspaceId: string;
  userId: string;
}

/**
 * The tasks of a workspace, with those that reach it because its reader is a person of another workspace's
 * atlas. Those can only be read.
 */
export async function listTasksIn(
  db: Database,
  reader: Reader,
  { where, ...choice }: Choice,
): Promise<Task[]> {
  const { workspaceId, userId } = reader;
  const received = await receivedTasks(db, workspaceId, userId);
  const here: SqlText =
    received.length > 0
      ? sql`(tasks.workspace_id = ${workspaceId} or tasks.id = any(${received}))`
      : sql`tasks.workspace_id = ${workspaceId}`;
  const tasks = await listTasks(db, { ...choice, where: sql`${here} and ${where}` });
  const seen = await asSeenBy(db, reader, tasks);
  return seen.map((task) =>
    task.workspace_id === workspaceId ? task : { ...task, sharedViaPerson: true, read_only: true },
  );
}

/** Whoever can only look at the workspace is told so with each task. */
export async function asSeenBy(
  db: Database,
  { workspaceId, userId }: Reader,
  tasks: Task[],
): Promise<Task[]> {
  const mayWrite = await allows(can('write', workspaceId), { db, userId });
  return mayWrite ? tasks : tasks.map((task) => ({ ...task, read_only: true }));
}

/** The right to read one task: of an own workspace, or one that the reader received like these. */
export const canSeeTask =
  (taskId: number): Right =>
  async (asked) => {
    const received = await asked.db.maybe<{ lands_in: string }>(sql`
      select lands_in from atlas_guests join tasks on tasks.id = ${taskId} and deleted_at is null
      where user_id = ${asked.userId} and lands_in is not null and (entity_id = assignee_entity_id
        or exists (
          select 1 from task_entities
          where task_id = tasks.id and task_entities.entity_id = atlas_guests.entity_id))
      limit 1`);
    return received?.lands_in ?? canWith('read', 'tasks', taskId)(asked);
  };

function receivedTasks(db: Database, workspaceId: string, userId: string): Promise<number[]> {
  return db.ids(sql`
    with mine as (
      select id from atlas_guests join knowledge_entities on id = entity_id
      where user_id = ${userId} and lands_in = ${workspaceId} and workspace_id <> ${workspaceId})
    select task_id as id from task_entities join mine on id = entity_id
    union
    select tasks.id from tasks join mine on mine.id = assignee_entity_id`);
}
