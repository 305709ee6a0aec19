import type {
  BusyEvent,
  CalendarAccount,
  CalendarEvent,
  CalendarProvider,
  EventAttendee,
  EventChanges,
  NewEvent,
} from '../../records/calendar/event';
import type { Scope } from '../../records/calendar/series';
import { callServerFunction, ServerFunctionError } from '../caller';
import type { Fields } from '../contract';
import type { RowId } from '../events';
import { changeInTurn } from '../turns';
import { callUntilAnswered } from '../untilAnswered';
import { callForData, changeForData, type Token } from './request';

/** Days and times are those of this device's clocks, in every call and every answer. */
const here = () => ({ time_zone: Intl.DateTimeFormat().resolvedOptions().timeZone });

/** The events between two days, which count as well. Those of hidden calendars can be left out. */
export async function listCalendarEvents(
  workspaceId: string,
  from: string,
  to: string,
  soloVisibles = false,
  token?: Token,
  /** These alone. */
  ids?: readonly RowId[],
): Promise<CalendarEvent[]> {
  const days = { from, to, ...here() };
  const fields = { workspace_id: workspaceId, ...days, only_visible: soloVisibles, ids };
  return (await callForData('get-events', fields, token, 'GET')) ?? [];
}

/** `warning` is for the person: what of the event an outside calendar didn't take. */
export type SavedEvent = { data?: CalendarEvent; warning?: string };

/** What was asked for of a connected calendar, which may have done it though nobody heard of it. */
export interface FirstAttempt {
  request_id: string;
  collection_id: string;
}

/** Goes along with a request, so that whoever asks again can say what it follows. */
export interface Attempt {
  request_id: string;
  first_attempt: FirstAttempt | undefined;
}

export const createCalendarEvent = (
  workspaceId: string,
  event: NewEvent & Partial<Attempt>,
  token?: Token,
): Promise<SavedEvent> =>
  callUntilAnswered('create-event', { ...event, workspace_id: workspaceId, ...here() }, token);

/**
 * Whoever changes day, time or repetition sends all of them, for the first time that it takes place or for the
 * repetition that `from_day` names: its whole series goes along. Beside a description or guests go those that they grew
 * from: what somebody else wrote there since stays.
 */
export const updateCalendarEvent = (
  eventId: string,
  changes: EventChanges &
    Partial<Attempt> & {
      move_to_collection_id?: string | null;
      from_day?: string;
      opened?: { day: string; begins: string };
      description_base?: string;
      attendees_base?: EventAttendee[];
    },
  token?: Token,
): Promise<SavedEvent> =>
  inTurnOf(eventId, () =>
    callUntilAnswered('update-event', { ...changes, id: eventId, ...here() }, token, 'PUT'),
  ) as Promise<SavedEvent>;

/** Moves a repetition alone, or with others, and changes them. Answers the event that it belongs to then. */
export const splitCalendarEvent = (
  eventId: string,
  moved: Omit<Fields<'split-event'>, 'id' | 'time_zone'>,
  token?: Token,
): Promise<{ id: string }> =>
  inTurnOf(eventId, async () => {
    const fields = { ...moved, id: eventId, ...here() };
    const split = await changeForData('split-event', fields, token);
    if (!split) throw new Error('No event in the answer');
    return split;
  });

/** Without a scope the whole event. `day` names the repetition. What is gone already is done. */
export const deleteCalendarEvent = (
  eventId: string,
  { scope = 'all', day = null }: { scope?: Scope; day?: string | null } = {},
  token?: Token,
): Promise<unknown> =>
  inTurnOf(eventId, async () => {
    try {
      await callUntilAnswered('delete-event', { id: eventId, scope, day }, token, 'DELETE');
    } catch (error) {
      if (!(error instanceof ServerFunctionError && error.status === 404)) throw error;
    }
  });

/** Tells whoever organises it; `removed` says that the event left the person's calendar. */
export const declineCalendarEvent = async (
  event: Pick<CalendarEvent, 'id'>,
  token?: Token,
): Promise<{ removed: boolean }> =>
  (await changeForData('decline-event', { id: event.id }, token)) ?? { removed: false };

export const linkEventTask = (
  eventId: string,
  taskId: string,
  action: 'attach' | 'detach',
  token?: Token,
): Promise<unknown> =>
  inTurnOf(eventId, () =>
    callUntilAnswered('link-event-task', { event_id: eventId, task_id: taskId, action }, token),
  );

