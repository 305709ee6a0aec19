import { z } from 'zod';
import type { ClosureContent } from '../../src/records/dailyNote';
import type { Database } from '../database/database';
import { json, sql } from '../database/sql';
import { refuse } from '../refusal';
import { reviewedItems, reviewedTasks, saveDefinitions, saveTasks } from './reviewed';

const names = z.array(z.union([z.string(), z.object({ name: z.string().optional() })])).optional();

/** What somebody reviewed before closing a day. */
export const closeDayRequest = z.object({
  tasks: reviewedTasks,
  definitions: reviewedItems,
  worklog: reviewedItems,
  entities: z
    .object({ people: names, projects: names, organizations: names, clients: names })
    .default({}),
});

/** Closes a day once, whoever else is closing it at the same moment, and saves what was selected. */
export async function closeDay(
  db: Database,
  workspaceId: string,
  userId: string,
  day: { id: number | null; date: string },
  { tasks, definitions, worklog, entities }: z.infer<typeof closeDayRequest>,
): Promise<{ noteId: number; closureId: number; taskIds: number[] }> {
  const note = await markClosed(db, workspaceId, day);
  const { id: closureId } = await db.one<{ id: number }>(sql`
    insert into day_closures (workspace_id, daily_note_id, content, created_by)
    values (${workspaceId}, ${note.id}, '{}', ${userId}) returning id`);

  const closing = { db, workspaceId, userId, closureId, date: note.date };
  const content: ClosureContent = {
    tasks: await saveTasks(closing, tasks, 'task'),
    definitions: await saveDefinitions(closing, definitions),
    worklog: await saveTasks(closing, worklog, 'milestone'),
    entities,
    left_out: [...tasks, ...definitions, ...worklog]
      .filter(({ selected }) => !selected)
      .map(({ line, title }) => line || title),
  };
  await db.run(sql`update day_closures set content = ${json(content)} where id = ${closureId}`);
  await db.run(sql`update daily_notes set closure_id = ${closureId} where id = ${note.id}`);
  const taskIds = [...content.tasks, ...content.worklog].map(({ id }) => id);
  return { noteId: note.id, closureId, taskIds };
}

/** The second of two closings waits here for the first one, and then finds the day closed. */
async function markClosed(
  db: Database,
  workspaceId: string,
  { id, date }: { id: number | null; date: string },
): Promise<{ id: number; date: string }> {
  if (id === null) {
    await db.run(sql`
      insert into daily_notes (workspace_id, date) values (${workspaceId}, ${date})
      on conflict do nothing`);
  }
  const which = id === null ? sql`date = ${date}` : sql`id = ${id}`;
  const closed = await db.maybe<{ id: number; date: string }>(sql`
    update daily_notes set closed_at = now()
    where workspace_id = ${workspaceId} and ${which} and closed_at is null returning id, date`);
  if (closed) return closed;
  const exists = await db.maybe(
    sql`select id from daily_notes where workspace_id = ${workspaceId} and ${which}`,
  );
  // The application knows this case by the English words.
  if (exists) refuse(409, 'Este día ya está cerrado (already closed).', 'already_closed');
  return refuse(404, 'La nota de ese día no existe.');
}

/** The daily routine leaves a day alone that it has tried this often. */
const TRIED_ENOUGH = 3;

/** Somebody has ticked it off, reworded, planned or commented on it since it was made, or another tool has it, too. */
const isWorkedOn = sql`(updated_at > created_at
  or exists (select from tool_tasks where task_id = tasks.id)
  or exists (select from task_comments where task_id = tasks.id)
  or exists (select from event_tasks where task_id = tasks.id))`;

/**
 * Opens a day again. What its closing created goes, but for tasks that people have worked on: those stay with their
 * line. Answers which tasks went.
 */
export async function reopenDay(db: Database, workspaceId: string, id: number): Promise<number[]> {
  const note = await db.maybe<{ closure_id: number | null }>(sql`
    select closure_id from daily_notes where workspace_id = ${workspaceId} and id = ${id} for update`);
  if (!note) return refuse(404, 'La nota de ese día no existe.');
  await db.run(sql`
    update tasks set closure_id = null where closure_id = ${note.closure_id} and ${isWorkedOn}`);
  const taskIds = await db.ids(
    sql`delete from tasks where closure_id = ${note.closure_id} returning id`,
  );
  await db.run(sql`delete from day_closures where id = ${note.closure_id}`);
  // Whoever opens a past day wants to write in it: it mustn't close again by itself.
  await db.run(sql`
    update daily_notes
    set closed_at = null, auto_close_attempts = ${TRIED_ENOUGH}, auto_close_attempted_at = now()
    where id = ${id} and closed_at is not null`);
  return taskIds;
}
