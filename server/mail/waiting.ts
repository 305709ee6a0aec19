import { ChatRefusal } from '../chat/ask';
import type { Said } from '../chat/channel';
import { CHANNELS } from '../chat/channels';
import { logFailure } from '../chat/untilDone';
import type { Database } from '../database/database';
import { json, sql } from '../database/sql';
import type { Services } from '../services';
import type { Mail } from './mailer';

/** A letter, or what a bot answers in a chat. */
type Letter = Mail | Said;

interface Waiting {
  id: number;
  mail: Letter;
}

/** Older news only confuses. */
const OLDEST = sql`now() - interval '12 hours'`;
/** Whoever asked in a chat looks at it still. */
const PAUSE = sql`case when mail ->> 'channel' is null then interval '5 minutes' else interval '1 minute' end`;

/** Sends news, now or as soon as the mail server is back. */
export async function post(services: Services, mail: Mail): Promise<void> {
  await sendWaiting(services, await keepLetters(services.db, [mail]));
}

/** Notes letters down, in one transaction with what then counts as told. `sendWaiting` sends them. */
export function keepLetters(db: Database, mails: readonly Letter[]): Promise<Waiting[]> {
  return db.many<Waiting>(sql`
    insert into waiting_letters (mail, next_try_at)
    select mail, now() + ${PAUSE} from jsonb_array_elements(${json(mails)}) mail
    returning id, mail`);
}

export async function sendWaiting(services: Services, letters: readonly Waiting[]): Promise<void> {
  for (const { id, mail } of letters) {
    try {
      if ('channel' in mail) await say(services, id, mail);
      else await services.mailer.send(mail);
    } catch (error) {
      if ('channel' in mail) logFailure(mail.channel, error);
      else console.warn('[mail]', error);
      if (!isFinal(error)) continue;
    }
    await services.db.run(sql`delete from waiting_letters where id = ${id}`);
  }
}

const say = ({ settings }: Services, id: number, { channel, account, text }: Said) =>
  CHANNELS[channel].say(settings, account, text, `${MARK}${id}`);

const MARK = 'waiting ';

/** A chat says that it took these, whatever became of its answer. */
export const forgetTaken = (db: Database, marks: readonly string[]) =>
  db.run(sql`
    delete from waiting_letters
    where mail ->> 'channel' is not null and ${MARK} || id = any(${marks})`);

/** What earlier tries left behind. Of several processes one sends each. */
export async function sendLeftLetters(services: Services): Promise<void> {
  const { db } = services;
  await db.run(sql`delete from waiting_letters where written_at < ${OLDEST}`);
  const due = await db.many<Waiting>(sql`
    update waiting_letters set next_try_at = now() + ${PAUSE}
    where next_try_at <= now() returning id, mail`);
  await sendWaiting(services, due);
}

/** Nobody is there to receive it, or it is never taken. */
function isFinal(error: unknown): boolean {
  if (error instanceof ChatRefusal) return true;
  const { code, responseCode = 0 } = error as { code?: string; responseCode?: number };
  return responseCode >= 500 && (code === 'EENVELOPE' || code === 'EMESSAGE');
}
