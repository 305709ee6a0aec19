import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { call } from './calls';
import { stage } from './harness';
import { confirmedAccount, signIn } from './people';

const theStage = stage();
const EMAIL = 'ana@example.com';

const look = (page: Page) =>
  page.evaluate(() => {
    const { dataset, style } = document.documentElement;
    const cookie = /qv_theme=(\w+)/.exec(document.cookie)?.[1];
    return {
      theme: dataset.theme,
      scheme: style.colorScheme,
      stored: localStorage.getItem('workspace_theme_dark'),
      cookie,
    };
  });

it('the colours follow the system when asked to, and outlive a sign-out', async () => {
  await confirmedAccount(theStage, EMAIL, { terms: true });
  const ana = await theStage.profile({ colorScheme: 'light' });
  const page = await signIn(ana, EMAIL);
  await call(page, 'create-workspace', { name: 'Norte' });
  await page.reload();
  await page.getByRole('button', { name: 'Ahora no' }).click();

  await page.getByRole('button', { name: 'Ana', exact: true }).click();
  await page.getByRole('button', { name: 'Auto (sistema)' }).click();
  await page.emulateMedia({ colorScheme: 'dark' });
  const dark = { theme: 'dark', scheme: 'dark', stored: 'true', cookie: 'dark' };
  await expect.poll(() => look(page)).toEqual(dark);

  await page.getByRole('button', { name: 'Cerrar Sesión' }).click();
  await page.getByRole('heading', { name: 'Iniciar sesión' }).waitFor();
  await page.reload();
  await page.emulateMedia({ colorScheme: 'light' });
  const logo = page.getByAltText('quorvanelle').first();
  await logo.waitFor();
  expect(await look(page)).toEqual({ ...dark, stored: null });
  expect(await logo.getAttribute('src')).toBe('/logo-oscuro.svg');
});

it('an address can ask for light or dark, for that one time', async () => {
  const ana = await theStage.profile();
  await ana.addInitScript(() => {
    localStorage.setItem('workspace_theme_mode', 'dark');
    localStorage.setItem('workspace_theme_dark', 'true');
  });
  const page = await ana.open('/login?theme=light&redirect_to=%2Fworkspace');
  await page.getByRole('heading', { name: 'Iniciar sesión' }).waitFor();
  expect(await look(page)).toEqual({ theme: 'light', scheme: 'light', stored: 'true' });
  expect(new URL(page.url()).search).toBe('?redirect_to=%2Fworkspace');
  await page.reload();
  await page.getByRole('heading', { name: 'Iniciar sesión' }).waitFor();
  expect((await look(page)).theme).toBe('dark');
});
