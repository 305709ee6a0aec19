import { randomBytes } from 'node:crypto';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { refuse } from '../refusal';
import type { Settings } from '../settings';

type MailSettings = Pick<Settings, 'clipMail'>;

/** Letters that keep their meaning where a mail server writes them all small. */
const newSecret = () => randomBytes(10).toString('hex');

/** Where mail becomes clips of a workspace. A new address ends the old one at once. */
export async function clipMailAddress(
  db: Database,
  { clipMail }: MailSettings,
  workspaceId: string,
  { isNew }: { isNew: boolean },
): Promise<string> {
  if (!clipMail) return refuse(409, 'Este servidor no recibe mails.');
  const kept = isNew ? sql`excluded.secret` : sql`clip_mail_addresses.secret`;
  const { secret } = await db.one<{ secret: string }>(sql`
    insert into clip_mail_addresses (workspace_id, secret) values (${workspaceId}, ${newSecret()})
    on conflict (workspace_id) do update set secret = ${kept} returning secret`);
  const [name, domain] = clipMail.address.split('@');
  return `${name}+${secret}@${domain}`;
}

/**
 * The workspace that a mail was sent to, by what its headers say of its recipients. The secret address alone
 * counts: anybody can write any sender.
 */
export async function workspaceOfMail(db: Database, recipients: string): Promise<string | null> {
  const secrets = Array.from(
    recipients.toLowerCase().matchAll(/\+([0-9a-f]{20})@/g),
    ([, secret]) => secret,
  );
  const found = await db.maybe<{ workspace_id: string }>(sql`
    select workspace_id from clip_mail_addresses where secret = any(${secrets}) limit 1`);
  return found?.workspace_id ?? null;
}
