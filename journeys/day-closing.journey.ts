import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { sql } from '../server/database/sql';
import { textoPlano } from '../src/records/lines/noteText';
import { call } from './calls';
import { stage } from './harness';
import { confirmedAccount, signIn } from './people';
import { makeWorkspace, untilSettled } from './workspaceScreen';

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

const midnight = new Date().setUTCHours(24, 0, 0, 0);
const date = new Date(midnight - 1).toISOString().slice(0, 10);

/** A device on which it is five minutes to midnight. */
async function lateDevice(email: string) {
  await confirmedAccount(theStage, email, { terms: true });
  const profile = await theStage.profile();
  await profile.clock.install({ time: midnight - 5 * 60_000 });
  // Knowing where the device is, the server would say that there it isn't midnight yet.
  for (const name of ['registrar-plataforma', 'register-push-device']) {
    await profile.route(`**/functions/v1/${name}`, (route) => route.abort());
  }
  return profile;
}

/** Nobody has written in any day for a while. */
const quiet = () =>
  theStage.server.services.db.run(
    sql`update daily_notes set updated_at = now() - interval '5 minutes'`,
  );

it('a day closes once after midnight, with the last words that were typed in another tab', async () => {
  const profile = await lateDevice(EMAIL);

  const one = await signIn(profile, EMAIL);
  const workspace = await call<{ id: string }>(one, 'create-workspace', { name: 'Norte' });
  const note = { workspace_id: workspace.id, date, content: 'hola' };
  const { content_hash } = await call<{ content_hash: string }>(one, 'write-daily-note', note);
  await quiet();
  await untilSettled(one, () => one.reload());
  const two = await profile.newPage();
  await untilSettled(two, () => two.goto(`${theStage.url}/workspace`));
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

it('whoever writes past midnight ends their sentence, and goes on in the new day', async () => {
  const profile = await lateDevice('eva@example.com');
  const id = await makeWorkspace(theStage, 'eva@example.com', 'Sur');
  const page = await signIn(profile, 'eva@example.com');
  await page.goto(`${theStage.url}/workspace?tab=dailynotes&ws=${id}`);
  const notes = async () => {
    const { db } = theStage.server.services;
    const days = await db.many<{ content: string; is_closed: boolean }>(sql`
      select content, closed_at is not null as is_closed from daily_notes
      where workspace_id = ${id} order by date`);
    return days.map(({ content, is_closed }) => [textoPlano(content).trim(), is_closed]);
  };
  await page.locator(`article[data-date="${date}"] .bn-editor`).click();
  await page.keyboard.type('Uno');
  await expect.poll(notes).toEqual([['Uno', false]]);

  const now = await page.evaluate(() => Date.now());
  await profile.clock.runFor(midnight + 20_000 - now);
  await page.keyboard.type(' dos');
  await expect.poll(notes).toEqual([['Uno dos', false]]);

  await quiet();
  await profile.clock.fastForward(3_600_000);
  await page.getByText('Seguís escribiendo en el de hoy').waitFor();
  await page.keyboard.type('Tres');
  await expect.poll(notes).toEqual([
    ['Uno dos', true],
    ['Tres', false],
  ]);
});
