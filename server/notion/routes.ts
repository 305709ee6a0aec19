/*
 * Ends the OAuth connection with Notion: the browser arrives with a code, redeem exchanges it for
 * a token, and a redirect carries the outcome on to the web page or the desktop application.
 * Success and failure travel alike as query parameters, together with the state that came in. The
 * token is sealed before, since it stands in an address.
 */
import { Hono } from 'hono';
import { z } from 'zod';
import type { Services } from '../services';
import type { Settings } from '../settings';
import { sealNotionToken } from './token';

/**
 * redeem sends it along with the code, too: OAuth wants the same address there that the person was
 * sent back to.
 */
export const notionReturnAddress = ({ publicUrl }: Settings): string =>
  `${publicUrl}/auth/v1/notion`;

const granted = z.object({
  access_token: z.string(),
  workspace_name: z.string().nullish(),
  workspace_icon: z.string().nullish(),
});

/** Where Notion sends people back to. The page that waits knows its own question again by `state`. */
export function notionRoutes(services: Services): Hono {
  const routes = new Hono();
  routes.get('/', async ({ req, redirect }) => {
    const { code, state = '', error } = req.query();
    // Without a code there is nothing to redeem, and the error that came in its place is passed
    // on.
    const outcome = code ? await redeem(services, code) : { error: error || 'access_denied' };
    const query = new URLSearchParams({ ...outcome, state });
    const { publicUrl, deployment } = services.settings;
    // The desktop application hears of links with its own scheme, and of no page.
    const isOfApp = state.startsWith('e_');
    const place = isOfApp
      ? `${deployment.appScheme ?? 'quorvanelle'}://notion-oauth`
      : `${publicUrl}/notion-callback`;
    return redirect(`${place}?${query}`);
  });
  return routes;
}

async function redeem(services: Services, code: string): Promise<Record<string, string>> {
  const { settings } = services;
  const client = `${settings.notionClientId}:${settings.notionClientSecret}`;
  try {
    const response = await fetch(`${settings.notionUrl}/v1/oauth/token`, {
      method: 'POST',
      headers: {
        authorization: `Basic ${Buffer.from(client).toString('base64')}`,
        'content-type': 'application/json',
      },
      body: JSON.stringify({
        grant_type: 'authorization_code',
        code,
        redirect_uri: notionReturnAddress(settings),
      }),
      redirect: 'error',
      signal: AbortSignal.timeout(20_000),
    });
    // The status isn't looked at: an answer without an access_token makes parse throw, and the
    // catch below gives the same message for it as for a lost connection.
    const { access_token, workspace_name, workspace_icon } = granted.parse(await response.json());
    return {
      access_token: sealNotionToken(services, access_token),
      workspace_name: workspace_name ?? '',
      workspace_icon: workspace_icon ?? '',
    };
  } catch (error) {
    console.error('[notion] connecting:', error instanceof Error ? error.message : error);
    return { error: 'No se pudo completar la conexión.' };
  }
}
