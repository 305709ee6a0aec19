import type { BrowserContext } from 'playwright-core';
import type { Stage } from './harness';

/** Another tab of the profile renews the session, as at any other time. What it asks for, no story sees. */
export async function renewSession({ url }: Stage, profile: BrowserContext): Promise<void> {
  const tab = await profile.newPage();
  await tab.goto(`${url}/version.json`);
  const refresh_token = await tab.evaluate(() => localStorage.getItem('authRefreshToken'));
  const reply = await profile.request.post(`${url}/functions/v1/auth-refresh`, {
    data: { refresh_token },
  });
  if (!reply.ok()) throw new Error(`auth-refresh: ${await reply.text()}`);
  await tab.evaluate(
    ({ jwt, refresh_token }) => {
      localStorage.setItem('authToken', jwt);
      localStorage.setItem('authRefreshToken', refresh_token);
    },
    await reply.json(),
  );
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
