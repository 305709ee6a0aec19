import type { Task } from '../../src/records/task';
import type { Database } from '../database/database';
import { type SqlText, sql } from '../database/sql';
import { allows, can } from '../rights';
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

function receivedTasks(db: Database, workspaceId: string, userId: string): Promise<number[]> {
  return db.ids(sql`
    with mine as (
      select id from atlas_guests join knowledge_entities on id = entity_id
      where user_id = ${userId} and lands_in = ${workspaceId} and workspace_id <> ${workspaceId})
    select task_id as id from task_entities join mine on id = entity_id
    union
    select tasks.id from tasks join mine on mine.id = assignee_entity_id`);
}
