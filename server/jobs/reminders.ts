import { seesOnABoard } from '../boards/rights';
import type { Database } from '../database/database';
import { json, type SqlText, sql } from '../database/sql';
import type { Job } from '../jobRunner';
import { type News, reach } from '../reaching/reach';

interface Due {
  user_id: string;
  text: string;
  query: string;
}

/** After a longer stop of the server a reminder only confuses. */
const OLDEST = sql`now() - interval '12 hours'`;

/** Reminds of lines of daily notes and of tasks, at the minute that they name. */
export const reminders: Job = {
  name: 'reminders',
  minutes: 1,
  async run(services) {
    const { db } = services;
    const left = await leftReminders(db);
    // What has rung never rings again: until it is told, it is noted down.
    const due = await db.transaction(async (inside) =>
      keepReminders(inside, [...(await dueLines(inside)), ...(await tasksInSight(inside))]),
    );
    await Promise.all(
      [...left, ...due].map(async ({ id, user_id, text, query }) => {
        await reach(services, user_id, reminderOf(text, query)).catch((error) =>
          console.error('[reminders]', error),
        );
        await db.run(sql`delete from waiting_reminders where id = ${id}`);
      }),
    );
  },
};

type Waiting = Due & { id: number };

const keepReminders = (db: Database, due: readonly Due[]) =>
  db.many<Waiting>(sql`
    insert into waiting_reminders (user_id, text, query)
    select user_id, text, query
    from jsonb_to_recordset(${json(due)}) as due (user_id uuid, text text, query text)
    returning id, user_id, text, query`);

/** Those of a server that ended before it had told them. */
async function leftReminders(db: Database): Promise<Waiting[]> {
  await db.run(sql`delete from waiting_reminders where written_at < ${OLDEST}`);
  return db.many<Waiting>(sql`
    update waiting_reminders set next_try_at = now() + interval '5 minutes'
    where next_try_at <= now() returning id, user_id, text, query`);
}

const reminderOf = (text: string, query: string): News => ({
  kind: 'reminder',
  say: (language) => ({ title: language === 'en' ? 'Reminder' : 'Recordatorio', body: text }),
  query,
});

/** Others write on in what somebody has left, and a reminder shows their words. */
const isMember = (userId: SqlText, workspaceId: SqlText) => sql`exists (
  select from workspace_members member
  where member.user_id = ${userId} and member.workspace_id = ${workspaceId})`;

const dueLines = (db: Database) =>
  db.many<Due>(sql`
    update note_reminders set rang_at = now()
    where rang_at is null and rings_at between ${OLDEST} and now()
      and ${isMember(sql`note_reminders.user_id`, sql`note_reminders.workspace_id`)}
    returning user_id, text, 'tab=dailynotes&date=' || date || '&ws=' || workspace_id as query`);

/** Guests hear of a task for as long as a board shows it to them. */
async function tasksInSight(db: Database): Promise<Due[]> {
  const due = await dueTasks(db);
  const seen = await Promise.all(
    due.map(({ is_member, user_id, task_id }) => is_member || seesOnABoard(db, user_id, task_id)),
  );
  return due.filter((_, index) => seen[index]);
}

/** A task rings anew when somebody gives it another time. */
const dueTasks = (db: Database) =>
  db.many<Due & { task_id: number; is_member: boolean }>(sql`
    update tasks set reminded_for = rings_at
    from (
      select tasks.id as task_id, case when remind_time ~ '^([01][0-9]|2[0-3]):[0-5][0-9]' then
        (due_date + left(remind_time, 5)::time) at time zone coalesce(timezone, 'UTC') end as rings_at
      from tasks left join profiles on user_id = created_by
      where remind_time is not null and created_by is not null and deleted_at is null
        and status in ('pending', 'wip') and due_date between now()::date - 2 and now()::date + 2
    ) reminder
    where tasks.id = task_id and rings_at between ${OLDEST} and now() and created_at < rings_at
      and reminded_for is distinct from rings_at
    returning created_by as user_id, title as text, 'task=' || tasks.id || '&ws=' || workspace_id as query,
      tasks.id as task_id, ${isMember(sql`created_by`, sql`workspace_id`)} as is_member`);
