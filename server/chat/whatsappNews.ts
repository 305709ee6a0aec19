import { createHmac } from 'node:crypto';
import { Hono } from 'hono';
import { bodyLimit } from 'hono/body-limit';
import { type ZodType, z } from 'zod';
import { OF_ANYBODY, tooLarge } from '../bodies';
import { text } from '../input';
import { parseJson } from '../json';
import { forgetTaken } from '../mail/waiting';
import { refuse } from '../refusal';
import { isSameSecret } from '../secrets';
import type { Services } from '../services';
import type { WhatsAppNumber } from '../settings';
import type { Written } from './channel';
import { hear } from './hear';
import { noteLost } from './lost';

/** WhatsApp sends up to 3 MB at once. */
const LARGEST = 4 * 1024 * 1024;
/** Anybody may begin to send that much: so many are read at a time, and WhatsApp comes again. */
const LARGE_AT_ONCE = 5;

/** The address that WhatsApp calls when somebody writes. What isn't confirmed soon comes again. */
export function whatsAppRoutes(services: Services): Hono {
  const routes = new Hono();
  const number = services.settings.whatsapp;
  if (!number) return routes;
  let large = 0;

  routes.get('/', ({ req, text }) => {
    const { 'hub.mode': mode, 'hub.verify_token': token = '', ...rest } = req.query();
    const isMeant = mode === 'subscribe' && isSameSecret(token, number.verifyToken);
    return isMeant ? text(rest['hub.challenge'] ?? '') : text('', 403);
  });

  routes.post(
    '/',
    async ({ req }, next) => {
      if (!req.header(SIGNATURE)) refuse(401, 'Falta la firma.');
      if (Number(req.header('content-length')) <= OF_ANYBODY) return next();
      if (large === LARGE_AT_ONCE) refuse(503, 'Hay demasiados envíos a la vez.');
      large += 1;
      await next().finally(() => {
        large -= 1;
      });
    },
    bodyLimit({ maxSize: LARGEST, onError: tooLarge }),
    async ({ req }) => {
      const body = Buffer.from(await req.arrayBuffer());
      const right = createHmac('sha256', number.appSecret).update(body).digest('hex');
      if (!isSameSecret(req.header(SIGNATURE) ?? '', `sha256=${right}`)) {
        refuse(401, 'La firma es otra.');
      }
      const { written, lost, taken } = newsIn(parseJson(body.toString()), number);
      await forgetTaken(services.db, taken);
      await hear(services, written);
      for (const { id, errors } of lost) {
        const why = errors.map(({ code, title }) => `${code} ${title}`).join(', ');
        await noteLost(services, id, why);
      }
      return new Response();
    },
  );
  return routes;
}

const SIGNATURE = 'x-hub-signature-256';

/** Those of a list that have a shape. Whatever else WhatsApp tells of is none of ours. */
const those = <Each>(shape: ZodType<Each>) =>
  z
    .array(shape.nullable().catch(null))
    .default([])
    .transform((all) => all.filter((each) => each !== null));

const OTHER_THAN_TEXT = ['image', 'audio', 'video', 'document', 'sticker', 'location', 'contacts'];

const message = z.object({
  id: z.string(),
  from_user_id: z.string(),
  from: z.string().optional(),
  timestamp: z.coerce.number(),
  // In a group anybody would write in the name of whoever linked it.
  group_id: z.never().optional(),
  type: z.enum(['text', ...OTHER_THAN_TEXT]),
  text: z.object({ body: text }).optional(),
});

const contact = z.object({
  user_id: z.string(),
  profile: z.object({ username: z.string().optional() }),
});

const lostText = z.object({
  id: z.string(),
  status: z.literal('failed'),
  errors: those(z.object({ code: z.number(), title: z.string().default('') })),
});

/** The service has it, also where its answer got lost. */
const takenText = z.object({
  status: z.enum(['sent', 'delivered', 'read']),
  biz_opaque_callback_data: z.string(),
});

const value = z.object({
  metadata: z.object({ phone_number_id: z.string() }),
  contacts: those(contact),
  messages: those(message),
  statuses: those(z.union([lostText, takenText])),
});

const news = z.object({ entry: those(z.object({ changes: those(z.object({ value })) })) });

function newsIn(told: unknown, { phoneId }: WhatsAppNumber) {
  const { entry } = news.catch({ entry: [] }).parse(told);
  const own = entry
    .flatMap(({ changes }) => changes)
    .filter(({ value }) => value.metadata.phone_number_id === phoneId);
  const statuses = own.flatMap(({ value }) => value.statuses);
  return {
    lost: statuses.filter((each) => each.status === 'failed'),
    taken: statuses.flatMap((each) =>
      each.status === 'failed' ? [] : each.biz_opaque_callback_data,
    ),
    written: own.flatMap(({ value: { contacts, messages } }) =>
      messages.map(({ id, from, from_user_id: account, timestamp, text }): Written => {
        const username = contacts.find(({ user_id }) => user_id === account)?.profile.username;
        return {
          channel: 'whatsapp',
          id,
          account,
          // Anybody may choose any other name.
          name: from ? `+${from}` : username ? `@${username.replace(/^@/, '')}` : account,
          language: null,
          text: text?.body ?? null,
          written_at: new Date(timestamp * 1000).toISOString(),
        };
      }),
    ),
  };
}
