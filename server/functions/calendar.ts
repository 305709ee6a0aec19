import { z } from 'zod';
import type { CalendarEvent } from '../../src/records/calendar/event';
import { dayPartsOf } from '../../src/records/calendar/series';
import { daysBetween } from '../../src/records/days';
import {
  changeEvent,
  createEvent,
  deleteEvent,
  eventToChange,
  moveEvent,
} from '../calendar/changes';
import { answered, eventsWhere, isAround, isShown } from '../calendar/events';
import { eventFields, time, zone } from '../calendar/fields';
import { seenFrom } from '../calendar/reader';
import { canWithEvent, isSeenBy } from '../calendar/rights';
import { doneMeanwhile, linkTask, unlinkTask } from '../calendar/tasks';
import type { Database } from '../database/database';
import { type SqlText, sql } from '../database/sql';
import { serverFunction, topLevel } from '../frame';
import { flag, inWorkspace, itemId } from '../input';
import { refuse } from '../refusal';
import { can } from '../rights';
import { title } from '../tasks/changes';

const window = z.object({ from: z.iso.date(), to: z.iso.date(), time_zone: zone });
const ofEvent = z.object({ id: itemId, time_zone: zone });
const scope = z.enum(['this', 'future', 'all']);

export const getEvents = serverFunction({
  name: 'get-events',
  method: 'GET',
  input: inWorkspace.extend({ ...window.shape, only_visible: flag.default(false) }),
  right: ({ workspace_id }) => can('read', workspace_id),
  run({ db, user, workspaceId, input }) {
    const shown = input.only_visible ? sql`and ${isShown}` : sql``;
    const condition = sql`workspace_id = ${workspaceId} and ${isSeenBy(user.id)} ${shown}`;
    return eventsBetween(db, condition, input);
  },
});

/** The calendars that the caller has connected in a workspace. Nobody else sees them. */
export const getCalendarAccounts = serverFunction({
  name: 'get-calendar-accounts',
  method: 'GET',
  input: inWorkspace,
  right: ({ workspace_id }) => can('read', workspace_id),
  run: async ({ db, user, workspaceId }) =>
    topLevel({
      accounts: await db.many(sql`
        select accounts.id::text, email, display_name, provider, status,
          coalesce(jsonb_agg(jsonb_build_object('id', collections.id::text, 'name', name,
            'color', color, 'is_visible', is_visible, 'can_write', can_write) order by collections.id)
            filter (where collections.id is not null), '[]') as collections
        from calendar_accounts accounts
        left join calendar_collections collections on account_id = accounts.id
        where workspace_id = ${workspaceId} and user_id = ${user.id}
        group by accounts.id order by accounts.id`),
    }),
});

/** What takes the caller's time, in any of their workspaces. */
export const getBusyTimes = serverFunction({
  name: 'get-busy-times',
  method: 'GET',
  input: window,
  async run({ db, user, input }) {
    const workspaces = await db.many<{ id: string; name: string }>(sql`
      select id, name from workspaces join workspace_members on workspace_id = id
      where user_id = ${user.id}`);
    const names = new Map(workspaces.map(({ id, name }) => [id, name]));
    const condition = sql`
      workspace_id = any(${[...names.keys()]}::uuid[]) and ${isSeenBy(user.id)} and ${isShown}
      and not cancelled`;
    const events = await eventsBetween(db, condition, input);
    return events.map((event) => ({
      ...event,
      workspace_name: names.get(event.workspace_id ?? '') ?? '',
    }));
  },
});

/** A series has no end. */
const MOST_DAYS = 800;

async function eventsBetween(
  db: Database,
  condition: SqlText,
  { from, to, time_zone }: z.infer<typeof window>,
): Promise<CalendarEvent[]> {
  if (to < from) return [];
  if ((daysBetween(from, to) ?? 0) > MOST_DAYS) refuse(400, 'Es demasiado tiempo de una vez.');
  const stored = await eventsWhere(db, sql`${condition} and ${isAround(from, to)}`);
  const seen = await seenFrom(db, stored, { from, to, zone: time_zone });
  return answered(
    db,
    seen.filter((event) => dayPartsOf(event, from, to).length > 0),
  );
}

