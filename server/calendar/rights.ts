import type { Act } from '../../src/records/roles';
import type { Database } from '../database/database';
import { type SqlText, sql } from '../database/sql';
import { can, type Right } from '../rights';
import { noSuchEvent } from './events';

/** The connected calendars of a person. Nobody else sees what is in them. */
const collectionsOf = (userId: string | SqlText | null) => sql`
  select calendar_collections.id from calendar_collections
  join calendar_accounts on calendar_accounts.id = account_id where user_id = ${userId}`;

/** Of the events of their workspaces, those that a person may see. */
export const isSeenBy = (userId: string | SqlText | null): SqlText =>
  sql`(collection_id is null or collection_id in (${collectionsOf(userId)}))`;

/** Events of connected calendars are their person's, whatever they are in the workspace. */
export function canWithEvent(act: Act, id: number): Right {
  return async (asked) => {
    const event = await eventFor(asked.db, asked.userId, id);
    return can(event.collection_id === null ? act : 'read', event.workspace_id)(asked);
  };
}

async function eventFor(db: Database, userId: string, id: number) {
  const event = await db.maybe<{ workspace_id: string; collection_id: number | null }>(sql`
    select workspace_id, collection_id from calendar_events
    where id = ${id} and ${isSeenBy(userId)}`);
  return event ?? noSuchEvent();
}
