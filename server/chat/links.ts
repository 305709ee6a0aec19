import { randomInt } from 'node:crypto';
import { hashOf } from '../auth/oneTime';
import type { Database } from '../database/database';
import { sql } from '../database/sql';

export interface ChatLink {
  account: string;
  name: string;
  user_id: string;
  workspace_id: string | null;
  read_all: boolean;
  read_workspace_ids: string[];
  linked_at: string;
}

const TELEGRAM = 'telegram';

export const linkOfChat = (db: Database, account: string): Promise<ChatLink | null> =>
  db.maybe(sql`select * from chat_links where channel = ${TELEGRAM} and account = ${account}`);

export const linkOfPerson = (db: Database, userId: string): Promise<ChatLink | null> =>
  db.maybe(sql`select * from chat_links where channel = ${TELEGRAM} and user_id = ${userId}`);

const VALID = sql`made_at > now() - interval '15 minutes'`;

/** A new code for a chat whose person isn't known. It is told there and nowhere else. */
export async function codeFor(db: Database, account: string, name: string): Promise<string> {
  await db.run(sql`delete from chat_codes where not ${VALID}`);
  for (;;) {
    const code = String(randomInt(1_000_000)).padStart(6, '0');
    const isFree = await db.maybe(sql`
      select from chat_codes where code_hash = ${hashOf(code)} and account <> ${account}`);
    if (isFree) continue;
    await db.run(sql`
      insert into chat_codes (channel, account, name, code_hash)
      values (${TELEGRAM}, ${account}, ${name}, ${hashOf(code)})
      on conflict (channel, account) do update
      set name = excluded.name, code_hash = excluded.code_hash, made_at = now()`);
    return code;
  }
}

/** What the chat that was told this code calls itself; null where none was. */
export async function nameByCode(db: Database, code: string): Promise<string | null> {
  const chat = await db.maybe<{ name: string }>(sql`
    select name from chat_codes
    where channel = ${TELEGRAM} and code_hash = ${hashOf(code)} and ${VALID}`);
  return chat?.name ?? null;
}

/** Ties the chat that was told this code to a person; false where none was. */
export async function linkByCode(
  db: Database,
  code: string,
  userId: string,
  workspaceId: string,
): Promise<boolean> {
  const chat = await db.maybe<{ account: string; name: string }>(sql`
    delete from chat_codes
    where channel = ${TELEGRAM} and code_hash = ${hashOf(code)} and ${VALID}
    returning account, name`);
  if (!chat) return false;
  // A person has one chat, and a chat one person.
  await db.run(sql`
    delete from chat_links
    where channel = ${TELEGRAM} and (user_id = ${userId} or account = ${chat.account})`);
  await db.run(sql`
    insert into chat_links (channel, account, name, user_id, workspace_id)
    values (${TELEGRAM}, ${chat.account}, ${chat.name}, ${userId}, ${workspaceId})`);
  return true;
}
