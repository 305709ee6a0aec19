import type { Database } from '../database/database';
import { json, sql } from '../database/sql';
import type { Mail } from '../mail/mailer';
import { keepLetters, post, sendWaiting } from '../mail/waiting';
import type { Services } from '../services';

/** A chat took this text and may yet say that it never arrived, or has said so by now: then a letter brings it. */
export async function mailIfLost(services: Services, receipt: string, mail: Mail): Promise<void> {
  const { is_lost } = await services.db.one<{ is_lost: boolean }>(sql`
    insert into chat_receipts (id, mail) values (${receipt}, ${json(mail)})
    on conflict (id) do update set mail = excluded.mail returning is_lost`);
  if (is_lost) await post(services, mail);
}

/** A text never arrived. It may be told before `mailIfLost` has noted it down, and more than once. */
export async function noteLost(services: Services, receipt: string, why: string): Promise<void> {
  const letters = await services.db.transaction(async (inside) => {
    const lost = await inside.maybe<{ mail: Mail | null }>(sql`
      insert into chat_receipts (id, is_lost) values (${receipt}, true)
      on conflict (id) do update set is_lost = true where not chat_receipts.is_lost returning mail`);
    if (lost) console.warn('[whatsapp] a text never arrived:', why);
    return lost?.mail ? keepLetters(inside, [lost.mail]) : [];
  });
  if (letters.length > 0) services.background.run('mail', () => sendWaiting(services, letters));
}

export const forgetReceipts = (db: Database) =>
  db.run(sql`delete from chat_receipts where made_at < now() - interval '2 days'`);
