import { z } from 'zod';
import { oneLine } from '../../src/records/oneLine';
import type { Settings } from '../settings';
import { askChat, ChatRefusal } from './ask';
import { type Channel, sayable } from './channel';

export const whatsapp: Channel = {
  title: 'WhatsApp',
  bot: (settings) => settings.whatsapp?.phoneId ?? null,
  async handle(settings) {
    const shape = z.object({ display_phone_number: z.string() });
    const number = await askWhatsApp(settings, '?fields=display_phone_number');
    return shape.parse(number).display_phone_number;
  },
  link: (handle) => `https://wa.me/${handle.replace(/\D/g, '')}`,
  say: (settings, account, text, mark) =>
    send(settings, account, {
      type: 'text',
      biz_opaque_callback_data: mark,
      text: { body: sayable(text), preview_url: false },
    }),
  sayLate(settings, account, text) {
    const { name, language } = settings.whatsapp?.reminderTemplate ?? {};
    if (!name) return null;
    const parameters = [{ type: 'text', text: sayable(oneLine(text), LONGEST_PARAMETER) }];
    return send(settings, account, {
      type: 'template',
      template: { name, language: { code: language }, components: [{ type: 'body', parameters }] },
    });
  },
};

/** A template with all its words has 1,024 letters. */
const LONGEST_PARAMETER = 900;

const accepted = z.object({ messages: z.tuple([z.object({ id: z.string() })]) });

async function send(settings: Settings, account: string, message: object): Promise<string> {
  const to = { messaging_product: 'whatsapp', recipient_type: 'individual', recipient: account };
  const answer = await askWhatsApp(settings, '/messages', { ...to, ...message });
  return accepted.parse(answer).messages[0].id;
}

/** Too much at once, out of order for now, or a token that somebody has to renew. */
const PASSING = new Set([1, 2, 4, 190, 80007, 130429, 131000, 131016, 131056, 133004]);

const refused = z.object({ error: z.object({ code: z.number(), type: z.string().default('') }) });

async function askWhatsApp(
  { whatsapp: number }: Settings,
  path: string,
  fields?: object,
): Promise<unknown> {
  if (!number) throw new Error('WhatsApp has no number here');
  const { url, phoneId, token } = number;
  const answer = await askChat('WhatsApp', `${url}/${phoneId}${path}`, { token, fields });
  const { data } = refused.safeParse(answer);
  // Its own sentence may name the token.
  if (data) {
    const { code, type } = data.error;
    const why = `WhatsApp refused with ${code} ${type}`.trim();
    throw PASSING.has(code) ? new Error(why) : new ChatRefusal(why);
  }
  return answer;
}
