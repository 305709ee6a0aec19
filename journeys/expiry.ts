import type { BrowserContext } from 'playwright-core';
import type { Stage } from './harness';

/** Another tab of the profile renews the session, and what it gets has run out already. */
export async function expireSession({ url, server }: Stage, profile: BrowserContext) {
  const { settings } = server.services;
  const usual = settings.accessTokenSeconds;
  const tab = await profile.newPage();
  await tab.goto(`${url}/version.json`);
  settings.accessTokenSeconds = -10;
  await tab.evaluate(async () => {
    const reply = await fetch('/functions/v1/auth-refresh', {
      method: 'POST',
      headers: { 'content-type': 'application/json' },
      body: JSON.stringify({ refresh_token: localStorage.getItem('authRefreshToken') }),
    });
    const { jwt, refresh_token } = await reply.json();
    localStorage.setItem('authToken', jwt);
    localStorage.setItem('authRefreshToken', refresh_token);
  });
  settings.accessTokenSeconds = usual;
  await tab.close();
}
