import { z } from 'zod';
import type { EventTask } from '../../src/records/calendar/event';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { refuse } from '../refusal';
import { isOurs } from '../tools/ties';

const GHOST = 'ghost-';

/** A task by its id, or the line of a daily note that becomes one. */
export const doneMeanwhile = z
  .union([z.string(), z.number()])
  .transform(String)
  .pipe(z.string().regex(/^(ghost-)?[1-9]\d{0,15}$/))
  .transform((id) =>
    id.startsWith(GHOST)
      ? { task: null, line: Number(id.slice(GHOST.length)) }
      : { task: Number(id), line: null },
  );
type DoneMeanwhile = z.infer<typeof doneMeanwhile>;

export async function tasksOf(
  db: Database,
  eventIds: readonly number[],
): Promise<Map<number, EventTask[]>> {
  const rows = await db.many<{ id: number; tasks: EventTask[] }>(sql`
    select event_id as id, jsonb_agg(distinct jsonb_build_object('task_id',
      coalesce(event_tasks.task_id::text, note_lines.task_id::text, ${GHOST} || line_id))) as tasks
    from event_tasks left join note_lines on note_lines.id = line_id
    where event_id = any(${eventIds}) group by event_id`);
  return new Map(rows.map(({ id, tasks }) => [id, tasks]));
}

export async function linkTask(
  db: Database,
  workspaceId: string,
  eventId: number,
  { task, line }: DoneMeanwhile,
): Promise<void> {
  const found = await db.maybe(
    task
      ? sql`select 1 from tasks where id = ${task} and workspace_id = ${workspaceId} and deleted_at is null`
      : sql`select 1 from note_lines where id = ${line} and workspace_id = ${workspaceId}`,
  );
  if (!found) refuse(404, 'La tarea no existe o ya no está.');
  await db.run(sql`
    insert into event_tasks (event_id, task_id, line_id) values (${eventId}, ${task}, ${line})
    on conflict do nothing`);
}

/** A line whose day was closed meanwhile goes by its task. */
export const unlinkTask = (db: Database, eventId: number, { task, line }: DoneMeanwhile) =>
  db.run(sql`
    delete from event_tasks where event_id = ${eventId} and (task_id = ${task} or line_id = ${line}
      or line_id in (select id from note_lines where task_id = ${task}))`);

/**
 * What is done on a day of an event goes along when that day moves, to another event where it has become one.
 * `newDay` is null for a day that stays. Answers the tasks that have another day now.
 */
export async function moveTasks(
  db: Database,
  from: number,
  to: number,
  newDay: (due: string) => string | null,
): Promise<number[]> {
  const linked = await db.many<Linked>(sql`
    select tasks.id as task, line_id as line,
      case when tasks.id is null then note_lines.due_date else tasks.due_date end as due
    from event_tasks left join note_lines on note_lines.id = line_id
    left join tasks on tasks.id = coalesce(event_tasks.task_id, note_lines.task_id)
    where event_id = ${from} and (tasks.id is null or status in ('pending', 'wip') and ${isOurs})`);
  const moved: number[] = [];
  for (const { task, line, due } of linked) {
    const day = due && newDay(due);
    if (!day) continue;
    await db.run(sql`
      update event_tasks set event_id = ${to}
      where event_id = ${from} and (task_id = ${task} or line_id = ${line})`);
    if (task) {
      await db.run(sql`update tasks set due_date = ${day}, updated_at = now() where id = ${task}`);
      moved.push(task);
    } else {
      await db.run(sql`
        update note_lines set due_date = ${day}, own_due_date = true where id = ${line}`);
    }
  }
  return moved;
}

/** For tasks of a plain event that goes from one day to another: a deadline moves only where it would be missed. */
export const dayAlong = (from: string, to: string) => (due: string) =>
  due >= from && due < to ? to : null;

interface Linked {
  task: number | null;
  line: number | null;
  due: string | null;
}
