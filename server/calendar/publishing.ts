import { randomBytes } from 'node:crypto';
import ICAL from 'ical.js';
import { addDays } from '../../src/records/days';
import { hashOf } from '../auth/oneTime';
import { seal, unseal } from '../auth/sealing';
import { sql } from '../database/sql';
import { refuse } from '../refusal';
import type { Services } from '../services';
import { isOpen } from '../tasks/list';
import { emptyCalendar } from './outside/writeIcs';

const SEAL = 'calendar feed';

const addressOf = ({ settings }: Services, token: string) =>
  `${settings.publicUrl}/calendars/${token}.ics`;

interface Reader {
  workspaceId: string;
  userId: string;
}

/** Where somebody reads the tasks of a workspace. A new address takes the place of the one before. */
export async function publishedFor(
  services: Services,
  { workspaceId, userId }: Reader,
  { anew = false } = {},
): Promise<{ url: string; common_ended: boolean }> {
  const token = randomBytes(24).toString('base64url');
  return services.db.transaction(async (db) => {
    if (anew) {
      await db.run(sql`
        delete from calendar_feeds where workspace_id = ${workspaceId} and user_id = ${userId}`);
      await db.run(sql`
        update calendar_feeds set ended_at = now()
        where workspace_id = ${workspaceId} and user_id is null and ended_at is null`);
    }
    await db.run(sql`
      insert into calendar_feeds (workspace_id, user_id, token_hash, sealed)
      values (${workspaceId}, ${userId}, ${hashOf(token)}, ${seal(services.secrets, SEAL, token)})
      on conflict (workspace_id, user_id) do nothing`);
    await db.run(sql`
      update workspaces set settings = settings || '{"ical_token": true}'
      where id = ${workspaceId} and not settings ? 'ical_token'`);
    const { sealed, common_ended } = await db.one<{ sealed: string; common_ended: boolean }>(sql`
      select sealed, exists (
        select from calendar_feeds common join workspace_members member using (workspace_id)
        where common.workspace_id = ${workspaceId} and common.user_id is null
          and member.user_id = ${userId} and joined_at < ended_at
          and ended_at > now() - interval '90 days') as common_ended
      from calendar_feeds where workspace_id = ${workspaceId} and user_id = ${userId}`);
    return { url: addressOf(services, unseal(services.secrets, SEAL, sealed)), common_ended };
  });
}

interface DatedTask {
  id: number;
  title: string;
  due_date: string;
  updated_at: string;
}

/** The open tasks that have a date, as a calendar. An address that doesn't count any more is refused: programs
 * would take an empty one for the truth. */
export async function publishedCalendar({ db }: Services, token: string): Promise<string> {
  const feed = await db.maybe<{ workspace_id: string; name: string }>(sql`
    select workspace_id, name from calendar_feeds join workspaces on workspaces.id = workspace_id
    where token_hash = ${hashOf(token)} and ended_at is null`);
  if (!feed) return refuse(404, 'Ese calendario no existe o ya no está.');
  const tasks = await db.many<DatedTask>(sql`
    select id, title, due_date, updated_at from tasks
    where workspace_id = ${feed.workspace_id} and ${isOpen} and due_date is not null
    order by due_date, id`);
  const calendar = emptyCalendar();
  calendar.updatePropertyWithValue('method', 'PUBLISH');
  calendar.updatePropertyWithValue('x-wr-calname', `${feed.name} · Quorvanelle`);
  for (const { id, title, due_date: day, updated_at } of tasks) {
    const event = new ICAL.Component('vevent');
    event.updatePropertyWithValue('uid', `task-${id}@quorvanelle`);
    event.updatePropertyWithValue('dtstamp', ICAL.Time.fromJSDate(new Date(updated_at), true));
    event.updatePropertyWithValue('summary', title);
    event.addProperty(new ICAL.Property(['dtstart', {}, 'date', day]));
    event.addProperty(new ICAL.Property(['dtend', {}, 'date', addDays(day, 1)]));
    event.updatePropertyWithValue('transp', 'TRANSPARENT');
    calendar.addSubcomponent(event);
  }
  return calendar.toString();
}
