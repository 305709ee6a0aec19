import { randomUUID } from 'node:crypto';
import { setTimeout as wait } from 'node:timers/promises';
import { z } from 'zod';
import { sql } from '../database/sql';
import type { Services } from '../services';
import type { Written } from './channel';
import { hear } from './hear';
import { askTelegram, LISTENING_SECONDS, telegram } from './telegram';
import { untilDone } from './untilDone';

const PAUSE = 5_000;
const HELD_SECONDS = LISTENING_SECONDS * 3;

/** It asks for news by itself, so that no address of this server need be open to the world. */
export async function listenToTelegram(services: Services, stopping: AbortSignal): Promise<void> {
  const holder = randomUUID();
  await untilDone('telegram', stopping, async () => {
    const offset = await turnOf(services, holder);
    if (offset === null) await wait(PAUSE, undefined, { signal: stopping });
    else await hearNews(services, offset, stopping);
    return false;
  });
  await services.db.run(sql`
    update chat_listeners set held_until = now() where holder = ${holder}`);
}

/** From which update on this process listens; null while another one does. */
async function turnOf({ db, settings }: Services, holder: string): Promise<number | null> {
  const until = sql`now() + make_interval(secs => ${HELD_SECONDS})`;
  const held = await db.maybe<{ next_update: number }>(sql`
    insert into chat_listeners (channel, bot, holder, held_until)
    values ('telegram', ${telegram.bot(settings)}, ${holder}, ${until})
    on conflict (channel) do update
    set holder = excluded.holder, held_until = excluded.held_until, bot = excluded.bot,
      next_update = case when chat_listeners.bot = excluded.bot then chat_listeners.next_update else 0 end
    where chat_listeners.holder = ${holder} or chat_listeners.held_until < now()
    returning next_update`);
  return held?.next_update ?? null;
}

async function hearNews(services: Services, offset: number, stopping: AbortSignal): Promise<void> {
  const asked = { offset, timeout: LISTENING_SECONDS, allowed_updates: ['message'] };
  const news = await askTelegram(services.settings, updates, 'getUpdates', asked, stopping);
  const last = news.at(-1);
  if (!last) return;
  await hear(services, news.flatMap(writtenIn));
  await services.db.run(sql`
    update chat_listeners set next_update = ${last.update_id + 1} where channel = 'telegram'`);
}

const message = z.looseObject({
  date: z.number(),
  text: z.string().optional(),
  chat: z.looseObject({ id: z.number(), type: z.string() }),
  from: z
    .looseObject({
      first_name: z.string().default(''),
      username: z.string().optional(),
      language_code: z.string().optional(),
    })
    .optional(),
});

const updates = z.array(
  z.looseObject({ update_id: z.number(), message: message.optional().catch(undefined) }),
);

function writtenIn({ update_id, message }: z.infer<typeof updates>[number]): Written[] {
  // In a group anybody would write in the name of whoever linked it.
  if (message?.chat.type !== 'private') return [];
  const { chat, from, text, date } = message;
  return [
    {
      channel: 'telegram',
      id: `${update_id}`,
      account: `${chat.id}`,
      name: from?.username ? `@${from.username}` : (from?.first_name ?? ''),
      language: from?.language_code ?? null,
      text: text ?? null,
      written_at: new Date(date * 1000).toISOString(),
    },
  ];
}
