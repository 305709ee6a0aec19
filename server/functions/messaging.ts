import { z } from 'zod';
import { CANALES_DE_VINCULO, type MessagingChannel } from '../../src/records/messaging';
import { CHANNELS } from '../chat/channels';
import { linkByCode, linksOfPerson, nameByCode } from '../chat/links';
import type { Database } from '../database/database';
import { assignments, sql } from '../database/sql';
import { serverFunction } from '../frame';
import { refuse } from '../refusal';
import { can } from '../rights';
import type { Settings } from '../settings';

const channel = z.enum(CANALES_DE_VINCULO);

const code = z.string().trim().max(20).default('');

const UNKNOWN = 'Ese código no vale o venció. Escribile de nuevo al bot.';

/** Links the chats in which a person writes to the bot. */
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
    const { channel } = input;
    if (!CHANNELS[channel].bot(settings)) {
      refuse(503, 'Este canal todavía no está configurado en el servidor.');
    }
    const own = sql`channel = ${channel} and user_id = ${user.id}`;
    if (input.action === 'unlink') await db.run(sql`delete from chat_links where ${own}`);
    else {
      const { workspace_id: workspaceId } = input;
      if (workspaceId) await can('read', workspaceId)({ db, userId: user.id });
      if (input.action === 'verify') {
        const isLinked = workspaceId && (await linkByCode(db, input, user.id, workspaceId));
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
  input: z.object({ channel, code }),
  counts: () => 'chatCode',
  run: async ({ db, input }) => ({
    account: (await nameByCode(db, input)) ?? refuse(400, UNKNOWN),
  }),
});

async function statusOf(db: Database, settings: Settings, userId: string) {
  const links = await linksOfPerson(db, userId);
  const bots = await db.many<{ channel: MessagingChannel; bot: string; handle: string }>(sql`
    select channel, bot, handle from chat_bots`);
  const stateOf = (name: MessagingChannel) => {
    const { bot, link } = CHANNELS[name];
    const own = bot(settings);
    const found = bots.find(({ channel, bot }) => channel === name && bot === own);
    const linked = own ? links.find(({ channel }) => channel === name) : undefined;
    return {
      configured: own !== null,
      linked: linked !== undefined,
      account: linked?.name ?? '',
      linkedAt: linked?.linked_at,
      workspaceId: linked?.workspace_id ?? undefined,
      readAll: linked?.read_all ?? false,
      readWorkspaceIds: linked?.read_workspace_ids ?? [],
      botHandle: found?.handle,
      deepLink: found && link(found.handle),
    };
  };
  return { whatsapp: stateOf('whatsapp'), telegram: stateOf('telegram') };
}
