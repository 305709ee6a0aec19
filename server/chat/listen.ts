import { randomUUID } from 'node:crypto';
import { setTimeout as wait } from 'node:timers/promises';
import { z } from 'zod';
import { sql } from '../database/sql';
import { mailLanguage } from '../mail/letters';
import type { Services } from '../services';
import { answerTo } from './answer';
import { codeFor, linkOfChat } from './links';
import { askTelegram, LISTENING_SECONDS, type Message, say, updates } from './telegram';

const PAUSE = 5_000;
/** Where the token is wrong or Telegram can't be reached, nothing changes soon. */
const LONGEST_PAUSE = 300_000;
const HELD_SECONDS = LISTENING_SECONDS * 3;

/**
 * Hears what people write to the bot. It asks for news by itself, so that no address of this server need be
 * open to the world.
 */
export function listenToChats(services: Services): void {
  const { settings, db, background } = services;
  if (!settings.telegramToken) return;
  const holder = randomUUID();
  background.run('telegram', async (stopping) => {
    let pause = PAUSE;
    while (!stopping.aborted) {
      try {
        const offset = await turnOf(services, holder);
        if (offset === null) await wait(PAUSE, undefined, { signal: stopping });
        else await hearNews(services, offset, stopping);
        pause = PAUSE;
      } catch (error) {
        if (stopping.aborted) break;
        logFailure(error);
        await wait(pause, undefined, { signal: stopping }).catch(() => {});
        pause = Math.min(pause * 2, LONGEST_PAUSE);
      }
    }
    await db.run(sql`update chat_listeners set held_until = now() where holder = ${holder}`);
  });
}

const logFailure = (error: unknown) =>
  console.error('[telegram]', error instanceof Error ? error.message : error);

/** From which update on this process listens; null while another one does. */
async function turnOf({ db, settings }: Services, holder: string): Promise<number | null> {
  const until = sql`now() + make_interval(secs => ${HELD_SECONDS})`;
  const held = await db.maybe<{ next_update: number; bot_name: string }>(sql`
    insert into chat_listeners (channel, holder, held_until)
    values ('telegram', ${holder}, ${until})
    on conflict (channel) do update set holder = excluded.holder, held_until = excluded.held_until
    where chat_listeners.holder = ${holder} or chat_listeners.held_until < now()
    returning next_update, bot_name`);
  if (held && !held.bot_name) {
    const me = await askTelegram(settings, z.looseObject({ username: z.string() }), 'getMe', {});
    await db.run(sql`
      update chat_listeners set bot_name = ${me.username} where channel = 'telegram'`);
  }
  return held?.next_update ?? null;
}

async function hearNews(services: Services, offset: number, stopping: AbortSignal): Promise<void> {
  const { settings, db } = services;
  const asked = { offset, timeout: LISTENING_SECONDS, allowed_updates: ['message'] };
  const news = await askTelegram(settings, updates, 'getUpdates', asked, stopping);
  for (const { update_id: id, message } of news) {
    // Who blocked the bot meanwhile keeps nobody else from being heard.
    const answer = async () => {
      if (message) await hear(services, message, `telegram ${id}`).catch(logFailure);
    };
    // A model takes its time; others are heard meanwhile.
    if (message?.text?.startsWith('?')) services.background.run('telegram', answer);
    else await answer();
    await db.run(sql`
      update chat_listeners set next_update = ${id + 1} where channel = 'telegram'`);
  }
}

async function hear(services: Services, { chat, from, text }: Message, id: string): Promise<void> {
  const { db, settings } = services;
  // In a group anybody would write in the name of whoever linked it.
  if (chat.type !== 'private') return;
  const account = String(chat.id);
  const link = await linkOfChat(db, account);
  const language = mailLanguage(from?.language_code);
  if (!link) {
    const name = from?.username ? `@${from.username}` : (from?.first_name ?? '');
    const code = await codeFor(db, account, name);
    const address = `${settings.publicUrl}/workspace?vincular=telegram&codigo=${code}`;
    await say(settings, account, CODE[language](code, address));
  } else if (text?.trim()) {
    await say(settings, account, await answerTo({ services, link, text: text.trim(), id }));
  } else {
    await say(settings, account, ONLY_TEXT[language]);
  }
}

const CODE = {
  es: (code: string, address: string) =>
    `Tu código es ${code}. Pegalo en Quorvanelle, en Configuración de cuenta → Mensajería, o abrí este enlace. Vale por 15 minutos.\n${address}`,
  en: (code: string, address: string) =>
    `Your code is ${code}. Paste it in Quorvanelle, in Account settings → Messaging, or open this link. It is good for 15 minutes.\n${address}`,
};

const ONLY_TEXT = { es: 'Por ahora leo sólo texto.', en: 'For now I read text alone.' };
