import { z } from 'zod';
import { mergePlainText } from '../../src/records/mergeContents';
import { type TaskStatus, taskStatuses } from '../../src/records/task';
import { requireEntities } from '../atlas/entities';
import type { Database } from '../database/database';
import { assignments, type SqlText, sql } from '../database/sql';
import { itemId, text } from '../input';
import { refuse } from '../refusal';
import { noteBroughtFiles } from '../storage/named';
import { isOurs, requireOurs } from '../tools/ties';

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
    /** Where a task goes back to work that had begun before. */
    wip_since: z.iso.datetime({ offset: true }).nullable(),
    /** Today, where the change is made: a task that it closes is filed under that day. */
    local_date: z.iso.date(),
  })
  .partial();
export type TaskFields = z.infer<typeof taskFields>;

/** Beside a description, the one that it grew from: what somebody else wrote in it since stays. */
export const descriptionBase = z.object({ description_base: text.nullish() });

export async function withOthersWords(
  db: Database,
  id: number,
  {
    description_base: base,
    ...fields
  }: TaskFields & { deleted?: boolean | undefined } & z.infer<typeof descriptionBase>,
): Promise<Omit<typeof fields, 'description_base'>> {
  const { description } = fields;
  if (base === undefined || description === undefined) return fields;
  const now = await db.maybe<{ description: string | null }>(
    sql`select description from tasks where id = ${id} for update`,
  );
  return { ...fields, description: joinedDescription(base, now?.description, description) };
}

/** A description may name stored files, whoever writes it. */
export async function noteFilesOfTask(
  db: Database,
  id: number,
  by: { userId: string; workspaceId: string },
  now: Description,
): Promise<void> {
  const task = await db.maybe<{ description: string | null }>(
    sql`select description from tasks where id = ${id}`,
  );
  await noteBroughtFiles(db, { type: 'task', id }, by, { before: task?.description, now });
}

type Description = string | null | undefined;

/** What two people made of one description, each without the other. */
export const joinedDescription = (base: Description, one: Description, other: Description) =>
  mergePlainText(other ?? '', base ?? '', one ?? '') || null;

/** How far a new task may be from its beginning. */
export const initialState = z.object({
  status: z.enum(['pending', 'wip']).optional(),
  backlog: z.boolean().optional(),
});

/** Only what is given changes. What an outside tool alone decides is refused. */
export async function changeTask(
  db: Database,
  workspaceId: string,
  id: number,
  { deleted, ...fields }: TaskFields & { deleted?: boolean | undefined },
): Promise<void> {
  if (fields.assignee_entity_id) {
    await requireEntities(db, workspaceId, [fields.assignee_entity_id]);
  }
  const deletion =
    deleted === undefined ? sql`` : sql`, deleted_at = ${deleted ? sql`now()` : null}`;
  const stillThere = deleted === undefined ? sql`and deleted_at is null` : sql``;
  const changed = await db.run(sql`
    update tasks set ${taskChanges(fields)} ${movedSpan(fields)} ${deletion}
    where id = ${id} and workspace_id = ${workspaceId} ${stillThere} and ${isOurs}`);
  if (changed) return;
  await requireOurs(db, id);
  refuse(404, 'La tarea no existe o ya no está.');
}

/** The columns that change with these fields. */
export const taskChanges = ({
  status,
  local_date: today,
  wip_since: since,
  ...written
}: TaskFields): SqlText =>
  assignments({
    ...written,
    ...(status ? statusFields(status, today, since) : {}),
    updated_at: sql`now()`,
  });

/** A task that is due later is also begun later, by as many days. */
const movedSpan = ({ due_date: due, start_date, end_date }: TaskFields): SqlText =>
  due && start_date === undefined && end_date === undefined
    ? sql`, start_date = start_date + coalesce(${due}::date - due_date, 0),
        end_date = end_date + coalesce(${due}::date - due_date, 0)`
    : sql``;

/** A status with the moments that go with it: when work began, and when the task was closed. */
function statusFields(
  status: TaskStatus,
  today: string | null = null,
  since: string | null = null,
): Record<string, unknown> {
  const isClosed = status === 'completed' || status === 'cancelled';
  return {
    status,
    wip_since:
      status === 'wip' ? sql`coalesce(wip_since, least(${since}::timestamptz, now()))` : null,
    completed_at: isClosed ? sql`coalesce(completed_at, now())` : null,
    closed_on: isClosed
      ? sql`case when completed_at is null then ${today}::date else closed_on end`
      : null,
  };
}
