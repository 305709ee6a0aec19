import { isoDay } from '../../src/records/days';
import {
  porUrgencia,
  type Task,
  type TasksByUrgency,
  ULTIMO_DIA,
  type Urgencia,
  urgenciaDeFecha,
} from '../../src/records/task';
import { fitsAnswer } from '../answers';
import type { Database } from '../database/database';
import { type SqlText, sql } from '../database/sql';
import { refuse } from '../refusal';
import { type Tie, withTie } from '../tools/ties';
import { relationsOf } from './relations';

/** Tasks that are neither done nor cancelled. Written as the index over them has it. */
export const isOpen = sql`tasks.deleted_at is null and tasks.status in ('pending', 'wip')`;

export const byDueDate = sql`tasks.due_date nulls last, tasks.id`;

/** Letters of each description in a list that has no room for them all: guests write in it, too. */
const BEGINNING = 1000;

export interface Choice {
  where: SqlText;
  order?: SqlText;
  limit?: number;
  offset?: number;
  /** The day that urgencies are counted from. */
  today?: string | undefined;
}

export async function listTasks(
  db: Database,
  { where, order = byDueDate, limit = 10_000, offset = 0, today = isoDay() }: Choice,
): Promise<Task[]> {
  const asked = sql`
    from tasks
    left join meetings on meetings.id = source_meeting_id and meetings.deleted_at is null
    where ${where}
    order by ${order} limit ${limit} offset ${offset}`;
  const isAnswerable = await fitsAnswer(db, sql`select octet_length(description) as size ${asked}`);
  const descriptions = isAnswerable
    ? sql`description`
    : sql`left(description, ${BEGINNING}) as description, length(description) > ${BEGINNING} as description_cut`;
  const rows = await db.many<Task & { outside: object; tie: Tie | null }>(sql`
    select tasks.id, tasks.workspace_id, title, ${descriptions}, status, backlog, urgent, due_date,
      start_date, end_date, remind_time, wip_since,
      coalesce(closed_on, (completed_at at time zone 'UTC')::date) as date,
      completed_at, tasks.created_at, tasks.updated_at, assignee_entity_id, owner, plan_bucket,
      plan_snooze_until, action_clarity, source_type, meetings.id as source_meeting_id,
      meetings.name as source_meeting_name, source_date, outside,
      exists (
        select 1 from action_items where task_id = tasks.id and accepted and relevance = 'key') as clave,
      case when outside <> '{}' then (
        select row_to_json(outside_ties) from outside_ties where task_id = tasks.id) end as tie
    ${asked}`);
  const related = await relationsOf(
    db,
    'task',
    rows.map(({ id }) => id),
  );
  return rows.map(({ outside, tie, ...task }) => {
    const urgency = urgenciaDeFecha(task.due_date, today) ?? 'sin_fecha';
    const related_entities = { ...related.get(task.id), ...outside };
    return withTie({ ...task, urgency, related_entities }, tie);
  });
}

export async function readTask(db: Database, id: number): Promise<Task> {
  const [task] = await listTasks(db, { where: sql`tasks.id = ${id}`, limit: 1 });
  return task ?? refuse(404, 'La tarea no existe o ya no está.');
}

export function grouped(tasks: Task[]): { tasks: TasksByUrgency } {
  return { tasks: { flat: tasks, byUrgency: porUrgencia(tasks) } };
}

/** Whether a task has an urgency, by the days that `urgenciaDeFecha` goes by. */
export function hasUrgency(urgency: Urgencia, today: string): SqlText {
  const days = sql`(tasks.due_date - ${today}::date)`;
  const last = ULTIMO_DIA[urgency];
  const others = Object.values(ULTIMO_DIA).filter((day) => day !== null);
  if (last === null) return sql`(tasks.due_date is null or ${days} > ${Math.max(...others)})`;
  const nearer = Math.max(...others.filter((day) => day < last));
  const isFirst = !Number.isFinite(nearer);
  return isFirst ? sql`${days} <= ${last}` : sql`${days} between ${nearer + 1} and ${last}`;
}
