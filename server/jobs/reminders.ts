import { seesOnABoard } from '../boards/rights';
import type { Database } from '../database/database';
import { type SqlText, sql } from '../database/sql';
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
    const due = [...(await dueLines(services.db)), ...(await tasksInSight(services.db))];
    await Promise.all(
      due.map(({ user_id, text, query }) =>
        reach(services, user_id, reminderOf(text, query)).catch((error) =>
          console.error('[reminders]', error),
        ),
      ),
    );
  },
};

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
