import { type ZodType, z } from 'zod';
import type { Settings } from '../settings';

const message = z.looseObject({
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

export const updates = z.array(
  z.looseObject({ update_id: z.number(), message: message.optional().catch(undefined) }),
);

export type Update = z.infer<typeof updates>[number];
export type Message = z.infer<typeof message>;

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

/** The longest message that Telegram takes. */
const LONGEST = 4000;

export const say = (settings: Settings, account: string, text: string): Promise<unknown> =>
  askTelegram(settings, z.unknown(), 'sendMessage', {
    chat_id: account,
    text: text.length > LONGEST ? `${text.slice(0, LONGEST)}…` : text,
    link_preview_options: { is_disabled: true },
  });
