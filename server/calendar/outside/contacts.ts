import type { CalendarProvider } from '../../../src/records/calendar/event';
import { sql } from '../../database/sql';
import { nameHolds } from '../../nameSearch';
import type { Services } from '../../services';
import { accountsWhere, type Owner, openAccount } from './accounts';

interface Contact {
  name: string;
  email: string;
  source: CalendarProvider | 'historial' | 'atlas';
}

const MOST = 12;

/** Whom somebody may want to invite: from past meetings, the atlas, and the contacts of a connected account. */
export async function findContacts(
  services: Services,
  { workspaceId, userId }: Owner,
  query: string,
  accountId: number | null,
): Promise<{ sugeridos: Contact[]; directorio: { conectable: boolean } }> {
  const { db } = services;
  const known = await db.many<Contact>(sql`
    select name, email, source from (
      select guest ->> 'name' as name, guest ->> 'email' as email, 'historial' as source, 0 as place,
        count(*) as times
      from calendar_events
      join calendar_collections on calendar_collections.id = collection_id
      join calendar_accounts accounts on accounts.id = account_id,
        jsonb_array_elements(attendees) guest
      where accounts.user_id = ${userId} and accounts.workspace_id = ${workspaceId}
        and lower(guest ->> 'email') <> lower(coalesce(accounts.email, ''))
      group by 1, 2
      union all
      select canonical_name, linked_email, 'atlas', 1, 0 from knowledge_entities
      where workspace_id = ${workspaceId} and linked_email is not null and deleted_at is null
    ) people
    where ${nameHolds(sql`name || ' ' || email`, query)}
    order by place, times desc, name limit ${MOST}`);

  const [account] = await accountsWhere(
    db,
    sql`accounts.id = ${accountId} and user_id = ${userId} and workspace_id = ${workspaceId}
      and status = 'active'`,
  );
  const isConsented = account?.provider === 'google' || account?.provider === 'microsoft';
  const remote = isConsented ? openAccount(services, account) : null;
  const theirs =
    (query &&
      (await remote?.contacts?.(query).catch((error) => {
        console.warn('[calendars] contacts:', error instanceof Error ? error.message : error);
        return [];
      }))) ||
    [];
  const all = [
    ...known,
    ...theirs.map((contact) => ({ ...contact, source: account?.provider ?? 'google' })),
  ];
  const different = new Map(all.toReversed().map((each) => [each.email.toLowerCase(), each]));
  return {
    sugeridos: [...different.values()].reverse().slice(0, MOST),
    directorio: { conectable: remote !== null && !remote.contacts },
  };
}
