/*
 * Lets a person connect, rename, show, publish and drop calendars in a workspace, synchronise them
 * and search contacts. Each server function checks its input with zod, asks `right` for permission
 * and then runs. The work with outside calendars is left to the imported helpers, which get the
 * workspace and the user together as owner. Renaming, disconnecting and changing a collection are
 * plain SQL on rows whose ownership was settled in `right`.
 */
import { z } from 'zod';
import { countAttempt } from '../auth/attempts';
import { accountWhere, connectIcloud, subscribe } from '../calendar/outside/accounts';
import { beginCalendarConsent } from '../calendar/outside/consent';
import { findContacts } from '../calendar/outside/contacts';
import { syncCalendars } from '../calendar/outside/sync';
import { publishedFor } from '../calendar/publishing';
import { type SqlText, sql } from '../database/sql';
import { serverFunction } from '../frame';
import { inWorkspace, itemId } from '../input';
import { refuse } from '../refusal';
import { can, type Right } from '../rights';
import { ToolError } from '../tools/ask';

/** Connected calendars belong to whoever connected them, whatever they are in the workspace. */
const ownsAccount =
  (account: SqlText): Right =>
  async ({ db, userId }) =>
    (await accountWhere(db, sql`accounts.id = ${account} and user_id = ${userId}`)).workspace_id;

export const calendarSync = serverFunction({
  name: 'calendar-sync',
  input: inWorkspace,
  right: ({ workspace_id }) => can('read', workspace_id),
  transaction: false,
  run: ({ services, workspaceId, user }) =>
    syncCalendars(services, { workspaceId, userId: user.id }),
});

/**
 * Trimming comes before the length checks, so 500 counts what is left, and a further `min(8)` or
 * `includes('@')` also looks at the trimmed text.
 */
const short = z.string().trim().max(500);

export const manageCalendarAccounts = serverFunction({
  name: 'manage-calendar-accounts',
  transaction: false,
  input: z.discriminatedUnion('action', [
    inWorkspace.extend({
      action: z.literal('connect'),
      provider: z.enum(['google', 'microsoft']),
      extras: z.array(z.literal('contacts')).default([]),
      login_hint: short.nullish(),
    }),
    inWorkspace.extend({
      action: z.literal('connect_icloud'),
      apple_id: short.includes('@'),
      password: short.min(8),
    }),
    inWorkspace.extend({
      action: z.literal('add_ical'),
      url: z.string().trim().min(1).max(4000),
      name: short.default(''),
    }),
    z.object({ action: z.literal('rename'), account_id: itemId, name: short }),
    z.object({ action: z.literal('disconnect'), account_id: itemId }),
    z.object({
      action: z.literal('set_collection'),
      collection_id: itemId,
      is_visible: z.boolean().optional(),
      color: z
        .string()
        .regex(/^#[\da-f]{6}$/i)
        .optional(),
    }),
    inWorkspace.extend({ action: z.enum(['feed', 'regenerate_feed']) }),
  ]),
  // Actions on an existing account or collection carry no workspace_id, so their right finds the
  // workspace through the account's row. The default branch reads `input.workspace_id`, so a new
  // action without one needs a case of its own.
  right(input) {
    switch (input.action) {
      case 'rename':
      case 'disconnect':
        return ownsAccount(sql`${input.account_id}`);
      case 'set_collection':
        return ownsAccount(
          sql`(select account_id from calendar_collections where id = ${input.collection_id})`,
        );
      // Whoever has the address sees the tasks of the workspace.
      case 'feed':
      case 'regenerate_feed':
        return can('write', input.workspace_id);
      default:
        return can('read', input.workspace_id);
    }
  },
  async run({ db, services, user, workspaceId, input }) {
    const owner = { workspaceId, userId: user.id };
    switch (input.action) {
      case 'connect':
        return beginCalendarConsent(services, input.provider, owner, {
          contacts: input.extras.includes('contacts'),
          loginHint: input.login_hint ?? null,
        });
      case 'connect_icloud': {
        const login = { appleId: input.apple_id, password: input.password };
        return told(() => connectIcloud(services, owner, login));
      }
      case 'add_ical':
        // Counted before the subscription is tried, so an address that fails counts as well.
        await countAttempt(db, ['calendarSubscription', user.id]);
        return told(() => subscribe(services, owner, input));
      case 'rename':
        // The id alone picks the row here, because `ownsAccount` has already matched it with the
        // user.
        await db.run(sql`
          update calendar_accounts set display_name = ${input.name} where id = ${input.account_id}`);
        return;
      case 'disconnect':
        await db.run(sql`delete from calendar_accounts where id = ${input.account_id}`);
        return;
      case 'set_collection': {
        // A field left out becomes null, and coalesce then keeps the column. With `is_visible:
        // false` and no color, the collection is hidden and its color stays. A color can be
        // replaced this way but not emptied.
        const { is_visible = null, color = null } = input;
        await db.run(sql`
          update calendar_collections
          set is_visible = coalesce(${is_visible}, is_visible), color = coalesce(${color}, color)
          where id = ${input.collection_id}`);
        return;
      }
      case 'feed':
        return publishedFor(services, owner);
      case 'regenerate_feed':
        return publishedFor(services, owner, { anew: true });
    }
  },
});

/** What a calendar's server says is for the person. */
async function told(connect: () => Promise<void>): Promise<void> {
  try {
    // The await has to be inside the try, as a returned promise would reject outside it and skip
    // the translation below.
    await connect();
  } catch (error) {
    // The trouble 'ocupada' is answered with 503 and any other ToolError with 409, both with the
    // error's own message. Other errors go on unchanged.
    if (error instanceof ToolError) refuse(error.trouble === 'ocupada' ? 503 : 409, error.message);
    throw error;
  }
}

export const searchContacts = serverFunction({
  name: 'search-contacts',
  method: 'GET',
  input: inWorkspace.extend({ q: short.default(''), account_id: itemId.nullish().catch(null) }),
  // An account_id that does not parse becomes null through `catch`, so it does not refuse the
  // search.
  right: ({ workspace_id }) => can('read', workspace_id),
  run: ({ services, workspaceId, user, input }) =>
    findContacts(services, { workspaceId, userId: user.id }, input.q, input.account_id ?? null),
});
