import type { Database } from '../../database/database';
import { sql } from '../../database/sql';
import { reach } from '../../reaching/reach';
import type { Services } from '../../services';
import { ToolError } from '../../tools/ask';
import { accountsWhere, openAccount, type StoredAccount } from './accounts';
import { keepCalendars, keepChanges } from './keep';
import { TookTooLong } from './reading';
import type { Remote } from './remote';

/** Brings what changed in the calendars that a person has connected to a workspace. None holds up another. */
export async function syncCalendars(
  services: Services,
  { workspaceId, userId }: { workspaceId: string; userId: string },
): Promise<void> {
  const accounts = await accountsWhere(
    services.db,
    sql`workspace_id = ${workspaceId} and user_id = ${userId} and coalesce(rests_until <= now(), true)`,
  );
  // A password that was refused once is not tried again: that locks people out of their account.
  const asked = accounts.filter(
    ({ status, provider }) => status === 'active' || provider !== 'apple',
  );
  await Promise.all(asked.map((account) => inTurn(services, account)));
}

const underWay = new Map<number, Promise<void>>();

/** Several pages of a person ask at the same time. */
function inTurn(services: Services, account: StoredAccount): Promise<void> {
  const running = underWay.get(account.id);
  if (running) return running;
  const round = syncAccount(services, account).finally(() => underWay.delete(account.id));
  underWay.set(account.id, round);
  return round;
}

interface StoredCalendar {
  id: number;
  external_id: string;
  read_mark: string | null;
}

async function syncAccount(services: Services, account: StoredAccount): Promise<void> {
  const { db } = services;
  const { id, workspace_id, user_id } = account;
  const failures: unknown[] = [];
  try {
    const remote = openAccount(services, account);
    if (account.provider !== 'ical') {
      const calendars = await remote.calendars();
      await db.transaction((inside) => keepCalendars(inside, id, calendars));
    }
    const stored = await db.many<StoredCalendar>(sql`
      select id, external_id, read_mark from calendar_collections where account_id = ${id} order by id`);
    for (const calendar of stored) {
      const place = { id: calendar.id, workspace_id, user_id };
      await syncCalendar(services, remote, calendar, place).catch((error) => failures.push(error));
    }
  } catch (error) {
    failures.push(error);
  }
  await noteOutcome(services, account, failures);
}

async function syncCalendar(
  { db }: Services,
  remote: Remote,
  { external_id, read_mark }: StoredCalendar,
  whose: { id: number; workspace_id: string; user_id: string },
): Promise<void> {
  const changes = await remote.changes(external_id, read_mark, () => knownEtags(db, whose.id));
  const place = { ...whose, hasWholeSeries: remote.hasWholeSeries };
  await db.transaction((inside) => keepChanges(inside, place, changes));
}

async function knownEtags(db: Database, id: number): Promise<Map<string, string | null>> {
  const rows = await db.many<{ external_id: string; etag: string | null }>(sql`
    select external_id, etag from calendar_events where collection_id = ${id} and series_id is null`);
  return new Map(rows.map(({ external_id, etag }) => [external_id, etag]));
}

/** Reading a feed that takes too long costs as much each time: after each it waits twice as long. */
const REST = sql`interval '30 minutes'`;
const LONGEST_REST = sql`interval '7 days'`;

async function noteOutcome(
  services: Services,
  { id, provider, status, ...account }: StoredAccount,
  failures: readonly unknown[],
): Promise<void> {
  for (const failure of failures) {
    if (!(failure instanceof ToolError)) console.error(`[calendars] ${provider}:`, failure);
  }
  const isRefused = failures.some(
    (failure) =>
      failure instanceof ToolError &&
      (failure.trouble === 'caida' ||
        // An address that leads nowhere any more is as good as a password that doesn't count.
        (provider === 'ical' && ['sin_permiso', 'no_esta'].includes(failure.trouble))),
  );
  const isOverrun = provider === 'ical' && failures.some((each) => each instanceof TookTooLong);
  const [first] = failures;
  const sentence = first instanceof ToolError ? first.message : 'No se pudo leer el calendario.';
  await services.db.run(sql`
    update calendar_accounts set status = ${isRefused ? 'refused' : 'active'},
      failure = ${first ? sentence : null},
      overruns = case when ${isOverrun} then overruns + 1 else 0 end,
      rests_until = case when ${isOverrun} then now() + least(${REST} * 2 ^ least(overruns, 9), ${LONGEST_REST}) end
    where id = ${id}`);
  if (isRefused && status === 'active') {
    services.background.run('lapsed', () => tellLapsed(services, account));
  }
}

const tellLapsed = (
  services: Services,
  {
    user_id: userId,
    workspace_id: workspaceId,
    email,
  }: Omit<StoredAccount, 'id' | 'provider' | 'status'>,
) =>
  reach(services, userId, {
    kind: 'integracion_caida',
    say: (language) =>
      language === 'en'
        ? {
            title: 'A calendar got disconnected',
            body: `${email ?? 'A calendar'} no longer syncs. Connect it again in the workspace settings.`,
          }
        : {
            title: 'Se desconectó un calendario',
            body: `${email ?? 'Un calendario'} ya no se sincroniza. Volvé a conectarlo en la configuración del workspace.`,
          },
    query: `reconectar=calendario&ws=${workspaceId}`,
    pagesFirst: 'in view',
  });
