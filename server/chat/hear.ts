import { json, sql } from '../database/sql';
import { type MailLanguage, mailLanguage } from '../mail/letters';
import { keepLetters, sendWaiting } from '../mail/waiting';
import type { Services } from '../services';
import { answerTo } from './answer';
import { ChatRefusal } from './ask';
import type { Written } from './channel';
import { CHANNELS } from './channels';
import { codeFor, linkOfChat } from './links';
import { forgetReceipts } from './lost';
import { logFailure } from './untilDone';

const ALIVE_EVERY = 10_000;
const isLeft = sql`not is_answered and alive_at < now() - interval '35 seconds'`;
/** Then only its id, its chat and its hour still count. */
const answered = sql`is_answered = true, text = null, name = ''`;
/** What stops the server each time isn't tried for ever. */
const MOST_ATTEMPTS = 3;
/** Later nobody waits for a code. */
const isNew = sql`written_at > now() - interval '1 hour'`;
/** WhatsApp sends again what wasn't confirmed for a week. */
const KNOWN_DAYS = 8;
/** Of one heap of messages. */
const AT_ONCE = 10;

/** Notes down what people wrote. It is answered afterwards, also where this server ends before that. */
export async function hear(services: Services, written: readonly Written[]): Promise<void> {
  const fresh = await services.db.many(sql`
    insert into chat_messages (channel, id, account, name, language, text, written_at)
    select channel, id, account, name, language, text, written_at
    from jsonb_to_recordset(${json(written)}) as written (
      channel text, id text, account text, name text, language text, text text, written_at timestamptz)
    on conflict do nothing returning number`);
  // A model takes its time; others are answered meanwhile.
  for (const _ of fresh.slice(0, AT_ONCE)) {
    services.background.run('chat', (stopping) => answerWaiting(services, stopping));
  }
}

/** Answers what a server that stopped has left, and forgets what can't come again. */
export async function answerLeft(services: Services, stopping: AbortSignal): Promise<void> {
  await services.db.run(sql`
    delete from chat_messages where written_at < now() - make_interval(days => ${KNOWN_DAYS})`);
  await services.db.run(sql`
    update chat_messages set ${answered}
    where ${isLeft} and attempts >= ${MOST_ATTEMPTS}`);
  await forgetReceipts(services.db);
  await answerWaiting(services, stopping);
}

type Waiting = Written & { number: number };

async function answerWaiting(services: Services, stopping: AbortSignal): Promise<void> {
  const { db } = services;
  while (!stopping.aborted) {
    // What one person wrote is done in its order, but for questions to a model.
    const next = await db.maybe<Waiting>(sql`
      with first as materialized (
        select channel, account, min(number) as number from chat_messages
        where not is_answered and text not like '?%' group by channel, account)
      update chat_messages set alive_at = now(), attempts = attempts + 1
      where number = (
        select number from chat_messages message
        where ${isLeft} and not exists (
          select from first
          where first.channel = message.channel and first.account = message.account
            and first.number < message.number)
        order by number limit 1 for update skip locked)
      returning number, channel, id, account, name, language, text`);
    if (!next) return;
    const own = sql`number = ${next.number}`;
    const alive = setInterval(() => {
      db.run(sql`update chat_messages set alive_at = now() where ${own}`).catch(() => {});
    }, ALIVE_EVERY);
    try {
      const link = await linkOfChat(db, next);
      if (link) {
        const text = await answerTo({ services, link, written: next, stopping });
        // It is done now, whatever becomes of its answer.
        const kept = await db.transaction(async (inside) => {
          await inside.run(sql`update chat_messages set ${answered} where ${own}`);
          return keepLetters(inside, [{ channel: next.channel, account: next.account, text }]);
        });
        await sendWaiting(services, kept);
        continue;
      }
      const isTold = await introduce(services, next);
      // A code isn't kept to be read. Soon there is another one.
      if (
        !isTold &&
        (await db.run(sql`update chat_messages set attempts = 0 where ${own} and ${isNew}`))
      )
        continue;
    } catch (error) {
      if (stopping.aborted) {
        await db.run(sql`update chat_messages set alive_at = '-infinity' where ${own}`);
        return;
      }
      // Who blocked the bot meanwhile keeps nobody else from being heard.
      logFailure(next.channel, error);
    } finally {
      clearInterval(alive);
    }
    await db.run(sql`update chat_messages set ${answered} where ${own}`);
  }
}

/** False where the chat is away. */
async function introduce(services: Services, written: Written): Promise<boolean> {
  const text = await introduction(services, written);
  try {
    await CHANNELS[written.channel].say(services.settings, written.account, text);
    return true;
  } catch (error) {
    if (error instanceof ChatRefusal) throw error;
    logFailure(written.channel, error);
    return false;
  }
}

async function introduction({ db, settings }: Services, written: Written): Promise<string> {
  const { channel, language } = written;
  const code = await codeFor(db, written);
  const languages: MailLanguage[] = language ? [mailLanguage(language)] : ['es', 'en'];
  const address = `${settings.publicUrl}/workspace?vincular=${channel}&codigo=${code}`;
  return [...languages.map((each) => CODE[each](code)), address].join('\n');
}

const CODE = {
  es: (code: string) =>
    `Tu código es ${code}. Pegalo en Quorvanelle, en Configuración de cuenta → Mensajería, o abrí este enlace. Vale por 15 minutos.`,
  en: (code: string) =>
    `Your code is ${code}. Paste it in Quorvanelle, in Account settings → Messaging, or open this link. It is good for 15 minutes.`,
};
