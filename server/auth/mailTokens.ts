import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { hashOf, newToken } from './oneTime';
import type { Account } from './sessions';

type Purpose = 'confirm' | 'enter';

const hoursGood: Record<Purpose, number> = { confirm: 48, enter: 1 };

/** A secret for one letter; whoever brings it back can read that mailbox. A sign-up's letter takes its password along. */
export async function issueMailToken(
  db: Database,
  userId: string,
  purpose: Purpose,
  passwordHash: string | null = null,
): Promise<string> {
  const token = newToken();
  await db.run(sql`delete from mail_tokens where expires_at < now()`);
  await db.run(sql`
    insert into mail_tokens (token_hash, user_id, purpose, password_hash, expires_at)
    values (${hashOf(token)}, ${userId}, ${purpose}, ${passwordHash},
      now() + make_interval(hours => ${hoursGood[purpose]}))`);
  return token;
}

/** Uses a token up, with every other one of the same purpose, and says whose it was. */
export async function redeemMailToken(
  db: Database,
  purpose: Purpose,
  token: string,
): Promise<(Account & { password_hash: string | null }) | null> {
  const owner = await db.maybe<Account & { password_hash: string | null }>(sql`
    delete from mail_tokens using users
    where users.id = user_id and token_hash = ${hashOf(token)} and purpose = ${purpose} and expires_at > now()
    returning users.id, users.email, mail_tokens.password_hash`);
  if (owner) await forgetMailTokens(db, owner.id, purpose);
  return owner;
}

export async function forgetMailTokens(
  db: Database,
  userId: string,
  purpose: Purpose,
): Promise<void> {
  await db.run(sql`delete from mail_tokens where user_id = ${userId} and purpose = ${purpose}`);
}

/**
 * Whoever read a letter sent there owns the address. Strangers may have signed up with it as well: of all passwords
 * only the one that came with this letter opens the account from now on, and none where it came with none.
 */
export async function confirmAddress(
  db: Database,
  userId: string,
  passwordHash: string | null,
): Promise<void> {
  await db.run(sql`
    update users set confirmed_at = now(), password_hash = ${passwordHash}
    where id = ${userId} and confirmed_at is null`);
  await forgetMailTokens(db, userId, 'confirm');
}
