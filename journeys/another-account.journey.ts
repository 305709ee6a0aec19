import type { Page } from 'playwright-core';
import { beforeAll, expect, it } from 'vitest';
import { sql } from '../server/database/sql';
import { expireSession } from './expiry';
import { stage } from './harness';
import { confirmedAccount, PASSWORD, signIn } from './people';
import { makeWorkspace, shows } from './workspaceScreen';

const theStage = stage();

beforeAll(async () => {
  const { db } = theStage.server.services;
  for (const [name, workspace] of [
    ['Ana', 'Norte'],
    ['Beto', 'Taller'],
  ] as const) {
    const email = `${name.toLowerCase()}@example.com`;
    await confirmedAccount(theStage, email, { terms: true });
    await db.run(sql`
      update profiles set full_name = ${name}, first_name = ${name}
      where user_id in (select id from users where email = ${email})`);
    await makeWorkspace(theStage, email, workspace);
  }
});

async function signOut(page: Page, name: string) {
  await page.getByRole('button', { name, exact: true }).click();
  await page.getByRole('button', { name: 'Cerrar Sesión' }).click();
  await page.getByRole('heading', { name: 'Iniciar sesión' }).waitFor();
}

it('a tab follows whoever signs in beside it, and never shows one person with the other’s data', async () => {
  const device = await theStage.profile();
  const left = await signIn(device, 'ana@example.com');
  await shows(left, 'Norte');
  await left.evaluate(() => {
    const mixtures: string[] = [];
    Object.assign(window, { mixtures });
    new MutationObserver(() => {
      const names = [...document.querySelectorAll('[aria-label]')].map((each) => each.ariaLabel);
      const [ana, beto] = [
        ['Ana', 'Norte'],
        ['Beto', 'Taller'],
      ].map((own) => own.some((name) => names.includes(name)));
      if (ana && beto) mixtures.push(names.join());
    }).observe(document, { childList: true, subtree: true, attributes: true });
  });

  const right = await device.open('/workspace');
  await signOut(right, 'Ana');
  await right.getByLabel('Email').fill('beto@example.com');
  await right.getByLabel('Contraseña', { exact: true }).fill(PASSWORD);
  await right.keyboard.press('Enter');
  await shows(right, 'Taller');

  await shows(left, 'Taller');
  await left.getByRole('button', { name: 'Beto', exact: true }).waitFor();
  expect(await left.evaluate(() => Reflect.get(window, 'mixtures'))).toEqual([]);
});

it('a sign-out holds against a renewal that is answered late, and forgets the person', async () => {
  const device = await theStage.profile();
  const page = await signIn(device, 'ana@example.com');
  await shows(page, 'Norte');

  let answer = () => {};
  const late = new Promise<void>((resolve) => {
    answer = resolve;
  });
  await page.route('**/auth-refresh', async (route) => {
    await late;
    await route.continue();
  });
  // The page renews as soon as it hears of the session that has run out.
  const renewal = page.waitForRequest('**/auth-refresh');
  await expireSession(theStage, device);
  const asked = await renewal;
  await signOut(page, 'Ana');
  answer();
  await (await asked.response())?.finished();
  await page.getByLabel('Email').fill('a');
  expect(await page.evaluate(() => Object.keys(localStorage).sort())).toEqual([
    'lastWorkspaceId',
    'qv_compartidos_visto',
    'yaEntroAlgunaVez',
  ]);
});

it('a sign-out from what covers the page leaves no way back to its person’s page', async () => {
  await confirmedAccount(theStage, 'eva@example.com');
  const page = await signIn(await theStage.profile(), 'eva@example.com');
  const terms = page.getByRole('dialog', { name: 'Antes de seguir' });
  await terms.getByRole('button', { name: 'Cerrar sesión' }).click();
  await page.waitForURL('**/login');
});
