import { z } from 'zod';
import type { CalendarProvider } from '../../../src/records/calendar/event';
import { hashOf } from '../../auth/oneTime';
import { seal, unseal } from '../../auth/sealing';
import type { Database } from '../../database/database';
import { type SqlText, sql } from '../../database/sql';
import { refuse } from '../../refusal';
import type { Services } from '../../services';
import { ToolError } from '../../tools/ask';
import { isZone } from '../zones';
import { google } from './google';
import { openDav, openIcloud } from './icloud';
import { keepCalendars } from './keep';
import { microsoft } from './microsoft';
import { askingWith, type CalendarTokens, type ConsentedCalendars, tokensFor } from './oauth';
import type { Remote } from './remote';
import { feedAddress, openSubscription } from './subscription';

export type ConsentedProvider = 'google' | 'microsoft';
export const CONSENTED: Record<ConsentedProvider, ConsentedCalendars> = { google, microsoft };

/** What opens an account. Only this server can read it. */
const secretShape = z.discriminatedUnion('provider', [
  z.object({
    provider: z.enum(['google', 'microsoft']),
    access: z.string(),
    refresh: z.string().optional(),
    scope: z.string().optional(),
  }),
  z.object({
    provider: z.literal('apple'),
    appleId: z.string(),
    password: z.string(),
    addresses: z.array(z.string()),
  }),
  z.object({ provider: z.literal('ical'), url: z.string() }),
]);
type Secret = z.infer<typeof secretShape>;

const SEAL = 'calendar account';

export interface StoredAccount {
  id: number;
  workspace_id: string;
  user_id: string;
  provider: CalendarProvider;
  email: string | null;
  status: string;
  sealed: string | null;
  zone: string | null;
}

/** Of people who are still in the workspace. */
export const accountsWhere = (db: Database, condition: SqlText): Promise<StoredAccount[]> =>
  db.many<StoredAccount>(sql`
    select accounts.id, workspace_id, user_id, provider, email, status, sealed, timezone as zone
    from calendar_accounts accounts join workspace_members using (workspace_id, user_id)
    left join profiles using (user_id) where ${condition} order by accounts.id`);

/** Speaks with an account that is connected. */
export function openAccount(services: Services, account: StoredAccount): Remote {
  const secret = secretShape.parse(
    JSON.parse(unseal(services.secrets, SEAL, account.sealed ?? '')),
  );
  return openWith(services, secret, account);
}

function openWith(
  services: Services,
  secret: Secret,
  {
    id,
    user_id: person,
    email,
    zone,
  }: { id?: number; user_id: string; email: string | null; zone: string | null },
): Remote {
  const { settings } = services;
  const own = { person, addresses: email ? [email] : [] };
  const reader = { ...own, zone: zone && isZone(zone) ? zone : 'UTC' };
  switch (secret.provider) {
    case 'ical':
      return openSubscription(settings, secret.url, reader);
    case 'apple':
      return openIcloud(settings, secret, { ...reader, addresses: secret.addresses });
    default: {
      const { provider, ...tokens } = secret;
      const service = CONSENTED[provider];
      const renew = (worn: CalendarTokens) => renewed(services, provider, worn, id);
      return service.open(settings, askingWith(service, tokens, renew), reader, tokens);
    }
  }
}

async function renewed(
  services: Services,
  provider: ConsentedProvider,
  worn: CalendarTokens,
  accountId: number | undefined,
): Promise<CalendarTokens> {
  const { db, secrets, settings } = services;
  const lapsed = () =>
    new ToolError('caida', 'La conexión venció: hay que volver a conectarla.', 401);
  const stored = await db.maybe<{ sealed: string }>(sql`
    select sealed from calendar_accounts where id = ${accountId ?? null}`);
  if (!stored) throw lapsed();
  const now = secretShape.parse(JSON.parse(unseal(secrets, SEAL, stored.sealed)));
  if (!('access' in now)) throw lapsed();
  const { access, refresh } = now;
  // Somebody else has renewed or connected it meanwhile.
  if (access !== worn.access) return { ...worn, access, refresh };
  if (!refresh) throw lapsed();
  const grant = { grant_type: 'refresh_token', refresh_token: refresh };
  const fresh = await tokensFor(CONSENTED[provider], settings, grant).catch((error) => {
    throw error instanceof ToolError && error.trouble !== 'ocupada' ? lapsed() : error;
  });
  const tokens = {
    access: fresh.access,
    refresh: fresh.refresh ?? refresh,
    scope: fresh.scope || worn.scope,
  };
  const sealed = sealSecret(services, { provider, ...tokens });
  await db.run(sql`update calendar_accounts set sealed = ${sealed} where id = ${accountId}`);
  return tokens;
}

