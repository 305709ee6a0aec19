import { comoEstadoExterno, type ExternalStatus } from '../../src/records/outsideTools';
import { estadoDeTarea, type RelatedEntities, type TaskStatus } from '../../src/records/task';
import type { Database } from '../database/database';
import { json, type SqlText, sql } from '../database/sql';
import { projectForEpic } from './atlasProjects';
import type { Place } from './place';
import type { Field, Seen, Side } from './reconcile';
import type { Round } from './round';
import type { RemoteTask } from './tool';

/** A task here, with what is known of its counterpart. */
export interface Pair {
  id: number;
  title: string;
  description: string | null;
  due_date: string | null;
  start_date: string | null;
  status: TaskStatus;
  backlog: boolean;
  updated_at: string;
  is_deleted: boolean;
  outside: Pick<
    RelatedEntities,
    'clickup_list' | 'jira_issue' | 'estado_externo' | 'clickup_target_list_id'
  > & { jira_target_project_id?: string | null };
  external_id: string | null;
  place_id: number | null;
  /** The list or project in which it was when both sides last agreed. */
  home: string | null;
  is_apart: boolean;
  /** Its counterpart was deleted, as far as anybody knows. */
  is_gone: boolean;
  /** It changed there while it was deleted here. */
  is_unread: boolean;
  seen: Seen;
  failure: string | null;
}

/** The moment at which a task was read that has something left to be sent. */
export const UNREAD = new Date(0).toISOString();

/** The field of a task in which people say where it shall live. */
export const targetField = ({ tool }: Pick<Round, 'tool'>) =>
  tool.name === 'clickup' ? 'clickup_target_list_id' : 'jira_target_project_id';

export const pairs = (
  db: Database,
  { tool }: Pick<Round, 'tool'>,
  where: SqlText,
): Promise<Pair[]> =>
  db.many<Pair>(sql`
    select tasks.id, title, description, due_date, start_date, status, backlog, updated_at,
      deleted_at is not null as is_deleted, outside, external_id, place_id,
      home, coalesce(is_apart, false) as is_apart, coalesce(is_gone, false) as is_gone,
      coalesce(read_as is null and matched_at = ${UNREAD}, false) as is_unread,
      coalesce(seen, '{}') as seen, failure
    from tasks left join tool_tasks on task_id = tasks.id and tool = ${tool.name}
    where ${where} order by tasks.id`);

/** What a task says here. A state that was chosen out of the tool's own ones is another one, too. */
export const sideOf = (task: Pair): Side => ({
  title: task.title,
  description: task.description,
  due_date: task.due_date,
  start_date: task.start_date,
  estado: `${estadoDeTarea(task)} ${task.outside.estado_externo?.nombre ?? ''}`,
});

/** What ties a task to the place where it lives, by the names that its relations carry it under. */
export function tiesTo(
  { tool: { name: tool } }: Pick<Round, 'tool'>,
  place: Place,
  remote: RemoteTask,
  status: ExternalStatus = remote.status,
): Pair['outside'] {
  const estado_externo = comoEstadoExterno(status, tool);
  if (tool === 'clickup') {
    const { external_id: id, name, space_name } = place;
    return { estado_externo, clickup_list: { id, name, space_name: space_name ?? '' } };
  }
  const { key = '', url = '' } = remote;
  return { estado_externo, jira_issue: { key, url, project_id: place.external_id } };
}

/** Remembers how both sides put these fields, now that they agree on them. */
export function agreeing(seen: Seen, here: Side, there: Side, fields: readonly Field[]): Seen {
  const now = (side: Side) =>
    Object.fromEntries(fields.map((field) => [field, side[field] ?? null]));
  return { here: { ...seen.here, ...now(here) }, there: { ...seen.there, ...now(there) } };
}

interface Counterpart {
  taskId: number;
  place: Place;
  remote: RemoteTask;
  seen: Seen;
  /** The task as it was read: what is changed in it later will be noticed. */
  readAt: string | null;
  /** All that it says there is known here by now. */
  isRead?: boolean;
  failure?: string | null;
}

/** Writes down that a task here and one there are the same. */
export async function pair(
  db: Database,
  { workspaceId, tool }: Pick<Round, 'workspaceId' | 'tool'>,
  { taskId, place, remote, seen, readAt, isRead = false, failure = null }: Counterpart,
): Promise<void> {
  // Nor is a counterpart awaited any more that was deleted, once there is another one.
  await db.run(sql`
    delete from tool_tasks
    where task_id = ${taskId} and tool = ${tool.name} and external_id is distinct from ${remote.id}
      and (external_id is null or is_gone)`);
  await db.run(sql`
    insert into tool_tasks (workspace_id, tool, external_id, task_id, place_id, home, seen, read_as,
      matched_at, failure)
    values (${workspaceId}, ${tool.name}, ${remote.id}, ${taskId}, ${place.id}, ${place.external_id},
      ${json(seen)}, ${isRead ? remote.updated : null}, coalesce(${readAt}::timestamptz, now()),
      ${failure})
    on conflict (workspace_id, tool, external_id) do update set place_id = excluded.place_id,
      home = excluded.home, seen = excluded.seen, read_as = excluded.read_as, is_gone = false,
      matched_at = excluded.matched_at, failure = excluded.failure`);
  // Only the project of the place where it lives now stands for one.
  await db.run(sql`
    delete from task_entities using tool_places
    where task_id = ${taskId} and task_entities.entity_id = tool_places.entity_id
      and site_id = ${place.site_id} and tool_places.id <> ${place.id}
      and tool_places.entity_id is distinct from ${place.entity_id}`);
  if (place.entity_id) {
    await db.run(sql`
      insert into task_entities (task_id, entity_id) values (${taskId}, ${place.entity_id})
      on conflict do nothing`);
  }
  if (remote.epic !== undefined) await joinEpic(db, workspaceId, { taskId, place, remote });
}

/** A task leaves the project of one epic for that of the other. */
async function joinEpic(
  db: Database,
  workspaceId: string,
  { taskId, place, remote: { id, epic } }: Pick<Counterpart, 'taskId' | 'place' | 'remote'>,
): Promise<void> {
  const epicId = epic ? await projectForEpic(db, workspaceId, epic) : null;
  const isIts = sql`task_id = ${taskId} and external_id = ${id}`;
  await db.run(sql`
    delete from task_entities where task_id = ${taskId}
      and entity_id = (select epic_id from tool_tasks where ${isIts})
      and entity_id is distinct from ${epicId} and entity_id is distinct from ${place.entity_id}`);
  await db.run(sql`update tool_tasks set epic_id = ${epicId} where ${isIts}`);
  if (!epicId) return;
  await db.run(sql`
    insert into task_entities (task_id, entity_id) values (${taskId}, ${epicId})
    on conflict do nothing`);
}
