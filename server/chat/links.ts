import { randomInt } from 'node:crypto';
import type { MessagingChannel } from '../../src/records/messaging';
import { hashOf } from '../auth/oneTime';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import type { Chat, Written } from './channel';

export interface ChatLink extends Chat {
  name: string;
  user_id: string;
  workspace_id: string | null;
  read_all: boolean;
  read_workspace_ids: string[];
  linked_at: string;
}

const isOf = ({ channel, account }: Chat) => sql`channel = ${channel} and account = ${account}`;

export const linkOfChat = (db: Database, chat: Chat): Promise<ChatLink | null> =>
  db.maybe(sql`select * from chat_links where ${isOf(chat)}`);

/** One of each channel at most. */
export const linksOfPerson = (db: Database, userId: string): Promise<ChatLink[]> =>
  db.many(sql`select * from chat_links where user_id = ${userId}`);

const VALID = sql`made_at > now() - interval '15 minutes'`;

/** A new code for a chat whose person isn't known. It is told there and nowhere else. */
export async function codeFor(db: Database, { channel, account, name }: Written): Promise<string> {
  await db.run(sql`delete from chat_codes where not ${VALID}`);
  for (;;) {
    const code = String(randomInt(1_000_000)).padStart(6, '0');
    const isTaken = await db.maybe(sql`
      select from chat_codes
      where channel = ${channel} and code_hash = ${hashOf(code)} and account <> ${account}`);
    if (isTaken) continue;
    await db.run(sql`
      insert into chat_codes (channel, account, name, code_hash)
      values (${channel}, ${account}, ${name}, ${hashOf(code)})
      on conflict (channel, account) do update
      set name = excluded.name, code_hash = excluded.code_hash, made_at = now()`);
    return code;
  }
}

interface Told {
  channel: MessagingChannel;
  code: string;
}

const wasTold = ({ channel, code }: Told) =>
  sql`channel = ${channel} and code_hash = ${hashOf(code)} and ${VALID}`;

/** Whose the chat is that was told this code; null where none was. */
export async function nameByCode(db: Database, told: Told): Promise<string | null> {
  const chat = await db.maybe<{ name: string }>(sql`
    select name from chat_codes where ${wasTold(told)}`);
  return chat?.name ?? null;
}

/** Ties the chat that was told this code to a person; false where none was. */
export async function linkByCode(
  db: Database,
  told: Told,
  userId: string,
  workspaceId: string,
): Promise<boolean> {
  const chat = await db.maybe<Written>(sql`
    delete from chat_codes where ${wasTold(told)} returning channel, account, name`);
  if (!chat) return false;
  // A person has one chat of a channel, and a chat one person.
  await db.run(sql`
    delete from chat_links
    where channel = ${chat.channel} and user_id = ${userId} or ${isOf(chat)}`);
  await db.run(sql`
    insert into chat_links (channel, account, name, user_id, workspace_id)
    values (${chat.channel}, ${chat.account}, ${chat.name}, ${userId}, ${workspaceId})`);
  return true;
}
