import { addressParser, type Email } from 'postal-mime';
import { puede } from '../../src/records/roles';
import type { WorkspaceRole } from '../../src/records/workspace';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import type { Settings } from '../settings';

type Headers = Pick<Email, 'headers'>;

const addressesIn = ({ headers }: Headers, of: RegExp) =>
  headers
    .filter(({ key }) => of.test(key))
    .flatMap(({ value }) => addressParser(value, { flatten: true }))
    .map(({ address = '' }) => address.toLowerCase());

/**
 * Who has sent a mail, as far as the mailbox's own server vouches for it: anybody can write any sender, and a line
 * that says it was looked into as well. Servers put theirs on top.
 */
export function vouchedSender(mail: Headers, server: string): string | null {
  const [sender = '', ...others] = addressesIn(mail, /^from$/);
  const looked = mail.headers.find(({ key }) => key === 'authentication-results');
  const [by = '', ...results] = withoutWords(looked?.value ?? '').split(';');
  const [found = '', ...more] = results.filter((result) => /^\s*dmarc\s*=/i.test(result));
  const domain = /^\s*dmarc\s*=\s*pass\s.*\bheader\.from\s*=\s*(\S+)/is.exec(found)?.[1];
  const isTheirs = by.trim().split(/\s/)[0]?.toLowerCase() === server.toLowerCase();
  const isSure = isTheirs && others.length === 0 && more.length === 0;
  return isSure && domain && sender.endsWith(`@${domain.toLowerCase()}`) ? sender : null;
}

/** Without comments and what stands in quotes, which the sender may have chosen. Nothing where one doesn't end. */
function withoutWords(text: string): string {
  let [rest, depth, isQuoted] = ['', 0, false];
  for (const [sign] of text.matchAll(/\\.|./gs)) {
    const isWord = isQuoted || depth > 0;
    if (sign === '"' && depth === 0) isQuoted = !isQuoted;
    else if (sign === '(' && !isQuoted) depth += 1;
    else if (sign === ')' && !isQuoted) depth = Math.max(0, depth - 1);
    else if (!isWord) rest += sign;
  }
  return depth === 0 && !isQuoted ? rest : '';
}

/** Whose mail to the general address it is, and the first workspace in which they may write. */
export async function senderOf(
  db: Database,
  { clipMail }: Pick<Settings, 'clipMail'>,
  mail: Headers,
  recipients: RegExp,
): Promise<{ userId: string; workspaceId: string } | null> {
  if (!clipMail?.vouching) return null;
  const isForAll = addressesIn(mail, recipients).includes(clipMail.address.toLowerCase());
  const email = isForAll && vouchedSender(mail, clipMail.vouching);
  if (!email) return null;
  const places = await db.many<{ userId: string; workspaceId: string; role: WorkspaceRole }>(sql`
    select users.id as "userId", workspace_id as "workspaceId", role
    from users join workspace_members on user_id = users.id join workspaces on workspaces.id = workspace_id
    where email = ${email} and confirmed_at is not null
    order by workspaces.created_at, workspaces.id`);
  return places.find(({ role }) => puede(role, 'write')) ?? null;
}
