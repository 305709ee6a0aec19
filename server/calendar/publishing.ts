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

/** Where a workspace publishes its tasks; null where it never has. */
export async function publishedAddress(services: Services, workspaceId: string) {
  const feed = await services.db.maybe<{ sealed: string }>(sql`
    select sealed from calendar_feeds where workspace_id = ${workspaceId}`);
  return feed && addressOf(services, unseal(services.secrets, SEAL, feed.sealed));
}

/** A new address. The one before leads nowhere from then on. */
export async function publish(services: Services, workspaceId: string): Promise<string> {
  const token = randomBytes(24).toString('base64url');
  const sealed = seal(services.secrets, SEAL, token);
  await services.db.transaction(async (db) => {
    await db.run(sql`
      insert into calendar_feeds (workspace_id, token_hash, sealed)
      values (${workspaceId}, ${hashOf(token)}, ${sealed})
      on conflict (workspace_id) do update
      set token_hash = excluded.token_hash, sealed = excluded.sealed`);
    await db.run(sql`
      update workspaces set settings = settings || '{"ical_token": true}' where id = ${workspaceId}`);
  });
  return addressOf(services, token);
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
    where token_hash = ${hashOf(token)}`);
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
