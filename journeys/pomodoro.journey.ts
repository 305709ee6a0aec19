import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import type { DesktopHostEvents } from '../src/platform/desktopBridge';
import { stage } from './harness';
import { confirmedAccount, signIn } from './people';

const theStage = stage();
const EMAIL = 'ana@example.com';

/** A device whose tray shows the timer and drives it. */
async function device() {
  const profile = await theStage.profile();
  await profile.addInitScript(() => {
    sessionStorage.setItem('quorvanelle_desktop_standin', '1');
    localStorage.setItem('qv_pomodoro_focus_min', '1');
  });
  await profile.clock.install();
  return { profile, page: await signIn(profile, EMAIL) };
}

const tray = (page: Page) => page.evaluate(() => window.quorvanelleStandIn?.state.pomodoro);
const order = (page: Page, what: DesktopHostEvents['qv-tray-pomodoro']) =>
  page.evaluate((detail) => window.quorvanelleStandIn?.send('qv-tray-pomodoro', detail), what);

it('one timer runs on all devices of a person, and its block is logged once', async () => {
  await confirmedAccount(theStage, EMAIL);
  const one = await device();
  const two = await device();

  await order(one.page, 'empezar');
  await expect.poll(() => tray(two.page)).toMatchObject({ corriendo: true });
  await order(two.page, 'pausar');
  await expect.poll(() => tray(one.page)).toMatchObject({ pausado: true });
  const rest = (await tray(two.page))?.restanteMs;
  expect((await tray(one.page))?.restanteMs).toBe(rest);
  await one.page.reload();
  await expect.poll(() => tray(one.page)).toMatchObject({ restanteMs: rest });

  // A change made without network wins over what the server still says.
  await one.profile.setOffline(true);
  const failed = one.page.waitForEvent('requestfailed', (request) => request.method() === 'PUT');
  await order(one.page, 'reanudar');
  await failed;
  await one.profile.setOffline(false);
  await one.profile.clock.fastForward(9000);
  await expect.poll(() => tray(two.page)).toMatchObject({ corriendo: true });
  expect(await tray(one.page)).toMatchObject({ corriendo: true });

  // Both devices see the phase end, and both log it.
  const logged = [one, two].map(({ page }) => page.waitForResponse('**/pomodoro-log'));
  await Promise.all([one, two].map(({ profile }) => profile.clock.fastForward(61_000)));
  await expect.poll(() => tray(one.page)).toMatchObject({ fase: 'descanso' });
  await expect.poll(() => tray(two.page)).toMatchObject({ fase: 'descanso' });
  await Promise.all(logged);
  expect(await loggedBlocks(two.page)).toMatchObject([{ fase: 'foco', completado: true }]);
});

function loggedBlocks(page: Page): Promise<unknown[]> {
  return page.evaluate(async () => {
    const query = `desde=0&hasta=${Date.now() + 86_400_000}`;
    const reply = await fetch(`/functions/v1/pomodoro-log?${query}`, {
      headers: { authorization: `Bearer ${localStorage.getItem('authToken')}` },
    });
    return (await reply.json()).data.bloques;
  });
}
