import type { Database } from '../database/database';
import { sql } from '../database/sql';
import type { Services } from '../services';
import type { Chat, Receipt } from './channel';
import { CHANNELS } from './channels';
import { linksOfPerson } from './links';
import { logFailure } from './untilDone';

/** Tells a person something in every chat that they linked. Answers the receipts of those that took it. */
export async function tellInChats(
  { db, settings }: Services,
  userId: string,
  text: string,
): Promise<Receipt[]> {
  const links = await linksOfPerson(db, userId);
  const taken = await Promise.all(
    links.map(async (link) => {
      const { bot, say, sayLate } = CHANNELS[link.channel];
      if (!bot(settings)) return [];
      const isLate = sayLate && !(await wroteToday(db, link));
      try {
        const said = (isLate ? sayLate : say)(settings, link.account, text);
        return said ? [await said] : [];
      } catch (error) {
        logFailure(link.channel, error);
        return [];
      }
    }),
  );
  return taken.flat();
}

const wroteToday = (db: Database, { channel, account }: Chat) =>
  db.maybe(sql`
    select from chat_messages
    where channel = ${channel} and account = ${account} and written_at > now() - interval '24 hours'
    limit 1`);
