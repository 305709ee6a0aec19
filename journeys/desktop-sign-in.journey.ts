import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { stage } from './harness';
import { confirmedAccount } from './people';

const theStage = stage();
const EMAIL = 'ana@example.com';

/** The desktop application, with the system's browser being another profile. */
async function desktopApp(): Promise<Page> {
  const app = await theStage.profile();
  await app.addInitScript(() => sessionStorage.setItem('quorvanelle_desktop_standin', '1'));
  return app.open('/login');
}

/** The operating system opens the application with a link. */
const openWith = (app: Page, link: string) =>
  app.evaluate((detail) => window.quorvanelleStandIn?.send('qv-deep-link', detail), link);

it('a link mailed to the desktop application signs in there, not in the browser', async () => {
  await confirmedAccount(theStage, EMAIL);
  const app = await desktopApp();
  await app.getByRole('button', { name: 'Magic Link' }).click();
  await app.getByLabel('Email').fill(EMAIL);
  await app.keyboard.press('Enter');
  await app.getByText('Revisá tu mail').waitFor();

  const browser = await (await theStage.profile()).newPage();
  await browser.goto((await theStage.mailTo(EMAIL)).link);
  const handOver = browser.getByRole('link', { name: 'Abrir Quorvanelle' });
  const link = await handOver.getAttribute('href');
  expect(link).toMatch(/^quorvanelle:\/\/auth\/callback\?token_hash=/);
  expect(await browser.evaluate(() => localStorage.getItem('authToken'))).toBeNull();

  await openWith(app, String(link));
  await app.waitForURL('**/workspace');
});

it('a sign-up of the desktop application, confirmed in the browser, goes on in the application', async () => {
  const app = await desktopApp();
  await app.getByRole('link', { name: 'Creá una' }).click();
  await app.getByLabel('Tu nombre').fill('Eva');
  await app.getByLabel('Email').fill('eva@example.com');
  await app.getByLabel('Contraseña', { exact: true }).fill('Secreta123');
  await app.getByLabel('Repetí la contraseña').fill('Secreta123');
  await app.getByRole('checkbox').check();
  await app.getByRole('button', { name: 'Crear cuenta' }).click();
  await app.waitForURL('**/confirm-email');

  const browser = await (await theStage.profile()).newPage();
  await browser.goto((await theStage.mailTo('eva@example.com')).link);
  await browser.getByRole('button', { name: 'Confirmar y entrar' }).click();
  const link = await browser.getByRole('link', { name: 'Abrir Quorvanelle' }).getAttribute('href');
  expect(new URL(browser.url()).search).toBe('?app=escritorio');

  await openWith(app, String(link));
  await app.waitForURL('**/workspace');
});

it("a page can't sign the application into an account that nobody asked for", async () => {
  const app = await desktopApp();
  const asked: string[] = [];
  app.on('request', (request) => asked.push(new URL(request.url()).pathname));
  await openWith(app, 'quorvanelle://auth/callback#access_token=theirs&refresh_token=theirs');
  await openWith(app, 'quorvanelle://auth/callback?token_hash=theirs');
  await app.waitForTimeout(500);
  expect(asked.filter((path) => /^\/(auth|functions)\//.test(path))).toEqual([]);
  expect(new URL(app.url()).pathname).toBe('/login');
});
