import type { Database } from '../database/database';
import { json, sql } from '../database/sql';
import type { Services } from '../services';
import type { Mail } from './mailer';

interface Waiting {
  id: number;
  mail: Mail;
}

/** Older news only confuses. */
const OLDEST = sql`now() - interval '12 hours'`;

/** Sends news, now or as soon as the mail server is back. */
export async function post(services: Services, mail: Mail): Promise<void> {
  await sendWaiting(services, await keepLetters(services.db, [mail]));
}

/** Notes letters down, in one transaction with what then counts as told. `sendWaiting` sends them. */
export function keepLetters(db: Database, mails: readonly Mail[]): Promise<Waiting[]> {
  return db.many<Waiting>(sql`
    insert into waiting_letters (mail) select value from jsonb_array_elements(${json(mails)})
    returning id, mail`);
}

export async function sendWaiting(
  { db, mailer }: Services,
  letters: readonly Waiting[],
): Promise<void> {
  for (const { id, mail } of letters) {
    try {
      await mailer.send(mail);
    } catch (error) {
      console.warn('[mail]', error);
      if (!isFinal(error)) continue;
    }
    await db.run(sql`delete from waiting_letters where id = ${id}`);
  }
}

/** What earlier tries left behind. Of several processes one sends each. */
export async function sendLeftLetters(services: Services): Promise<void> {
  const { db } = services;
  await db.run(sql`delete from waiting_letters where written_at < ${OLDEST}`);
  const due = await db.many<Waiting>(sql`
    update waiting_letters set next_try_at = now() + interval '5 minutes'
    where next_try_at <= now() returning id, mail`);
  await sendWaiting(services, due);
}

/** The mail server knows no such address, or never takes such a letter. */
function isFinal(error: unknown): boolean {
  const { code, responseCode = 0 } = error as { code?: string; responseCode?: number };
  return responseCode >= 500 && (code === 'EENVELOPE' || code === 'EMESSAGE');
}
