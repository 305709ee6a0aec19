import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { refuse } from '../refusal';
import type { Services } from '../services';
import { type AccessToken, signAccessToken } from './accessTokens';
import { hashOf, newToken } from './oneTime';

export interface Account {
  id: string;
  email: string;
}

/** The tokens of a session, and whose it is. */
export interface SignedIn {
  jwt: string;
  refresh_token: string;
  user_id: string;
  email: string;
}

/** Two tabs may spend the same refresh token within this time. */
const GRACE_SECONDS = 10;

/** Signs a person in to the application. The second factor, where there is one, has been passed. */
export async function openSession(
  services: Services,
  db: Database,
  account: Account,
): Promise<SignedIn> {
  const session = await db.one<{ id: string }>(sql`
    insert into sessions (user_id, kind) values (${account.id}, 'app') returning id`);
  return issueTokens(services, db, account, session.id);
}

/** Lets an outside program work in somebody's name. */
export async function openClientSession(
  services: Services,
  db: Database,
  account: Account,
  clientId: string,
): Promise<SignedIn> {
  const session = await db.one<{ id: string }>(sql`
    insert into sessions (user_id, kind, client_id) values (${account.id}, 'client', ${clientId})
    returning id`);
  return issueTokens(services, db, account, session.id);
}

/** A session that is good only for asking `auth-oauth-callback` for one of the application. It can't be renewed. */
export async function openHandover(
  services: Services,
  db: Database,
  { id, email }: Account,
): Promise<SignedIn> {
  const session = await db.one<{ id: string }>(sql`
    insert into sessions (user_id, kind) values (${id}, 'handover') returning id`);
  const jwt = await signAccessToken(services, { userId: id, sessionId: session.id, email });
  // Nothing is stored for this refresh token: the client library merely insists on having one.
  return { jwt, refresh_token: newToken(), user_id: id, email };
}

/** Uses a handover session up and says whose it was. No other kind will do: an access token must not outlive itself. */
export async function takeHandover(
  db: Database,
  { sessionId, userId }: AccessToken,
): Promise<Account> {
  const account = await db.maybe<Account>(sql`
    update sessions set revoked_at = now() from users
    where sessions.id = ${sessionId} and sessions.user_id = ${userId}
      and kind = 'handover' and revoked_at is null and users.id = sessions.user_id
    returning users.id, users.email`);
  return account ?? refuse(403, 'Este ingreso ya se usó o venció. Volvé a entrar.');
}

/**
 * Trades a refresh token for a new pair, or answers null when it is good for nothing. Until the new one has been
 * spent the old one stays good: the answer may have been lost on its way. When two tokens that came from one are
 * both spent, a copy was stolen from somebody: it ends the session for both its holders.
 */
export async function renewSession(
  services: Services,
  refreshToken: string,
  clientId: string | null = null,
): Promise<SignedIn | null> {
  const tokenHash = hashOf(refreshToken);
  return services.db.transaction(async (db) => {
    const token = await db.maybe<Account & { session_id: string; outlived: boolean }>(sql`
      select users.id, users.email, session_id, exists (
        select from refresh_tokens other
        where other.session_id = token.session_id and other.token_hash <> token.token_hash
          and other.parent_hash in (token.token_hash, token.parent_hash)
          and other.replaced_at < now() - make_interval(secs => ${GRACE_SECONDS})) as outlived
      from refresh_tokens token
      join sessions on sessions.id = session_id
      join users on users.id = sessions.user_id
      where token_hash = ${tokenHash} and revoked_at is null
        and client_id is not distinct from ${clientId}::uuid
      for update of token`);
    if (!token) return null;
    if (token.outlived) {
      await revokeSession(db, token.session_id);
      return null;
    }
    await db.run(sql`
      update refresh_tokens set replaced_at = coalesce(replaced_at, now()) where token_hash = ${tokenHash}`);
    await db.run(sql`
      delete from refresh_tokens
      where session_id = ${token.session_id} and replaced_at < now() - interval '30 days'`);
    return issueTokens(services, db, token, token.session_id, tokenHash);
  });
}

/** Ends a session and with it all its tokens, at once. */
export async function revokeSession(db: Database, sessionId: string): Promise<void> {
  await db.run(sql`
    update sessions set revoked_at = now() where id = ${sessionId} and revoked_at is null`);
}

/**
 * Signs a person out everywhere else. A session that has not passed the second factor ends no other, and what
 * outside programs may do is taken back one by one, in the settings.
 */
export async function revokeOtherSessions(
  db: Database,
  { id, sessionId }: { id: string; sessionId: string },
): Promise<void> {
  await db.run(sql`
    update sessions set revoked_at = now()
    where user_id = ${id} and id <> ${sessionId} and kind in ('app', 'handover') and revoked_at is null
      and exists (select 1 from sessions own where own.id = ${sessionId} and own.kind = 'app')`);
}

async function issueTokens(
  services: Services,
  db: Database,
  { id, email }: Account,
  sessionId: string,
  parentHash: string | null = null,
): Promise<SignedIn> {
  const refreshToken = newToken();
  await db.run(sql`
    insert into refresh_tokens (token_hash, session_id, parent_hash)
    values (${hashOf(refreshToken)}, ${sessionId}, ${parentHash})`);
  const jwt = await signAccessToken(services, { userId: id, sessionId, email });
  return { jwt, refresh_token: refreshToken, user_id: id, email };
}
