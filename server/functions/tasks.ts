import { z } from 'zod';
import { isoDay } from '../../src/records/days';
import { fechaDeUrgencia, taskStatuses, URGENCIAS } from '../../src/records/task';
import { canOpenThroughBoard } from '../boards/rights';
import { boardOf, livesOutside } from '../boards/stored';
import { requireNamedOn } from '../boards/tasks';
import type { Database } from '../database/database';
import { column, join, sql } from '../database/sql';
import { serverFunction } from '../frame';
import { inWorkspace, itemId, itemIds, offset, requestId, upTo } from '../input';
import { requireStaying } from '../moving/staying';
import { onceInTransaction } from '../once';
import { refuse } from '../refusal';
import { allows, can, canWith } from '../rights';
import {
  changeTask,
  descriptionBase,
  initialState,
  noteFilesOfTask,
  taskFields,
  title,
  withOthersWords,
} from '../tasks/changes';
import { grouped, hasUrgency, isOpen, readTask } from '../tasks/list';
import { newlyTied, tiedTo } from '../tasks/notices';
import { listTasksIn } from '../tasks/received';
import { changeRelations, link, references, relatedEntities, unlink } from '../tasks/relations';
import { changeAsGuest, createAsGuest } from '../tools/asGuest';

const localDate = z.iso.date().default(() => isoDay());
const taskId = z.object({ task_id: itemId });

export const getTasks = serverFunction({
  name: 'get-tasks',
  method: 'GET',
  input: inWorkspace.extend({
    local_date: localDate,
    status: z.enum(taskStatuses).optional(),
    urgency: z.enum(URGENCIAS).optional(),
    sourceType: z.string().optional(),
    limit: upTo(10_000).default(10_000),
    offset,
    sortBy: z
      .enum(['due_date', 'created_at', 'updated_at', 'completed_at', 'title'])
      .default('due_date'),
    sortOrder: z.enum(['asc', 'desc']).default('asc'),
  }),
  right: ({ workspace_id }) => can('read', workspace_id),
  async run({ db, user, workspaceId, input }) {
    const { status, urgency, sourceType, local_date: today, limit, offset } = input;
    const conditions = [
      status ? sql`tasks.deleted_at is null and tasks.status = ${status}` : isOpen,
    ];
    if (urgency) conditions.push(hasUrgency(urgency, today));
    if (sourceType) conditions.push(sql`source_type = ${sourceType}`);
    const direction = input.sortOrder === 'desc' ? sql`desc` : sql`asc`;
    const order = sql`tasks.${column(input.sortBy)} ${direction} nulls last, tasks.id ${direction}`;
    const where = join(conditions, ' and ');
    const reader = { workspaceId, userId: user.id };
    return grouped(await listTasksIn(db, reader, { where, order, limit, offset, today }));
  },
});

/**
 * The open tasks, as the tasks screen pulls them. What its modes would have an AI find or rate
 * isn't done here: every mode answers the same list.
 */
export const processTasks = serverFunction({
  name: 'process-tasks',
  input: inWorkspace.extend({
    mode: z.enum(['LITE', 'PULL', 'DEEP']).default('LITE'),
    local_date: localDate,
    /** Whoever groups them by their `urgency` needs no second copy of each. */
    agrupadas: z.boolean().default(true),
    /** These alone. */
    ids: itemIds.optional(),
  }),
  right: ({ workspace_id }) => can('read', workspace_id),
  transaction: false,
  async run({ db, user, workspaceId, input: { local_date: today, agrupadas, ids } }) {
    const reader = { workspaceId, userId: user.id };
    const where = ids ? sql`${isOpen} and tasks.id = any(${ids})` : isOpen;
    const flat = await listTasksIn(db, reader, { where, today });
    return agrupadas ? grouped(flat) : { tasks: { flat } };
  },
});

export const createTask = serverFunction({
  name: 'create-task',
  input: inWorkspace.extend({
    ...taskFields.pick({ description: true, owner: true, due_date: true, remind_time: true }).shape,
    ...initialState.shape,
    title,
    /** Stands for a due date where there is none. */
    urgency: z.enum(URGENCIAS).nullish(),
    related_entities: relatedEntities.nullish(),
    /** The recap that it was written down for. */
    source_meeting_id: itemId.nullish(),
  }),
  right: ({ workspace_id }) => can('write', workspace_id),
  async run({ db, services, user, outside, workspaceId, input, announce, afterCommit }) {
    const { description = null, owner = null, remind_time: remindTime = null, urgency } = input;
    const dueDate = input.due_date ?? (urgency ? fechaDeUrgencia(urgency) : null);
    const recap = await db.maybe<{ id: number }>(sql`
      select id from meetings
      where id = ${input.source_meeting_id ?? null} and workspace_id = ${workspaceId}`);
    if (recap) await requireStaying(db, 'meetings', recap.id, workspaceId);
    const source = recap ? 'recap' : (outside?.via ?? 'manual');
    const { id } = await db.one<{ id: number }>(sql`
      insert into tasks (workspace_id, title, description, owner, due_date, remind_time, created_by,
        source_type, source_meeting_id)
      values (${workspaceId}, ${input.title}, ${description}, ${owner}, ${dueDate}, ${remindTime},
        ${user.id}, ${source}, ${recap?.id ?? null})
      returning id`);
    const { status, backlog } = input;
    if (status || backlog) await changeTask(db, workspaceId, id, { status, backlog });
    await changeRelations(db, workspaceId, id, input.related_entities ?? {});
    announce('tasks', 'INSERT', [id]);
    // Its list tells how many tasks came out of it.
    if (recap) announce('meetings', 'UPDATE', [recap.id]);
    afterCommit(await newlyTied(db, services, user.id, id));
    return readTask(db, id);
  },
});

