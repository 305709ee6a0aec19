/*
 * Lists, writes and deletes the comments of a task, as the action in the input says. Listing and
 * writing ask for the right to the task first, while deleting has its conditions in the SQL. One
 * query reads comments for both, so a new one has the shape of a listed one.
 */
import { z } from 'zod';
import type { TaskComment } from '../../src/records/task';
import { canOpenTask } from '../boards/rights';
import type { Database } from '../database/database';
import { type SqlText, sql } from '../database/sql';
import { serverFunction } from '../frame';
import { itemId, text } from '../input';
import { refuse } from '../refusal';
import { allows } from '../rights';

const onTask = {
  task_id: itemId,
  /** The shared board that the task is seen through. */
  board_id: z.string().nullish(),
};

export const manageTaskComments = serverFunction({
  name: 'manage-task-comments',
  input: z.discriminatedUnion('action', [
    z.object({ action: z.literal('listar'), ...onTask }),
    z.object({
      action: z.literal('crear'),
      ...onTask,
      cuerpo: text.pipe(z.string().trim().min(1, 'El comentario está vacío.').max(20_000)),
    }),
    z.object({ action: z.literal('borrar'), comment_id: itemId }),
  ]),
  async run({ db, user, input }) {
    const asked = { db, userId: user.id };
    if (input.action === 'borrar') {
      // Being the author is not enough: the person must still be a member of the task's workspace,
      // or have access to a board in it.
      const gone = await db.run(sql`
        delete from task_comments using tasks
        where task_comments.id = ${input.comment_id} and user_id = ${user.id} and tasks.id = task_id
          and tasks.workspace_id in (
            select workspace_id from workspace_members where user_id = ${user.id}
            union
            select boards.workspace_id from item_access join boards on boards.id = board_id
            where user_id = ${user.id})`);
      // One answer for several cases, so it doesn't tell whether somebody else's comment exists.
      if (!gone) refuse(404, 'Ese comentario no es tuyo o ya no está.');
      return;
    }
    if (input.action === 'listar') {
      await canOpenTask('read', input)(asked);
      // Whoever may only read gets the list as well, with puedeEscribir false instead of a
      // refusal.
      return {
        items: await comments(db, user.id, sql`task_id = ${input.task_id}`),
        puedeEscribir: await allows(canOpenTask('write', input), asked),
      };
    }
    await canOpenTask('write', input)(asked);
    const { id } = await db.one<{ id: number }>(sql`
      insert into task_comments (task_id, user_id, cuerpo)
      values (${input.task_id}, ${user.id}, ${input.cuerpo}) returning id`);
    // Read again, because the author's name comes from other tables.
    const [comment] = await comments(db, user.id, sql`task_comments.id = ${id}`);
    return { comment };
  },
});

/**
 * The left joins keep comments without an author: mio is then false and de is empty. An empty full
 * name gives way to the email.
 */
function comments(db: Database, userId: string, where: SqlText): Promise<TaskComment[]> {
  return db.many(sql`
    select task_comments.id, cuerpo, coalesce(task_comments.user_id = ${userId}, false) as mio,
      coalesce(nullif(full_name, ''), email, '') as de, task_comments.created_at
    from task_comments
    left join users on users.id = task_comments.user_id
    left join profiles on profiles.user_id = users.id
    where ${where}
    order by task_comments.created_at, task_comments.id`);
}
