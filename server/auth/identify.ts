import { sql } from '../database/sql';
import { refuse } from '../refusal';
import type { Services } from '../services';
import { readAccessToken } from './accessTokens';

/** The signed-in person behind a request. */
export interface Person {
  id: string;
  email: string;
  sessionId: string;
}

export function bearerOf(request: Request): string | null {
  return /^Bearer (.+)$/i.exec(request.headers.get('authorization') ?? '')?.[1] ?? null;
}

/**
 * Who holds this token. Only a session of the application counts: one that a mailed link or an outside
 * provider opened has not passed the second factor yet.
 */
export async function identify(
  services: Services,
  token: string | null,
  { evenHandover = false } = {},
): Promise<Person> {
  if (!token) return refuse(401, 'Invalid JWT');
  const { userId, sessionId } = await readAccessToken(services, token);
  const person = await services.db.maybe<Person>(sql`
    select users.id, users.email, sessions.id as "sessionId"
    from sessions join users on users.id = sessions.user_id
    where sessions.id = ${sessionId} and sessions.user_id = ${userId}
      and (sessions.kind = 'app' or (sessions.kind = 'handover' and ${evenHandover}))
      and sessions.revoked_at is null`);
  return person ?? refuse(401, 'Invalid JWT');
}
