import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { sql } from '../server/database/sql';
import { call } from './calls';
import { stage } from './harness';
import { confirmedAccount, signIn } from './people';

// The clock of the device runs ahead of the server's, up to a day.
const theStage = stage({ accessTokenSeconds: 48 * 3600 });
const EMAIL = 'ana@example.com';

declare global {
  interface Window {
    closedDays: string[];
  }
}

/** Notes which days this tab hears to be closed. */
const listen = (page: Page) =>
  page.evaluate(() => {
    window.closedDays = [];
    window.addEventListener('qv:day-closed', (event) => {
      window.closedDays.push((event as CustomEvent<{ date: string }>).detail.date);
    });
  });
const closedDays = (page: Page) => page.evaluate(() => window.closedDays);

/** An editor of the day: it saves what was typed when it is told that the day ends. */
const typeUntilTheEnd = (page: Page, workspace_id: string, base_hash: string) =>
  page.evaluate(
    ([workspace_id, base_hash]) => {
      window.addEventListener('qv:day-closing', (event) => {
        const { date, esperar } = (event as CustomEvent).detail;
        const headers = {
          authorization: `Bearer ${localStorage.getItem('authToken')}`,
          'content-type': 'application/json',
        };
        const body = JSON.stringify({ workspace_id, date, content: 'hola y adiós', base_hash });
        esperar(fetch('/functions/v1/write-daily-note', { method: 'POST', headers, body }));
      });
    },
    [workspace_id, base_hash] as const,
  );

it('a day closes once after midnight, with the last words that were typed in another tab', async () => {
  await confirmedAccount(theStage, EMAIL, { terms: true });
  const profile = await theStage.profile();
  const midnight = new Date().setUTCHours(24, 0, 0, 0);
  const date = new Date(midnight - 1).toISOString().slice(0, 10);
  await profile.clock.install({ time: midnight - 5 * 60_000 });
  // Knowing where the device is, the server would say that there it isn't midnight yet.
  for (const name of ['registrar-plataforma', 'register-push-device']) {
    await profile.route(`**/functions/v1/${name}`, (route) => route.abort());
  }

  const one = await signIn(profile, EMAIL);
  const workspace = await call<{ id: string }>(one, 'create-workspace', { name: 'Norte' });
  const note = { workspace_id: workspace.id, date, content: 'hola' };
  const { content_hash } = await call<{ content_hash: string }>(one, 'write-daily-note', note);
  await one.reload();
  const two = await profile.open('/workspace');
  for (const page of [one, two]) {
    await page.getByRole('navigation', { name: 'Quorvanelle' }).waitFor();
    await listen(page);
  }
  await typeUntilTheEnd(two, workspace.id, content_hash);

  // From there on in real time: the tabs answer each other at their own pace.
  const now = await one.evaluate(() => Date.now());
  await profile.clock.runFor(midnight + 10_100 - now);
  await expect.poll(() => closedDays(one)).toEqual([date]);
  await expect.poll(() => closedDays(two)).toEqual([date]);
  const closed = sql`
    select content, auto_close_attempts as attempts, closed_at is not null as closed,
      (select count(*) from day_closures) as closures
    from daily_notes`;
  expect(await theStage.server.services.db.many(closed)).toEqual([
    { content: 'hola y adiós', attempts: 1, closed: true, closures: 1 },
  ]);
});
