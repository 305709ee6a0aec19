import type { Database } from '../database/database';
import { json, sql } from '../database/sql';
import { addWorkspace } from '../functions/workspaces';
import { refuse } from '../refusal';
import { isUuid } from '../rights';
import type { Services } from '../services';
import type { Person } from './identify';
import { challengeOf } from './pkce';
import { seal, unseal } from './sealing';
import { type Account, openClientSession, type SignedIn } from './sessions';

const SEAL = 'authorization code';

/** Schemes that a browser would run or read on the spot instead of leaving the page. */
const UNSAFE = ['javascript:', 'data:', 'vbscript:', 'file:', 'blob:', 'about:', 'filesystem:'];
const LOOPBACK = ['127.0.0.1', 'localhost', '[::1]'];

interface Authorization {
  id: string;
  client_id: string;
  client_name: string | null;
  redirect_uri: string;
  scope: string;
  state: string | null;
  user_id: string | null;
  approved: boolean | null;
}

/** Whether codes may be sent there: another site over a safe line, a program on the same machine, or an app. */
export function isSafeRedirect(address: string): boolean {
  if (!URL.canParse(address)) return false;
  const { protocol, hostname, hash } = new URL(address);
  if (hash || UNSAFE.includes(protocol)) return false;
  return protocol !== 'http:' || LOOPBACK.includes(hostname);
}

export async function registerClient(
  db: Database,
  name: string | null,
  redirectUris: string[],
): Promise<{ id: string; created_at: string }> {
  // Programs register anew at every attempt; those that nobody lets in are forgotten.
  await db.run(sql`
    delete from outside_clients
    where created_at < now() - interval '90 days'
      and not exists (select 1 from outside_authorizations where client_id = outside_clients.id)`);
  return db.one(sql`
    insert into outside_clients (name, redirect_uris) values (${name}, ${json(redirectUris)})
    returning id, created_at`);
}

export async function isOwnRedirect(
  db: Database,
  clientId: string,
  redirectUri: string,
): Promise<boolean> {
  const client = isUuid(clientId)
    ? await db.maybe<{ redirect_uris: string[] }>(
        sql`select redirect_uris from outside_clients where id = ${clientId}`,
      )
    : null;
  const asked = withoutOwnPort(redirectUri);
  return client?.redirect_uris.some((own) => withoutOwnPort(own) === asked) ?? false;
}

/** A program on the person's machine listens at another port each time (RFC 8252, 7.3). */
function withoutOwnPort(address: string): string {
  if (!URL.canParse(address)) return address;
  const url = new URL(address);
  if (url.protocol !== 'http:' || !LOOPBACK.includes(url.hostname)) return address;
  url.port = '';
  return url.href;
}

export async function isKnownClient(db: Database, clientId: string): Promise<boolean> {
  const known = sql`select from outside_clients where id = ${clientId}`;
  return isUuid(clientId) && Boolean(await db.maybe(known));
}

/** What the program of a session calls itself. */
export async function clientOfSession(db: Database, sessionId: string): Promise<string> {
  const client = await db.maybe<{ name: string | null }>(sql`
    select name from outside_clients join sessions on client_id = outside_clients.id
    where sessions.id = ${sessionId}`);
  return client?.name ?? '';
}

/** Notes what a program asks for, until somebody decides; a day leaves time to create an account first. */
export async function askAuthorization(
  db: Database,
  asked: {
    clientId: string;
    redirectUri: string;
    codeChallenge: string;
    scope: string;
    state: string | undefined;
  },
): Promise<string> {
  await db.run(sql`
    delete from outside_authorizations
    where approved is not true and created_at < now() - interval '1 day'`);
  const { id } = await db.one<{ id: string }>(sql`
    insert into outside_authorizations (client_id, redirect_uri, code_challenge, scope, state)
    values (${asked.clientId}, ${asked.redirectUri}, ${asked.codeChallenge}, ${asked.scope}, ${asked.state})
    returning id`);
  return id;
}

