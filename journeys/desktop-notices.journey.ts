import type { Page } from 'playwright-core';
import { beforeAll, beforeEach, expect, it } from 'vitest';
import { sql } from '../server/database/sql';
import { call } from './calls';
import { stage } from './harness';
import { confirmedAccount, signIn } from './people';

const theStage = stage();
const EMAIL = 'ana@example.com';

/** The desktop application, open on one of two workspaces. */
let page: Page;

beforeAll(async () => {
  await confirmedAccount(theStage, EMAIL, { terms: true });
  const profile = await theStage.profile();
  await profile.addInitScript(() => sessionStorage.setItem('quorvanelle_desktop_standin', '1'));
  page = await signIn(profile, EMAIL);
  for (const name of ['Norte', 'Casa']) await call(page, 'create-workspace', { name });
});
beforeEach(async () => {
  await page.reload();
  await page.getByRole('navigation', { name: 'Quorvanelle' }).waitFor();
});

const takeScreenshot = () => page.evaluate(() => window.quorvanelleStandIn?.takeScreenshot());
const dialog = () => page.getByRole('dialog', { name: 'Captura de pantalla' });
const button = (name: string | RegExp) => dialog().getByRole('button', { name });

it('a newer version downloads, waits in the menu of the user, and restarts into itself', async () => {
  const ofUser = () => page.getByRole('button', { name: /Hay una actualización/ });
  await page.evaluate(() => void window.quorvanelleStandIn?.downloadUpdate('2.1.0'));
  await page.getByText('Descargando v2.1.0…').waitFor();
  await page.getByText('v2.1.0 lista').waitFor();
  await page.getByTitle('Queda en el menú de tu usuario').click();
  await page.getByText('v2.1.0 lista').waitFor({ state: 'hidden' });

  await ofUser().click();
  const restarted = page.waitForEvent('load');
  await page.getByRole('button', { name: /Actualizar y reiniciar · v2.1.0/ }).click();
  await restarted;
  await page.getByRole('navigation', { name: 'Quorvanelle' }).waitFor();
  expect(await ofUser().count()).toBe(0);
});

it('a screenshot becomes a document with what is written in it', async () => {
  const READING = '**/functions/v1/process-handwritten';
  await page.route(READING, (route) =>
    route.fulfill({
      json: { success: true, data: { titulo: 'Tablero\n del norte', texto: '# Uno\n\nDos' } },
    }),
  );
  const asked = page.waitForRequest(READING);
  await takeScreenshot();
  await button(/^Documento/).click();
  expect((await asked).postDataJSON()).toMatchObject({ type: 'captura', mime_type: 'image/jpeg' });
  await dialog().getByText('Guardada como documento.').waitFor();
  await button('Ver').click();
  await expect.poll(() => new URL(page.url()).searchParams.get('doc')).toMatch(/^\d+$/);
  await page.unroute(READING);

  const document = await theStage.server.services.db.one<{ name: string; content: string }>(
    sql`select name, content from documents order by id desc limit 1`,
  );
  const [image, ...lines] = JSON.parse(document.content);
  expect(document.name).toBe('Tablero del norte');
  expect(image).toMatchObject({ type: 'image', props: { previewWidth: 512 } });
  expect(lines).toMatchObject([
    { type: 'heading', content: [{ text: 'Uno' }] },
    { type: 'paragraph', content: [{ text: 'Dos' }] },
  ]);
});

it('a screenshot can be kept in the other workspace, where it can’t be seen at once', async () => {
  await takeScreenshot();
  const chosen = await dialog().getByRole('combobox').textContent();
  await dialog().getByRole('combobox').click();
  await page.getByRole('option', { name: chosen === 'Casa' ? 'Norte' : 'Casa' }).click();
  await button(/^Archivo/).click();
  await dialog().getByText('Guardada como archivo.').waitFor();
  expect(await button('Ver').count()).toBe(0);
  await button('Listo').click();
  await dialog().waitFor({ state: 'hidden' });
});

it('a second screenshot during a save is not taken for saved', async () => {
  let goOn = () => {};
  const held = new Promise<void>((resolve) => {
    goOn = resolve;
  });
  const UPLOADS = '**/storage/v1/object/**';
  await page.route(UPLOADS, async (route) => {
    await held;
    await route.continue();
  });
  await takeScreenshot();
  const uploading = page.waitForRequest(UPLOADS);
  await button(/^Clip/).click();
  await uploading;
  await takeScreenshot();
  const saved = page.waitForResponse('**/functions/v1/save-web-clip');
  goOn();
  expect((await saved).status()).toBe(200);
  await page.waitForTimeout(100);
  expect(
    await dialog()
      .getByText(/Guardada/)
      .count(),
  ).toBe(0);
  expect(await button(/^Clip/).isEnabled()).toBe(true);
});
