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
 * What a session is good for. 'app': everything the application does. 'handover': opened by a mailed link or an
 * outside provider, before any second factor. 'client': an outside program that works in somebody's name.
 */
export type SessionKind = 'app' | 'handover' | 'client';

/** Who holds this token. Unless told otherwise, only a session of the application counts. */
export async function identify(
  services: Services,
  token: string | null,
  kinds: readonly SessionKind[] = ['app'],
): Promise<Person> {
  if (!token) return refuse(401, 'Invalid JWT');
  const { userId, sessionId } = await readAccessToken(services, token);
  const person = await services.db.maybe<Person>(sql`
    select users.id, users.email, sessions.id as "sessionId"
    from sessions join users on users.id = sessions.user_id
    where sessions.id = ${sessionId} and sessions.user_id = ${userId}
      and sessions.kind = any(${kinds}) and sessions.revoked_at is null`);
  return person ?? refuse(401, 'Invalid JWT');
}
