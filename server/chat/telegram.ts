import { type ZodType, z } from 'zod';
import type { Settings } from '../settings';
import type { Channel } from './channel';

export const telegram: Channel = {
  title: 'Telegram',
  bot: ({ telegramToken }) => telegramToken && numberOf(telegramToken),
  async handle(settings) {
    const me = await askTelegram(settings, z.looseObject({ username: z.string() }), 'getMe', {});
    return `@${me.username}`;
  },
  link: (handle) => `https://t.me/${handle.slice(1)}`,
  say: (settings, account, text) =>
    askTelegram(settings, z.unknown(), 'sendMessage', {
      chat_id: account,
      text,
      link_preview_options: { is_disabled: true },
    }),
};

/** What a token begins with is no secret. */
const numberOf = (token: string): string => token.split(':')[0] ?? '';

/** How long Telegram holds a question for news open. */
export const LISTENING_SECONDS = 25;

/** One call of the bot. Its address holds the token: no error may tell it. */
export async function askTelegram<Answer>(
  { telegramUrl, telegramToken }: Pick<Settings, 'telegramUrl' | 'telegramToken'>,
  shape: ZodType<Answer>,
  method: string,
  fields: object,
  signal?: AbortSignal,
): Promise<Answer> {
  const patience = AbortSignal.timeout((LISTENING_SECONDS + 15) * 1000);
  const response = await fetch(`${telegramUrl}/bot${telegramToken}/${method}`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify(fields),
    redirect: 'error',
    signal: signal ? AbortSignal.any([signal, patience]) : patience,
  }).catch((error: Error) => {
    throw new Error(`Telegram doesn't answer (${error.name})`);
  });
  const reply = z
    .object({ ok: z.boolean(), description: z.string().optional(), result: z.unknown() })
    .parse(await response.json());
  if (!reply.ok) throw new Error(`Telegram refused ${method}: ${reply.description}`);
  return shape.parse(reply.result);
}