/** Changes of one event are made in their order. */
const inTurnOf = <Result>(eventId: string, change: () => Promise<Result>) =>
  changeInTurn(`event ${eventId}`, change);

/** What takes the person's time between two days, in all of their workspaces. */
export const listBusyTimes = async (
  from: string,
  to: string,
  token?: Token,
): Promise<BusyEvent[]> =>
  (await callForData('get-busy-times', { from, to, ...here() }, token, 'GET')) ?? [];

// Connected calendars

/** Fetches what has changed in the calendars that are connected to the workspace. */
export const syncCalendars = (workspaceId: string, token?: Token) =>
  callServerFunction('calendar-sync', { workspace_id: workspaceId }, token);

export const listCalendarAccounts = (
  workspaceId: string,
  token?: Token,
): Promise<{ accounts: CalendarAccount[] }> =>
  callServerFunction('get-calendar-accounts', { workspace_id: workspaceId }, token, 'GET');

export const setCollectionVisible = (collectionId: string, visible: boolean, token?: Token) =>
  changeCollection(collectionId, { is_visible: visible }, token);

export const setCollectionColor = (collectionId: string, color: string, token?: Token) =>
  changeCollection(collectionId, { color }, token);

const changeCollection = (
  id: string,
  fields: { is_visible: boolean } | { color: string },
  token: Token,
): Promise<unknown> =>
  callUntilAnswered(
    'manage-calendar-accounts',
    { action: 'set_collection', collection_id: id, ...fields },
    token,
  );

const manage = (fields: Fields<'manage-calendar-accounts'>, token: Token) =>
  callForData('manage-calendar-accounts', fields, token);

/** The actions that answer an address. `common_ended`: the one that all members shared leads nowhere any more. */
const address = async (
  fields: Extract<
    Fields<'manage-calendar-accounts'>,
    { action: 'connect' | 'feed' | 'regenerate_feed' }
  >,
  token: Token,
) => (await manage(fields, token)) as { url: string; common_ended?: boolean };

/** Where the person allows this application to see a calendar; `extras` asks for more than events. */
export const getCalendarOAuthUrl = async (
  workspaceId: string,
  provider: 'google' | 'microsoft',
  token?: Token,
  { extras = [], loginHint }: { extras?: 'contacts'[]; loginHint?: string | null } = {},
): Promise<{ url: string }> => {
  const fields = { workspace_id: workspaceId, provider, extras, login_hint: loginHint };
  return address({ action: 'connect', ...fields }, token);
};

/** With a password that was made for this application alone. */
export const connectICloudCalendar = (
  workspaceId: string,
  appleId: string,
  password: string,
  token?: Token,
) => {
  const fields = { workspace_id: workspaceId, apple_id: appleId, password };
  return manage({ action: 'connect_icloud', ...fields }, token);
};

export const addIcalCalendar = (workspaceId: string, url: string, name: string, token?: Token) =>
  manage({ action: 'add_ical', workspace_id: workspaceId, url, name }, token);

export const renameCalendarAccount = (accountId: string, name: string, token?: Token) =>
  manage({ action: 'rename', account_id: accountId, name }, token);

export const removeCalendarAccount = (accountId: string, token?: Token) =>
  manage({ action: 'disconnect', account_id: accountId }, token);

/** Where the person reads the tasks of the workspace in another calendar. */
export const fetchIcalFeedUrl = (workspaceId: string, token?: Token) =>
  address({ action: 'feed', workspace_id: workspaceId }, token);

/** The address before leads nowhere from then on. */
export const regenerateIcalFeedUrl = (workspaceId: string, token?: Token) =>
  address({ action: 'regenerate_feed', workspace_id: workspaceId }, token);

export interface ContactSuggestion {
  name: string;
  email: string;
  source: CalendarProvider | 'historial' | 'atlas' | 'manual';
}

export interface FoundContacts {
  sugeridos?: ContactSuggestion[];
  /** `conectable`: the contacts of the calendar's account could be asked, too. */
  directorio?: { conectable?: boolean };
}

export const searchContacts = (
  workspaceId: string,
  { q, accountId }: { q: string; accountId: string | null },
  token?: Token,
): Promise<FoundContacts> =>
  callForData(
    'search-contacts',
    { workspace_id: workspaceId, q, account_id: accountId },
    token,
    'GET',
  );
