import type { BrowserContext } from 'playwright-core';
import type { Stage } from './harness';

/** Another tab of the profile renews the session, as at any other time. What it asks for, no story sees. */
export async function renewSession(
  { url, server }: Stage,
  profile: BrowserContext,
  lasts?: number,
): Promise<void> {
  const tab = await profile.newPage();
  await tab.goto(`${url}/version.json`);
  const refresh_token = await tab.evaluate(() => localStorage.getItem('authRefreshToken'));
  const { settings } = server.services;
  const usual = settings.accessTokenSeconds;
  settings.accessTokenSeconds = lasts ?? usual;
  const reply = await profile.request.post(`${url}/functions/v1/auth-refresh`, {
    data: { refresh_token },
  });
  // Before the open tabs learn of it: what they get has to last.
  settings.accessTokenSeconds = usual;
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
export const expireSession = (stage: Stage, profile: BrowserContext): Promise<void> =>
  renewSession(stage, profile, -10);