export const createCalendarEvent = serverFunction({
  name: 'create-event',
  input: inWorkspace.extend({
    ...eventFields.shape,
    title,
    start_date: z.iso.date(),
    time_zone: zone,
    collection_id: itemId.nullish(),
    /** What it is made for. */
    task_id: doneMeanwhile.nullish(),
  }),
  right: ({ workspace_id }) => can('write', workspace_id),
  async run({ db, user, workspaceId, input, announce }) {
    const { workspace_id: _, time_zone: zone, collection_id, task_id: task, ...fields } = input;
    if (collection_id) refuseConnected();
    const id = await createEvent(db, { workspaceId, userId: user.id, zone }, fields);
    if (task) await linkTask(db, workspaceId, id, task);
    announce('calendar_events', 'INSERT', [id]);
    const [event] = await answered(db, await eventsWhere(db, sql`id = ${id}`));
    return event;
  },
});

/** Connected calendars are written first, and outside of any transaction, by whoever brings their adapters. */
const refuseConnected = () => refuse(404, 'Ese calendario no está conectado.');

export const updateCalendarEvent = serverFunction({
  name: 'update-event',
  method: 'PUT',
  input: ofEvent.extend({ ...eventFields.shape, move_to_collection_id: itemId.nullish() }),
  right: ({ id }) => canWithEvent('write', id),
  async run({ db, input, announce }) {
    const { id, time_zone: zone, move_to_collection_id, ...fields } = input;
    if (move_to_collection_id) refuseConnected();
    const tasks = await changeEvent(db, await eventToChange(db, id), fields, zone);
    announce('calendar_events', 'UPDATE', [id]);
    announce('tasks', 'UPDATE', tasks);
  },
});

/** A repetition goes to another day or hour, alone or with others. Answers the event that it belongs to then. */
export const splitEvent = serverFunction({
  name: 'split-event',
  input: ofEvent.extend({
    scope,
    from_day: z.iso.date(),
    to_day: z.iso.date(),
    start_time: time,
    end_time: time,
  }),
  right: ({ id }) => canWithEvent('write', id),
  async run({ db, input, announce }) {
    const { id, time_zone: zone, ...move } = input;
    const { moved, tasks } = await moveEvent(db, await eventToChange(db, id), move, zone);
    announce('calendar_events', 'UPDATE', [id]);
    if (moved !== id) announce('calendar_events', 'INSERT', [moved]);
    announce('tasks', 'UPDATE', tasks);
    return { id: String(moved) };
  },
});

export const deleteCalendarEvent = serverFunction({
  name: 'delete-event',
  method: 'DELETE',
  input: ofEvent.extend({ scope: scope.default('all'), day: z.iso.date().nullish() }),
  right: ({ id }) => canWithEvent('write', id),
  async run({ db, input: { id, scope: which, day = null }, announce }) {
    await deleteEvent(db, await eventToChange(db, id), which, day);
    announce('calendar_events', 'DELETE', [id]);
  },
});

export const declineEvent = serverFunction({
  name: 'decline-event',
  input: ofEvent,
  right: ({ id }) => canWithEvent('read', id),
  run: () => refuse(409, 'Sólo se rechazan invitaciones de un calendario conectado.'),
});

export const linkEventTask = serverFunction({
  name: 'link-event-task',
  input: z.object({
    event_id: itemId,
    task_id: doneMeanwhile,
    action: z.enum(['attach', 'detach']),
  }),
  right: ({ event_id }) => canWithEvent('write', event_id),
  async run({ db, workspaceId, input: { event_id: id, task_id: task, action }, announce }) {
    if (action === 'attach') await linkTask(db, workspaceId, id, task);
    else await unlinkTask(db, id, task);
    announce('calendar_events', 'UPDATE', [id]);
  },
});
