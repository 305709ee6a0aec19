import { z } from 'zod';
import type { CalendarAccount, CalendarEvent } from '../../src/records/calendar/event';
import { takesPlace } from '../../src/records/calendar/series';
import { daysBetween } from '../../src/records/days';
import {
  changeEvent,
  createEvent,
  deleteEvent,
  eventToChange,
  moveEvent,
} from '../calendar/changes';
import {
  answered,
  eventsInShort,
  eventsWhere,
  isAround,
  isShown,
  noSuchEvent,
  type StoredEvent,
} from '../calendar/events';
import {
  connectedFields,
  type EventFields,
  eventFields,
  repetitionGiven,
  time,
  zone,
} from '../calendar/fields';
import {
  changeOutside,
  createOutside,
  declineOutside,
  deleteOutside,
  keyOfMoved,
  moveOutside,
  takeBackSoon,
} from '../calendar/outside/changes';
import { seenFrom } from '../calendar/reader';
import { canWithEvent, isSeenBy } from '../calendar/rights';
import { doneMeanwhile, linkTask, unlinkTask } from '../calendar/tasks';
import { databaseZone } from '../calendar/zones';
import type { Database } from '../database/database';
import { type SqlText, sql } from '../database/sql';
import { serverFunction, topLevel } from '../frame';
import { flag, inWorkspace, itemId, itemIds, requestId } from '../input';
import { onceInTransaction } from '../once';
import { refuse } from '../refusal';
import { can } from '../rights';
import { descriptionBase, joinedDescription, title } from '../tasks/changes';

const window = z.object({ from: z.iso.date(), to: z.iso.date(), time_zone: zone });
const ofEvent = z.object({ id: itemId, time_zone: zone });
const scope = z.enum(['this', 'future', 'all']);

/**
 * What was asked for before of a connected calendar, without an answer: it may have the event by now. `request_id` is the
 * one of the first attempt.
 */
const firstAttempt = z.object({ request_id: z.uuid(), collection_id: itemId }).optional();

/** `to` is the calendar that is wanted now. */
const attemptOf = (requestId: string, first: z.infer<typeof firstAttempt>, to: unknown) =>
  first && first.collection_id === to
    ? { requestId: first.request_id, isAgain: true }
    : { requestId };

