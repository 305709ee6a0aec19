import type { Database } from '../database/database';
import { sql } from '../database/sql';
import type { Services } from '../services';
import type { SignedIn } from './sessions';

/** A session as the client library keeps it. */
export async function sessionRecord(
  { settings }: Services,
  db: Database,
  { jwt, refresh_token, user_id }: SignedIn,
): Promise<Response> {
  return Response.json({
    access_token: jwt,
    token_type: 'bearer',
    expires_in: settings.accessTokenSeconds,
    expires_at: Math.floor(Date.now() / 1000) + settings.accessTokenSeconds,
    refresh_token,
    user: await userRecord(db, user_id),
  });
}

/** A person as the client library knows them. */
export async function userRecord(db: Database, userId: string): Promise<Record<string, unknown>> {
  const user = await db.one<{ providers: string[]; full_name: string | null }>(sql`
    select users.id, email, created_at, confirmed_at, confirmed_at as email_confirmed_at, full_name,
      array(select provider from identities where user_id = users.id order by created_at) as providers
    from users left join profiles on profiles.user_id = users.id
    where users.id = ${userId}`);
  const { providers, full_name, ...fields } = user;
  return {
    ...fields,
    aud: 'authenticated',
    role: 'authenticated',
    app_metadata: { provider: providers[0] ?? 'email', providers: ['email', ...providers] },
    user_metadata: { full_name },
  };
}