const sealSecret = ({ secrets }: Services, secret: Secret) =>
  seal(secrets, SEAL, JSON.stringify(secret));

export interface Owner {
  workspaceId: string;
  userId: string;
}

interface NewAccount {
  secret: Secret;
  /** Who the person is there. */
  externalId: string;
  email: string | null;
  name?: string;
}

/** Connects an account, or the same one anew: its events stay as they are. Fails with a sentence for the person. */
async function connect(
  services: Services,
  { workspaceId, userId }: Owner,
  { secret, externalId, email, name = '' }: NewAccount,
): Promise<void> {
  const { db } = services;
  const person = await db.maybe<{ timezone: string | null }>(sql`
    select timezone from profiles where user_id = ${userId}`);
  const remote = openWith(services, secret, {
    user_id: userId,
    email,
    zone: person?.timezone ?? null,
  });
  const found = await remote.calendars();
  // An address says nothing to people.
  const title = name || (email === null && found.calendars[0]?.name) || '';
  await db.transaction(async (inside) => {
    const { id } = await inside.one<{ id: number }>(sql`
      insert into calendar_accounts
        (workspace_id, user_id, provider, external_id, email, display_name, sealed)
      values (${workspaceId}, ${userId}, ${secret.provider}, ${externalId}, ${email}, ${title},
        ${sealSecret(services, secret)})
      on conflict (workspace_id, user_id, provider, external_id) do update
      set email = excluded.email, sealed = excluded.sealed, status = 'active', failure = null,
        overruns = 0, rests_until = null
      returning id`);
    await keepCalendars(inside, id, found);
  });
}

export async function connectConsented(
  services: Services,
  owner: Owner,
  provider: ConsentedProvider,
  tokens: CalendarTokens,
): Promise<void> {
  const service = CONSENTED[provider];
  const ask = askingWith(service, tokens, () => Promise.reject(new ToolError('caida', '')));
  const { id, email } = await service.whoAmI(services.settings, ask);
  await connect(services, owner, { secret: { provider, ...tokens }, externalId: id, email });
}

export async function connectIcloud(
  services: Services,
  owner: Owner,
  login: { appleId: string; password: string },
): Promise<void> {
  const dav = openDav(services.settings, login);
  const addresses = await dav.addresses(services.settings.icloudUrl).catch((error) => {
    const isRefused =
      error instanceof ToolError && ['caida', 'sin_permiso'].includes(error.trouble);
    throw isRefused
      ? new ToolError('rechazo', 'Apple no aceptó ese Apple ID con esa contraseña de aplicación.')
      : error;
  });
  await connect(services, owner, {
    secret: { provider: 'apple', ...login, addresses: [login.appleId, ...addresses] },
    externalId: login.appleId.toLowerCase(),
    email: login.appleId,
  });
}

/** Whoever knows the address of a calendar may often read it: it is kept as a password is. */
export async function subscribe(
  services: Services,
  owner: Owner,
  { url: typed, name }: { url: string; name: string },
): Promise<void> {
  const url = feedAddress(typed);
  const secret = { provider: 'ical', url } as const;
  await connect(services, owner, { secret, externalId: hashOf(url), email: null, name });
}

export async function accountWhere(db: Database, condition: SqlText): Promise<StoredAccount> {
  const [account] = await accountsWhere(db, condition);
  return account ?? refuse(404, 'Esa cuenta ya no está conectada.');
}
