import { type ZodType, z } from 'zod';
import type { Settings } from '../settings';
import { askChat, ChatRefusal } from './ask';
import { type Channel, sayable } from './channel';

export const telegram: Channel = {
  title: 'Telegram',
  bot: ({ telegramToken }) => telegramToken && numberOf(telegramToken),
  async handle(settings) {
    const me = await askTelegram(settings, z.looseObject({ username: z.string() }), 'getMe', {});
    return `@${me.username}`;
  },
  link: (handle) => `https://t.me/${handle.slice(1)}`,
  async say(settings, account, text) {
    await askTelegram(settings, z.unknown(), 'sendMessage', {
      chat_id: account,
      text: sayable(text),
      link_preview_options: { is_disabled: true },
    });
    return null;
  },
};

/** What a token begins with is no secret. */
const numberOf = (token: string): string => token.split(':')[0] ?? '';

/** How long Telegram holds a question for news open. */
export const LISTENING_SECONDS = 25;

export async function askTelegram<Answer>(
  { telegramUrl, telegramToken }: Pick<Settings, 'telegramUrl' | 'telegramToken'>,
  shape: ZodType<Answer>,
  method: string,
  fields: object,
  signal?: AbortSignal,
): Promise<Answer> {
  const address = `${telegramUrl}/bot${telegramToken}/${method}`;
  const patience = LISTENING_SECONDS + 15;
  const reply = answer.parse(await askChat('Telegram', address, { fields, signal, patience }));
  if (!reply.ok) {
    const why = `Telegram refused ${method}: ${reply.description}`;
    throw FOR_GOOD.includes(reply.error_code) ? new ChatRefusal(why) : new Error(why);
  }
  return shape.parse(reply.result);
}

/** There is no such chat, or the bot is blocked in it. */
const FOR_GOOD = [400, 403];

const answer = z.object({
  ok: z.boolean(),
  error_code: z.number().default(0),
  description: z.string().optional(),
  result: z.unknown(),
});
