import { CANALES_DE_VINCULO, type MessagingChannel } from '../../src/records/messaging';
import { sql } from '../database/sql';
import type { Services } from '../services';
import { CHANNELS } from './channels';
import { listenToTelegram } from './telegramNews';
import { untilDone } from './untilDone';

/** Hears what people write to the bots that this server has, and finds out how people find those. */
export function listenToChats(services: Services): void {
  const { settings, background } = services;
  for (const name of CANALES_DE_VINCULO) {
    const bot = CHANNELS[name].bot(settings);
    if (!bot) continue;
    background.run(name, (stopping) =>
      untilDone(name, stopping, () => keepHandle(services, name, bot)),
    );
  }
  if (settings.telegramToken) {
    background.run('telegram', (stopping) => listenToTelegram(services, stopping));
  }
}

async function keepHandle(
  { db, settings }: Services,
  name: MessagingChannel,
  bot: string,
): Promise<boolean> {
  const handle = await CHANNELS[name].handle(settings);
  await db.run(sql`
    insert into chat_bots (channel, bot, handle) values (${name}, ${bot}, ${handle})
    on conflict (channel) do update set bot = excluded.bot, handle = excluded.handle`);
  return true;
}
