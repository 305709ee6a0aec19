import { z } from 'zod';
import { publicFunction, serverFunction } from '../frame';
import { inWorkspace } from '../input';
import { askNotion } from '../notion/ask';
import { markdownOf } from '../notion/markdown';
import { listPages } from '../notion/pages';
import { keeperFor } from '../notion/pictures';
import { notionReturnAddress } from '../notion/routes';
import { notionTokenOf } from '../notion/token';
import { can } from '../rights';

/** With what this server presents itself to Notion, if it is known there. */
export const getNotion = publicFunction({
  name: 'get-notion',
  method: 'GET',
  input: z.object({}),
  run({ services: { settings } }) {
    const { notionClientId, notionClientSecret, notionUrl } = settings;
    return {
      configured: Boolean(notionClientId && notionClientSecret),
      client_id: notionClientId ?? '',
      redirect_uri: notionReturnAddress(settings),
      authorize_url: `${notionUrl}/v1/oauth/authorize`,
    };
  },
});

const asked = inWorkspace.extend({ notion_token: z.string().trim().min(1).max(2000) });

const bot = z.object({
  name: z.string().nullish(),
  bot: z.looseObject({ workspace_name: z.string().nullish() }).nullish(),
});

/** Reads for whoever brings their pages along. Nothing of it is kept but the pictures. */
export const readNotion = serverFunction({
  name: 'read-notion',
  transaction: false,
  input: z.discriminatedUnion('action', [
    asked.extend({ action: z.literal('check') }),
    asked.extend({ action: z.literal('list') }),
    asked.extend({ action: z.literal('page'), page_id: z.string().min(1).max(100) }),
  ]),
  right: ({ workspace_id }) => can('write', workspace_id),
  async run({ services, user, request, workspaceId, input }) {
    const { settings } = services;
    const { signal } = request;
    const notion = { settings, signal, token: notionTokenOf(services, input.notion_token) };
    switch (input.action) {
      case 'check': {
        const me = await askNotion(notion, bot, 'users/me');
        return { bot: me.bot?.workspace_name || me.name || 'Notion' };
      }
      case 'list':
        return { pages: await listPages(notion) };
      case 'page': {
        const keep = keeperFor(services, user.id, workspaceId, signal);
        return { markdown: await markdownOf(notion, input.page_id, keep) };
      }
    }
  },
});