export const getEvents = serverFunction({
  name: 'get-events',
  method: 'GET',
  input: inWorkspace.extend({
    ...window.shape,
    only_visible: flag.default(false),
    ids: itemIds.optional(),
  }),
  right: ({ workspace_id }) => can('read', workspace_id),
  run({ db, user, workspaceId, input }) {
    const shown = input.only_visible ? sql`and ${isShown}` : sql``;
    const some = input.ids ? sql`and id = any(${input.ids})` : sql``;
    const condition = sql`workspace_id = ${workspaceId} and ${isSeenBy(user.id)} ${shown} ${some}`;
    return eventsBetween(db, user.id, condition, input);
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
      accounts: await db.many<CalendarAccount>(sql`
        select accounts.id::text, email, display_name, provider, status, failure,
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
    const events = await eventsBetween(db, user.id, condition, input, eventsInShort);
    return events
      .filter(({ planned_by_other }) => !planned_by_other)
      .map((event) => ({
        ...event,
        workspace_id: event.workspace_id ?? '',
        workspace_name: names.get(event.workspace_id ?? '') ?? '',
      }));
  },
});

/** A series has no end. */
const MOST_DAYS = 800;

async function eventsBetween(
  db: Database,
  userId: string,
  condition: SqlText,
  { from, to, time_zone }: z.infer<typeof window>,
  read = eventsWhere,
): Promise<CalendarEvent[]> {
  if (to < from) return [];
  if ((daysBetween(from, to) ?? 0) > MOST_DAYS) refuse(400, 'Es demasiado tiempo de una vez.');
  const stored = await read(db, sql`${condition} and ${isAround(from, to)}`);
  const zone = await databaseZone(db, time_zone);
  const seen = await seenFrom(db, stored, { from, to, zone });
  return answered(
    db,
    userId,
    seen.filter((event) => takesPlace(event, from, to)),
  );
}

export const createCalendarEvent = serverFunction({
  name: 'create-event',
  transaction: false,
  input: inWorkspace.extend({
    ...eventFields.shape,
    ...connectedFields.shape,
    title,
    start_date: z.iso.date(),
    time_zone: zone,
    collection_id: itemId.nullish(),
    planned: z.boolean().default(false),
    /** What it is made for. */
    task_id: doneMeanwhile.nullish(),
    first_attempt: firstAttempt,
    request_id: requestId,
  }),
  right: ({ workspace_id, collection_id: calendar }) =>
    can(calendar ? 'read' : 'write', workspace_id),
  async run({ services, user, workspaceId, input, announce }) {
    const { workspace_id: _, time_zone, collection_id, task_id: task, ...given } = input;
    const zone = await databaseZone(services.db, time_zone);
    const { planned, request_id, first_attempt: first, ...others } = given;
    const { attendees, conference_action, ...fields } = others;
    const link = async (db: Database, id: number) => {
      if (task) await linkTask(db, workspaceId, id, task);
    };
    const attempt = attemptOf(request_id, first, collection_id);
    const writer = { services, userId: user.id, zone, ...attempt };
    const { id } = collection_id
      ? {
          id: await createOutside(
            writer,
            { workspaceId, calendarId: collection_id },
            { ...fields, attendees, conference_action },
            link,
          ),
        }
      : await onceInTransaction(services.db, { id: request_id, userId: user.id }, async (db) => {
          const created = await createEvent(
            db,
            { workspaceId, userId: user.id, zone, planned },
            fields,
          );
          await link(db, created);
          return { id: created };
        });
    announce('calendar_events', 'INSERT', [id]);
    const event = await eventNow(services.db, id);
    if (first) takeBackSoon(writer, event, first.collection_id, first.request_id);
    const [shown] = await answered(services.db, user.id, [event]);
    return shown as CalendarEvent;
  },
});

async function eventNow(db: Database, id: number): Promise<StoredEvent> {
  const [event] = await eventsWhere(db, sql`id = ${id}`);
  return event ?? noSuchEvent();
}

export const updateCalendarEvent = serverFunction({
  name: 'update-event',
  method: 'PUT',
  transaction: false,
  input: ofEvent.extend({
    ...eventFields.shape,
    ...connectedFields.shape,
    ...repetitionGiven.shape,
    ...descriptionBase.shape,
    /** The guests that somebody began with: whom others invited or took away since stays so. */
    attendees_base: connectedFields.shape.attendees,
    /** Null for the workspace's own. */
    move_to_collection_id: itemId.nullish(),
    first_attempt: firstAttempt,
    request_id: requestId,
  }),
  right: ({ id }) => canWithEvent('write', id),
  async run({ services, user, workspaceId, input, announce }) {
    const { id, time_zone, move_to_collection_id: to, request_id, ...given } = input;
    const zone = await databaseZone(services.db, time_zone);
    const { attendees, conference_action, attendees_base, first_attempt: first, ...others } = given;
    const { description_base: base, ...fields } = others;
    const { db } = services;
    const writer = { services, userId: user.id, zone, ...attemptOf(request_id, first, to) };
    const event = await eventNow(db, id);
    if (to !== undefined && to !== event.collection_id) {
      if (to === null) await can('write', workspaceId)({ db, userId: user.id });
      await moveOutside(writer, event, to);
    }
    const now = await eventNow(db, id);
    const { tasks } =
      now.collection_id === null
        ? await onceInTransaction(db, { id: request_id, userId: user.id }, async (inside) => {
            const stored = await eventToChange(inside, id);
            return {
              tasks: await changeEvent(inside, stored, withOthersWords(others, stored), zone),
            };
          })
        : {
            tasks: await changeOutside(
              writer,
              now,
              { ...fields, attendees, conference_action },
              {
                description: base === undefined ? now.description : base,
                attendees: attendees_base === undefined ? now.attendees : attendees_base,
              },
            ),
          };
    if (first) takeBackSoon(writer, now, first.collection_id, keyOfMoved(first.request_id, id));
    announce('calendar_events', 'UPDATE', [id]);
    announce('tasks', 'UPDATE', tasks);
  },
});

function withOthersWords<Fields extends EventFields & z.infer<typeof descriptionBase>>(
  { description_base: base, ...fields }: Fields,
  { description: others }: StoredEvent,
) {
  return base === undefined || fields.description === undefined
    ? fields
    : { ...fields, description: joinedDescription(base, others, fields.description) };
}

/**
 * A repetition goes to another day or hour, alone or with others, and all else that is given is changed of them.
 * Answers the event that they belong to then.
 */
export const splitEvent = serverFunction({
  name: 'split-event',
  input: ofEvent.extend({
    ...eventFields.omit({ start_date: true }).shape,
    ...descriptionBase.shape,
    scope,
    from_day: z.iso.date(),
    seen_day: z.iso.date().optional(),
    to_day: z.iso.date(),
    /** Null for whole days. */
    start_time: time.nullable(),
    end_time: time.nullable(),
  }),
  right: ({ id }) => canWithEvent('write', id),
  async run({ db, input, announce }) {
    const { id, time_zone, ...move } = input;
    const zone = await databaseZone(db, time_zone);
    const event = await eventToChange(db, id);
    if (event.collection_id !== null) {
      refuse(
        409,
        'De una serie de un calendario conectado se mueven todas las repeticiones juntas.',
      );
    }
    const result = await moveEvent(db, event, withOthersWords(move, event), zone);
    const { moved, others = id, tasks, recaps } = result;
    announce('calendar_events', 'UPDATE', [id]);
    const made = [moved, others].filter((each) => each !== id);
    if (made.length > 0) announce('calendar_events', 'INSERT', made);
    announce('tasks', 'UPDATE', tasks);
    announce('meetings', 'UPDATE', recaps);
    return { id: String(moved) };
  },
});

export const deleteCalendarEvent = serverFunction({
  name: 'delete-event',
  method: 'DELETE',
  transaction: false,
  input: ofEvent.extend({
    scope: scope.default('all'),
    day: z.iso.date().nullish(),
    request_id: requestId,
  }),
  right: ({ id }) => canWithEvent('write', id),
  async run({ services, user, input, announce }) {
    const { id, scope: which, day = null, time_zone: zone, request_id } = input;
    const event = await eventNow(services.db, id);
    if (event.collection_id === null) {
      await services.db.transaction(async (db) =>
        deleteEvent(db, await eventToChange(db, id), which, day),
      );
    } else {
      const writer = { services, userId: user.id, zone, requestId: request_id };
      await deleteOutside(writer, event, which, day);
    }
    announce('calendar_events', 'DELETE', [id]);
  },
});

/** Tells whoever organises it. `removed`: it has left the person's calendar. */
export const declineEvent = serverFunction({
  name: 'decline-event',
  transaction: false,
  input: ofEvent.extend({ request_id: requestId }),
  right: ({ id }) => canWithEvent('read', id),
  async run({ services, user, input: { id, time_zone: zone, request_id }, announce }) {
    const event = await eventNow(services.db, id);
    if (event.collection_id === null || event.organizer?.self !== false) {
      refuse(409, 'Sólo se rechazan invitaciones de un calendario conectado.');
    }
    const writer = { services, userId: user.id, zone, requestId: request_id };
    const removed = await declineOutside(writer, event);
    announce('calendar_events', removed ? 'DELETE' : 'UPDATE', [id]);
    return { removed };
  },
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