/** A request that is still open, or that this person has decided; anybody else's doesn't exist. */
export async function authorizationFor(
  db: Database,
  person: Person,
  id: string,
): Promise<Authorization> {
  const found =
    isUuid(id) &&
    (await db.maybe<Authorization>(sql`
      select outside_authorizations.*, outside_clients.name as client_name
      from outside_authorizations join outside_clients on outside_clients.id = client_id
      where outside_authorizations.id = ${id} and (user_id is null or user_id = ${person.id})
        and (approved is not null or outside_authorizations.created_at > now() - interval '1 day')`));
  return (
    found || refuse(404, 'La autorización venció o ya no existe.', 'oauth_authorization_not_found')
  );
}

/** Decides a request, once, and answers where the browser goes with the decision. */
export async function decide(
  services: Services,
  db: Database,
  person: Person,
  id: string,
  approved: boolean,
): Promise<string> {
  const asked = await authorizationFor(db, person, id);
  const decided = await db.run(sql`
    update outside_authorizations
    set user_id = ${person.id}, approved = ${approved}, decided_at = now()
    where id = ${asked.id} and approved is null`);
  if (!decided) return refuse(409, 'Esta autorización ya se decidió.');
  if (approved) await ensureWorkspace(db, person);
  return decisionUrl(services, { ...asked, approved });
}

export function decisionUrl(
  { secrets }: Services,
  { id, redirect_uri, state, approved }: Authorization,
): string {
  const address = new URL(redirect_uri);
  if (approved) address.searchParams.set('code', seal(secrets, SEAL, id));
  else address.searchParams.set('error', 'access_denied');
  if (state !== null) address.searchParams.set('state', state);
  return address.href;
}

/** Trades an approval's code for tokens: once, soon, and only for the program that asked. */
export async function redeemAuthorization(
  services: Services,
  db: Database,
  grant: { code: string; clientId: string; redirectUri: string; codeVerifier: string },
): Promise<{ session: SignedIn; scope: string } | null> {
  const account = await db.maybe<Account & { scope: string; client_id: string }>(sql`
    update outside_authorizations set redeemed_at = now() from users
    where outside_authorizations.id::text = ${authorizationOf(services, grant.code)}
      and client_id::text = ${grant.clientId} and redirect_uri = ${grant.redirectUri}
      and code_challenge = ${challengeOf(grant.codeVerifier)}
      and approved and redeemed_at is null and decided_at > now() - interval '10 minutes'
      and users.id = user_id
    returning users.id, users.email, scope, client_id`);
  if (!account) return null;
  const session = await openClientSession(services, db, account, account.client_id);
  return { session, scope: account.scope };
}

/** The programs that may work in somebody's name, each once, with what it was allowed last. */
export function grantsOf(db: Database, userId: string) {
  return db.many<{ client_id: string; name: string | null; scope: string; granted_at: string }>(sql`
    select client_id, name, (array_agg(scope order by decided_at desc))[1] as scope,
      max(decided_at) as granted_at
    from outside_authorizations join outside_clients on outside_clients.id = client_id
    where user_id = ${userId} and approved
    group by client_id, name order by granted_at desc`);
}

/** Takes a program's permission back; its tokens die with it. */
export async function revokeGrant(db: Database, userId: string, clientId: string): Promise<void> {
  const revoked = isUuid(clientId)
    ? await db.run(sql`
        delete from outside_authorizations where user_id = ${userId} and client_id = ${clientId}`)
    : 0;
  if (!revoked) return refuse(404, 'Esa conexión ya no existe.', 'oauth_client_not_found');
  await db.run(sql`
    update sessions set revoked_at = now()
    where user_id = ${userId} and client_id = ${clientId} and revoked_at is null`);
}

/** A program needs somewhere to work, also for somebody who has never opened the application. */
async function ensureWorkspace(db: Database, { id }: Person): Promise<void> {
  const member = await db.maybe(sql`select 1 from workspace_members where user_id = ${id}`);
  if (!member) await addWorkspace(db, id, 'Mi workspace', 'personal');
}

function authorizationOf({ secrets }: Services, code: string): string {
  try {
    return unseal(secrets, SEAL, code);
  } catch {
    return '';
  }
}
