import type { BrowserContext } from 'playwright-core';
import type { Stage } from './harness';

/** Another tab of the profile renews the session, as at any other time. */
export async function renewSession({ url }: Stage, profile: BrowserContext): Promise<void> {
  const tab = await profile.newPage();
  await tab.goto(`${url}/version.json`);
  await tab.evaluate(async () => {
    const reply = await fetch('/functions/v1/auth-refresh', {
      method: 'POST',
      headers: { 'content-type': 'application/json' },
      body: JSON.stringify({ refresh_token: localStorage.getItem('authRefreshToken') }),
    });
    if (!reply.ok) throw new Error(`auth-refresh: ${await reply.text()}`);
    const { jwt, refresh_token } = await reply.json();
    localStorage.setItem('authToken', jwt);
    localStorage.setItem('authRefreshToken', refresh_token);
  });
  await tab.close();
}

/** The same, but what it gets has run out already. */
export async function expireSession(stage: Stage, profile: BrowserContext): Promise<void> {
  const { settings } = stage.server.services;
  const usual = settings.accessTokenSeconds;
  settings.accessTokenSeconds = -10;
  await renewSession(stage, profile);
  settings.accessTokenSeconds = usual;
}
