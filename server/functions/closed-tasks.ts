import { z } from 'zod';
import { taskStatuses } from '../../src/records/task';
import { sql } from '../database/sql';
import { serverFunction } from '../frame';
import { flag, inWorkspace, offset, text, upTo } from '../input';
import { can } from '../rights';
import { listTasks } from '../tasks/list';
import { asSeenBy } from '../tasks/received';

const lastClosedFirst = sql`tasks.completed_at desc, tasks.id desc`;

/** What a workspace has finished: completed and cancelled tasks, and what was written down as already done. */
export const getWorkingLog = serverFunction({
  name: 'get-working-log',
  method: 'GET',
  input: inWorkspace.extend({
    limit: upTo(1000).default(50),
    offset,
    status: z.enum(taskStatuses).optional(),
    milestones_only: flag.optional(),
  }),
  right: ({ workspace_id }) => can('read', workspace_id),
  async run({ db, user, workspaceId, input }) {
    const { limit, offset, status, milestones_only: milestones } = input;
    const where = sql`
      tasks.workspace_id = ${workspaceId} and tasks.deleted_at is null and tasks.completed_at is not null
        ${status ? sql`and tasks.status = ${status}` : sql``}
        ${milestones ? sql`and milestone` : sql``}`;
    const { total } = await db.one<{ total: number }>(
      sql`select count(*) as total from tasks where ${where}`,
    );
    const closed = await listTasks(db, { where, order: lastClosedFirst, limit, offset });
    return { items: await asSeenBy(db, { workspaceId, userId: user.id }, closed), total };
  },
});

export const getCompletedTasks = serverFunction({
  name: 'get-completed-tasks',
  method: 'GET',
  input: inWorkspace.extend({ limit: upTo(1000).default(100) }),
  right: ({ workspace_id }) => can('read', workspace_id),
  async run({ db, workspaceId, input: { limit } }) {
    const where = sql`
      tasks.workspace_id = ${workspaceId} and tasks.deleted_at is null and tasks.status = 'completed'`;
    return { tasks: await listTasks(db, { where, order: lastClosedFirst, limit }) };
  },
});

/**
 * Writes down work that is already done. `deleteExisting` replaces what was written down this way
 * before, and never a task that was worked on.
 */
export const createCompletedTasks = serverFunction({
  name: 'create-completed-tasks',
  input: inWorkspace.extend({
    tasks: z
      .array(
        z.object({
          title: text.pipe(z.string().trim().min(1)),
          description: text.nullish(),
          sourceType: z.string().nullish(),
          completedDate: z.coerce.date().nullish(),
          /** The day of that moment, where the task was done. */
          local_date: z.iso.date().nullish(),
        }),
      )
      .max(500)
      .default([]),
    deleteExisting: z.boolean().default(false),
  }),
  right: ({ workspace_id }) => can('write', workspace_id),
  async run({ db, user, workspaceId, input: { tasks, deleteExisting }, announce }) {
    if (deleteExisting) {
      const gone = await db.ids(sql`
        delete from tasks
        where workspace_id = ${workspaceId} and milestone
          and closure_id is null and source_meeting_id is null
        returning id`);
      announce('tasks', 'DELETE', gone);
    }
    const made: number[] = [];
    for (const { title, description, sourceType, completedDate, local_date: day } of tasks) {
      // An open task of this name is the same work: it stands in the log once it is completed itself.
      const row = await db.maybe<{ id: number }>(sql`
        insert into tasks
          (workspace_id, title, description, source_type, completed_at, closed_on, status, milestone,
            created_by)
        select ${workspaceId}::uuid, ${title}::text, ${description ?? null}::text,
          ${sourceType || 'manual'}::text, coalesce(${completedDate?.toISOString() ?? null}::timestamptz, now()),
          ${day ?? null}::date, 'completed', true, ${user.id}::uuid
        where not exists (
          select from tasks
          where workspace_id = ${workspaceId} and deleted_at is null
            and status in ('pending', 'wip') and title = ${title})
        returning id`);
      if (row) made.push(row.id);
    }
    announce('tasks', 'INSERT', made);
    return { created: made.length };
  },
});
