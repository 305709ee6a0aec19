import { z } from 'zod';
import { type TaskStatus, taskStatuses } from '../../src/records/task';
import { requireEntities } from '../atlas/entities';
import type { Database } from '../database/database';
import { assignments, sql } from '../database/sql';
import { itemId, text } from '../input';
import { refuse } from '../refusal';

/** An emptied date field sends an empty text. */
export const day = z.preprocess((value) => (value === '' ? null : value), z.iso.date().nullable());

export const title = text.pipe(z.string().trim().min(1, 'Falta el título.').max(2000));

const remindTime = z.preprocess(
  (value) => (value === '' ? null : value),
  z
    .string()
    .regex(/^([01]\d|2[0-3]):[0-5]\d$/, 'No es una hora.')
    .nullable(),
);

/** What can be written in a task, apart from what it is about. */
export const taskFields = z
  .object({
    title,
    description: text.nullable(),
    status: z.enum(taskStatuses),
    backlog: z.boolean(),
    urgent: z.boolean().nullable(),
    due_date: day,
    start_date: day,
    end_date: day,
    remind_time: remindTime,
    assignee_entity_id: itemId.nullable(),
    owner: z.enum(['yo', 'otro']).nullable(),
    plan_bucket: z.enum(['critico', 'medio', 'operativa']).nullable(),
    plan_snooze_until: day,
    /** Today, where the change is made: a task that it closes is filed under that day. */
    local_date: z.iso.date(),
  })
  .partial();
export type TaskFields = z.infer<typeof taskFields>;

/** Only what is given changes. */
export async function changeTask(
  db: Database,
  workspaceId: string,
  id: number,
  {
    status,
    deleted,
    local_date: today,
    ...written
  }: TaskFields & { deleted?: boolean | undefined },
): Promise<void> {
  if (written.assignee_entity_id) {
    await requireEntities(db, workspaceId, [written.assignee_entity_id]);
  }
  const changes = assignments({
    ...written,
    ...(status ? statusFields(status, today) : {}),
    ...(deleted === undefined ? {} : { deleted_at: deleted ? sql`now()` : null }),
    updated_at: sql`now()`,
  });
  const stillThere = deleted === undefined ? sql`and deleted_at is null` : sql``;
  const changed = await db.run(sql`
    update tasks set ${changes} where id = ${id} and workspace_id = ${workspaceId} ${stillThere}`);
  if (!changed) refuse(404, 'La tarea no existe o ya no está.');
}

/** A status with the moments that go with it: when work began, and when the task was closed. */
function statusFields(status: TaskStatus, today: string | null = null): Record<string, unknown> {
  const isClosed = status === 'completed' || status === 'cancelled';
  return {
    status,
    wip_since: status === 'wip' ? sql`coalesce(wip_since, now())` : null,
    completed_at: isClosed ? sql`coalesce(completed_at, now())` : null,
    closed_on: isClosed
      ? sql`case when completed_at is null then ${today}::date else closed_on end`
      : null,
  };
}