export const updateTask = serverFunction({
  name: 'update-task',
  input: taskFields.extend({
    ...taskId.shape,
    ...descriptionBase.shape,
    deleted: z.boolean().optional(),
  }),
  right: ({ task_id }) => canWith('write', 'tasks', task_id),
  async run({ db, services, user, workspaceId, input, announce, afterCommit }) {
    const { task_id: id, ...fields } = input;
    const before = await tiedTo(db, id);
    const by = { userId: user.id, workspaceId };
    if (fields.description) await noteFilesOfTask(db, id, by, fields.description);
    await changeTask(db, workspaceId, id, await withOthersWords(db, id, fields));
    if (fields.assignee_entity_id) {
      afterCommit(await newlyTied(db, services, user.id, id, before));
    }
    announce('tasks', fields.deleted ? 'DELETE' : 'UPDATE', [id]);
    return { ...(await readTask(db, id)), deleted: fields.deleted ?? false };
  },
});

/** A change by somebody who sees the task on a shared board. Deleting it and what it is about are the owner's. */
export const updateBoardTask = serverFunction({
  name: 'update-board-task',
  input: taskFields.extend({
    ...taskId.shape,
    ...descriptionBase.shape,
    board_id: z.string(),
    deleted: z.boolean().optional(),
    request_id: requestId,
  }),
  right: ({ board_id, task_id }) => canOpenThroughBoard('write', board_id, task_id),
  transaction: false,
  async run({ db, services, user, workspaceId, input, announce }) {
    const { task_id: id, board_id: _, deleted, request_id, ...fields } = input;
    if (deleted) refuse(403, 'Una tarea de un tablero compartido la elimina su dueño.');
    const { assignee_entity_id: person } = fields;
    if (person && !(await allows(can('read', workspaceId), { db, userId: user.id }))) {
      await requireNamedOn(db, await boardOf(db, input.board_id), person);
    }
    const guest = { userId: user.id, workspaceId, taskId: id };
    if (fields.description) await noteFilesOfTask(db, id, guest, fields.description);
    if (await isForeign(db, guest)) {
      await changeAsGuest(services, guest, await withOthersWords(db, id, fields));
    } else {
      // Done twice, what was written would stand there twice beside the words of others.
      await onceInTransaction(db, { id: request_id, userId: user.id }, async (inside) => {
        await changeTask(inside, workspaceId, id, await withOthersWords(inside, id, fields));
        return {};
      });
    }
    announce('tasks', 'UPDATE', [id]);
    return { task: await readTask(db, id) };
  },
});

/** Whether a task lives in an outside tool, with which its workspace has to do and the caller hasn't. */
async function isForeign(
  db: Database,
  { userId, workspaceId, taskId }: { userId: string; workspaceId: string; taskId: number },
): Promise<boolean> {
  const outside = await db.ids(sql`select id from tasks where id = ${taskId} and ${livesOutside}`);
  return outside.length > 0 && !(await allows(can('write', workspaceId), { db, userId }));
}

/** Creates a task of a shared board also in the tool of the board's owner, with the caller's account. */
export const createInTool = serverFunction({
  name: 'create-in-tool',
  input: taskId.extend({ board_id: z.string() }),
  right: ({ board_id, task_id }) => canOpenThroughBoard('write', board_id, task_id),
  transaction: false,
  async run({ db, services, user, input, announce }) {
    const board = await boardOf(db, input.board_id);
    const created = await createAsGuest(services, {
      userId: user.id,
      taskId: input.task_id,
      board,
    });
    if (created?.ok) announce('tasks', 'UPDATE', [input.task_id]);
    return created;
  },
});

export const updateTaskRelations = serverFunction({
  name: 'update-task-relations',
  input: taskId.extend({
    /** Whole lists: whatever isn't in them is taken off, whoever linked it. */
    relatedEntities: relatedEntities.optional(),
    /** What comes and goes, of any kind. The rest stays. */
    sumar: references.default([]),
    sacar: references.default([]),
    sumarProyectos: references.default([]),
    sacarProyectos: references.default([]),
  }),
  right: ({ task_id }) => canWith('write', 'tasks', task_id),
  async run({ db, services, user, workspaceId, input, announce, afterCommit }) {
    const { task_id: id, relatedEntities: related } = input;
    const gone = [...input.sacar, ...input.sacarProyectos];
    const before = await tiedTo(db, id);
    await changeTask(db, workspaceId, id, {});
    if (related) await changeRelations(db, workspaceId, id, related);
    if (gone.length > 0) await unlink(db, id, gone);
    await link(db, workspaceId, 'task', id, [...input.sumar, ...input.sumarProyectos]);
    afterCommit(await newlyTied(db, services, user.id, id, before));
    announce('tasks', 'UPDATE', [id]);
    return readTask(db, id);
  },
});

/** Back among the open tasks. */
export const rollbackTask = serverFunction({
  name: 'rollback-task',
  input: taskId,
  right: ({ task_id }) => canWith('write', 'tasks', task_id),
  async run({ db, workspaceId, input: { task_id: id }, announce }) {
    await changeTask(db, workspaceId, id, { status: 'pending', backlog: false });
    announce('tasks', 'UPDATE', [id]);
    return readTask(db, id);
  },
});

/** For good, whether it was completed or not. */
export const deleteTask = serverFunction({
  name: 'delete-completed-task',
  method: 'DELETE',
  input: taskId,
  right: ({ task_id }) => canWith('write', 'tasks', task_id),
  async run({ db, input: { task_id: id }, announce }) {
    await db.run(sql`delete from tasks where id = ${id}`);
    announce('tasks', 'DELETE', [id]);
  },
});
