import type { ZodType } from 'zod';
import { z } from 'zod';
import type { Settings } from '../../settings';
import { askTool, ToolError } from '../../tools/ask';
import type { ToolClient } from '../../tools/tool';
import type { IcsReader } from './readIcs';
import type { Remote } from './remote';

export interface CalendarTokens {
  access: string;
  refresh?: string | undefined;
  /** What the person has allowed. */
  scope?: string | undefined;
}

export type Ask = <Answer>(
  shape: ZodType<Answer>,
  method: string,
  url: string,
  body?: object,
) => Promise<Answer>;

/** A service that people allow this server to use, in place of giving it a password. */
export interface ConsentedCalendars {
  name: string;
  /** Null where this server has no account of its own there. */
  client(settings: Settings): ToolClient | null;
  consentUrl(
    settings: Settings,
    asked: { state: string; returnTo: string; contacts: boolean; loginHint: string | null },
  ): string;
  tokenUrl(settings: Settings): string;
  /** Besides the token, with each request. */
  headers?: Record<string, string>;
  whoAmI(settings: Settings, ask: Ask): Promise<{ id: string; email: string }>;
  open(settings: Settings, ask: Ask, reader: IcsReader, tokens: CalendarTokens): Remote;
}

const tokensAnswer = z.object({
  access_token: z.string(),
  refresh_token: z.string().optional(),
  scope: z.string().optional(),
});

/** For a code that somebody came back with, or in place of tokens that wore out. */
export async function tokensFor(
  service: ConsentedCalendars,
  settings: Settings,
  grant: Record<string, string>,
): Promise<CalendarTokens> {
  const client = service.client(settings);
  if (!client) throw new ToolError('caida', 'Este servidor no tiene configurada esa integración.');
  const body = new URLSearchParams({
    client_id: client.id,
    client_secret: client.secret,
    ...grant,
  });
  const answer = await askTool(tokensAnswer, service.tokenUrl(settings), { method: 'POST', body });
  return { access: answer.access_token, refresh: answer.refresh_token, scope: answer.scope };
}

/** Tokens that wore out are renewed on the way, once for all who ask meanwhile. */
export function askingWith(
  service: ConsentedCalendars,
  tokens: CalendarTokens,
  renew: (worn: CalendarTokens) => Promise<CalendarTokens>,
): Ask {
  let current = Promise.resolve(tokens);
  return async (shape, method, url, body) => {
    const used = await current;
    const question = { method, body, headers: service.headers };
    try {
      return await askTool(shape, url, { ...question, token: used.access });
    } catch (error) {
      if (!(error instanceof ToolError && error.trouble === 'caida')) throw error;
    }
    if ((await current) === used) current = renew(used);
    return askTool(shape, url, { ...question, token: (await current).access });
  };
}

/** All pages of a list, from the first address on. */
export async function* pagesOf<Page>(
  ask: Ask,
  shape: ZodType<Page>,
  first: string,
  next: (page: Page) => string | undefined,
): AsyncGenerator<Page> {
  for (let url: string | undefined = first; url; ) {
    const page: Page = await ask(shape, 'GET', url);
    yield page;
    url = next(page);
  }
}
