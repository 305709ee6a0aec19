import { createHash } from 'node:crypto';
import { API_TOKEN_PREFIX, type ApiTokenType } from '../../src/records/apiToken';
import type { MessagingChannel } from '../../src/records/messaging';
import { sql } from '../database/sql';
import { refuse } from '../refusal';
import type { Services } from '../services';
import type { Person } from './identify';

/** A program that works in a person's name, let in by that person or with a token of theirs. */
export interface OutsideProgram {
  /** What it calls itself: anybody may choose any name. */
  name: string;
  /** A token works in its own workspace alone; null for all of the person's. */
  workspaceId: string | null;
  /** By which door it came in. */
  via: ApiTokenType | MessagingChannel;
}

/** Who calls a function; `outside` is null where that is the application itself. */
export interface Caller {
  user: Person;
  outside: OutsideProgram | null;
}

/** Only this is stored: whoever reads the database holds no token. */
export function hashApiToken(token: string): string {
  return createHash('sha256').update(token).digest('hex');
}

export const isApiToken = (token: string | null): token is string =>
  token?.startsWith(API_TOKEN_PREFIX) ?? false;

/** Whose personal token this is. One that was made for something else opens nothing here. */
export async function holderOf(
  { db }: Services,
  token: string,
  type: ApiTokenType,
): Promise<Caller> {
  const held = await db.maybe<Person & { name: string; workspaceId: string }>(sql`
    update api_tokens set last_used_at = now() from users
    where token_hash = ${hashApiToken(token)} and token_type = ${type} and users.id = user_id
    returning users.id, users.email, session_id as "sessionId", name,
      workspace_id as "workspaceId"`);
  if (!held) return refuse(401, 'Ese token fue revocado o no sirve para esto.');
  const { name, workspaceId, ...user } = held;
  return { user, outside: { name, workspaceId, via: type } };
}

/** Whether anybody holds this token, whatever it is for. */
export async function isKnownApiToken({ db }: Services, token: string): Promise<boolean> {
  const known = sql`select from api_tokens where token_hash = ${hashApiToken(token)}`;
  return Boolean(await db.maybe(known));
}
