import { z } from 'zod';
import { linkByCode, linkOfPerson, nameByCode } from '../chat/links';
import type { Database } from '../database/database';
import { assignments, sql } from '../database/sql';
import { serverFunction } from '../frame';
import { refuse } from '../refusal';
import { can } from '../rights';
import type { Settings } from '../settings';

const channel = z.enum(['whatsapp', 'telegram']);

const code = z.string().trim().max(20).default('');

const notLinked = { linked: false, account: '', readAll: false, readWorkspaceIds: [] };

const UNKNOWN = 'Ese código no vale o venció. Escribile de nuevo al bot.';

/** Links the chats in which a person writes to the bot. WhatsApp has none here. */
export const messagingLink = serverFunction({
  name: 'messaging-link',
  input: z.discriminatedUnion('action', [
    z.object({ action: z.literal('status') }),
    z.object({
      action: z.literal('verify'),
      channel,
      workspace_id: z.uuid().optional(),
      code,
    }),
    z.object({
      action: z.literal('set_workspace'),
      channel,
      workspace_id: z.uuid().optional(),
      read_all: z.boolean().optional(),
      read_workspace_ids: z.array(z.uuid()).max(1000).optional(),
    }),
    z.object({ action: z.literal('unlink'), channel }),
  ]),
  counts: ({ action }) => (action === 'verify' ? 'chatCode' : null),
  async run({ db, services: { settings }, user, input }) {
    if (input.action === 'status') return statusOf(db, settings, user.id);
    if (input.channel !== 'telegram' || !settings.telegramToken) {
      refuse(503, 'Este canal todavía no está configurado en el servidor.');
    }
    const own = sql`channel = 'telegram' and user_id = ${user.id}`;
    if (input.action === 'unlink') await db.run(sql`delete from chat_links where ${own}`);
    else {
      const { workspace_id: workspaceId } = input;
      if (workspaceId) await can('read', workspaceId)({ db, userId: user.id });
      if (input.action === 'verify') {
        const isLinked = workspaceId && (await linkByCode(db, input.code, user.id, workspaceId));
        if (!isLinked) refuse(400, UNKNOWN);
      } else {
        const { read_all, read_workspace_ids } = input;
        const changes = { workspace_id: workspaceId, read_all, read_workspace_ids };
        const given = Object.values(changes).some((value) => value !== undefined);
        if (given) await db.run(sql`update chat_links set ${assignments(changes)} where ${own}`);
      }
    }
    return statusOf(db, settings, user.id);
  },
});

/** Whose chat a code is of, before it is linked: anybody can send somebody a link with their own. */
export const chatOfCode = serverFunction({
  name: 'messaging-code',
  input: z.object({ code }),
  counts: () => 'chatCode',
  run: async ({ db, input }) => ({
    account: (await nameByCode(db, input.code)) ?? refuse(400, UNKNOWN),
  }),
});

async function statusOf(db: Database, { telegramToken }: Settings, userId: string) {
  const configured = Boolean(telegramToken);
  const link = configured ? await linkOfPerson(db, userId) : null;
  const bot = await db.maybe<{ bot_name: string }>(sql`
    select bot_name from chat_listeners where channel = 'telegram' and bot_name <> ''`);
  return {
    whatsapp: { configured: false, ...notLinked },
    telegram: {
      configured,
      ...notLinked,
      ...(link && {
        linked: true,
        account: link.name,
        linkedAt: link.linked_at,
        workspaceId: link.workspace_id ?? undefined,
        readAll: link.read_all,
        readWorkspaceIds: link.read_workspace_ids,
      }),
      ...(configured &&
        bot && { botHandle: `@${bot.bot_name}`, deepLink: `https://t.me/${bot.bot_name}` }),
    },
  };
}
