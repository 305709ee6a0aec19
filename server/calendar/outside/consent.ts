import { html } from 'hono/html';
import { beginJourney, journeyReply } from '../../consent/journey';
import type { ConsentService } from '../../consent/routes';
import { refuse } from '../../refusal';
import { allows, can } from '../../rights';
import type { Services } from '../../services';
import { CONSENTED, type ConsentedProvider, connectConsented, type Owner } from './accounts';
import { tokensFor } from './oauth';

const returnAddressOf = ({ settings }: Services, provider: ConsentedProvider) =>
  `${settings.publicUrl}/auth/v1/calendars/${provider}`;

/** Where somebody allows this server to see their calendars, and their contacts where those are asked for. */
export function beginCalendarConsent(
  services: Services,
  provider: ConsentedProvider,
  { workspaceId, userId }: Owner,
  asked: { contacts: boolean; loginHint: string | null },
): Response {
  const { settings } = services;
  const service = CONSENTED[provider];
  if (!service.client(settings)) refuse(409, 'Este servidor no tiene configurada esa integración.');
  const { state, browser } = beginJourney(services, { service: provider, workspaceId, userId });
  const returnTo = returnAddressOf(services, provider);
  return journeyReply(
    services,
    service.consentUrl(settings, { state, returnTo, ...asked }),
    browser,
  );
}

const consentTo = (provider: ConsentedProvider): ConsentService => ({
  name: CONSENTED[provider].name,
  async finish(services, { userId, workspaceId }, code) {
    // They may have left the workspace meanwhile.
    if (!workspaceId || !(await allows(can('read', workspaceId), { db: services.db, userId }))) {
      refuse(403, 'Tu rol en este workspace no alcanza para hacer eso.');
    }
    const redirect = { redirect_uri: returnAddressOf(services, provider) };
    const grant = { grant_type: 'authorization_code', code, ...redirect };
    const tokens = await tokensFor(CONSENTED[provider], services.settings, grant);
    await connectConsented(services, { userId, workspaceId }, provider, tokens);
  },
  end(context, { settings }, { error, isElsewhere }) {
    const { appScheme = 'quorvanelle' } = settings.deployment;
    const link = isElsewhere && !error ? `${appScheme}://calendar-connected` : null;
    return context.html(endPage(error, link), error ? 400 : 200, {
      'cache-control': 'no-store',
      'content-security-policy':
        "default-src 'none'; style-src 'unsafe-inline'; script-src 'unsafe-inline'; frame-ancestors 'none'",
    });
  },
});

export const CALENDAR_CONSENTS = { google: consentTo('google'), microsoft: consentTo('microsoft') };

const DENIED = 'No se dio el permiso.';

/** The window that began looks again as soon as it is in front. A desktop application is called by its link. */
const endPage = (error: string | null, link: string | null) => html`<!doctype html>
<html lang="es">
  <meta charset="utf-8" />
  <meta name="viewport" content="width=device-width" />
  <title>Quorvanelle</title>
  <style>
    body { max-width: 26rem; margin: 18vh auto; padding: 0 1.5rem; font: 16px/1.5 system-ui, sans-serif; color-scheme: light dark }
  </style>
  <h1>${error ? 'No se conectó el calendario' : 'Calendario conectado'}</h1>
  ${error ? html`<p>${error === 'access_denied' ? DENIED : error}</p>` : ''}
  <p>Ya podés cerrar esta ventana.</p>
  <p lang="en">${error ? 'The calendar was not connected.' : 'The calendar is connected.'} You can close this window.</p>
  ${link ? html`<p><a id="back" href="${link}">Quorvanelle</a></p>` : ''}
  ${error ? '' : html`<script>document.getElementById('back')?.click(); window.close()</script>`}
</html>`;
