import { setImmediate as nextTurn } from 'node:timers/promises';
import { z } from 'zod';
import { readEntityRow } from '../atlas/entities';
import { isTaskOf } from '../atlas/mentions';
import { canOpenTask } from '../boards/rights';
import { sql } from '../database/sql';
import { serverFunction, topLevel } from '../frame';
import { inWorkspace, itemId, offset, text, upTo } from '../input';
import { TITLE } from '../limits';
import { can } from '../rights';
import { listTasks, readTask } from '../tasks/list';
import { similarityToEach } from '../tasks/similarity';

/** The tasks that belong to an entity: the open ones first, then the last closed. */
export const getEntityTasks = serverFunction({
  name: 'get-entity-tasks',
  method: 'GET',
  input: inWorkspace.extend({
    entity_id: itemId,
    /** The atlas knows it, too. */
    entity_type: z.string().optional(),
    limit: upTo(1000).default(50),
    offset,
  }),
  right: ({ workspace_id }) => can('read', workspace_id),
  async run({ db, workspaceId, input: { entity_id: entityId, limit, offset } }) {
    const entity = await readEntityRow(db, workspaceId, entityId);
    const where = await isTaskOf(db, workspaceId, entity);
    const order = sql`completed_at desc nulls first, tasks.due_date nulls last, tasks.id`;
    return { tasks: await listTasks(db, { where, order, limit, offset }) };
  },
});

/** What a title is about stands in its beginning. */
const compared = text.transform((written) => written.slice(0, TITLE));

/** How many of the last tasks are compared. */
const COMPARED = 5000;

/** Tasks whose titles have nearly the same words. Two ways to say one thing are not recognized. */
export const findSimilarTasks = serverFunction({
  name: 'find-similar-tasks',
  costly: 'comparing',
  input: inWorkspace.extend({
    /** Each of several gets a list of its own. */
    title: z.union([compared, z.array(compared).max(1000)]),
    threshold: z.number().min(0).max(1).default(0.75),
    limit: z.number().int().min(1).max(50).default(5),
    exclude_task_id: itemId.nullish(),
  }),
  right: ({ workspace_id }) => can('read', workspace_id),
  transaction: false,
  async run({ db, workspaceId, input: { title, threshold, limit, exclude_task_id: excluded } }) {
    const others = await db.many<{ id: number; title: string }>(sql`
      select id, title from tasks
      where workspace_id = ${workspaceId} and deleted_at is null
        and id is distinct from ${excluded ?? null}
      order by id desc limit ${COMPARED}`);
    const similarityTo = similarityToEach(others.map((other) => other.title));
    const closest: { id: number; similarity: number }[][] = [];
    for (const wanted of [title].flat()) {
      const similarity = similarityTo(wanted);
      const similar = others
        .map(({ id }, index) => ({ id, similarity: similarity[index] ?? 0 }))
        .filter((other) => other.similarity >= threshold)
        .sort((a, b) => b.similarity - a.similarity);
      closest.push(similar.slice(0, limit));
      // Everybody else's requests come in between.
      await nextTurn();
    }
    const where = sql`tasks.id = any(${closest.flat().map(({ id }) => id)})`;
    const tasks = new Map((await listTasks(db, { where })).map((task) => [task.id, task]));
    const similar = closest.map((list) =>
      list.flatMap(({ id, similarity }) => {
        const task = tasks.get(id);
        return task ? { ...task, similarity } : [];
      }),
    );
    return { similar: Array.isArray(title) ? similar : (similar[0] ?? []) };
  },
});

/** What is written about a task. Nothing is made up where nobody wrote anything. */
export const getTaskDetail = serverFunction({
  name: 'get-task-detail',
  input: z.object({
    task_id: itemId,
    /** The task as the page has it: what is stored counts. */
    task_data: z.unknown().optional(),
    /** The shared board that the task is seen through. */
    board_id: z.string().nullish(),
  }),
  right: (seen) => canOpenTask('read', seen),
  transaction: false,
  async run({ db, input: { task_id: id } }) {
    return topLevel({ detail: (await readTask(db, id)).description ?? '' });
  },
});
