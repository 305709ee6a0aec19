import type { Page } from 'playwright-core';
import { beforeAll, expect, it } from 'vitest';
import { sql } from '../server/database/sql';
import { stage } from './harness';
import { confirmedAccount, signIn } from './people';
import { makeWorkspace, shows } from './workspaceScreen';

const theStage = stage();
let page: Page;

beforeAll(async () => {
  await confirmedAccount(theStage, 'ana@example.com', { terms: true });
  await makeWorkspace(theStage, 'ana@example.com', 'Norte');
  page = await signIn(await theStage.profile(), 'ana@example.com');
  await shows(page, 'Norte');
});

/** Pastes a picture of that size, as after taking a screenshot. */
const pasteScreenshot = (width: number, height: number) =>
  page.evaluate(
    async ([width, height]) => {
      const canvas = new OffscreenCanvas(width, height);
      canvas.getContext('2d');
      const clipboardData = new DataTransfer();
      clipboardData.items.add(
        new File([await canvas.convertToBlob()], 'pantalla.png', { type: 'image/png' }),
      );
      document.activeElement?.dispatchEvent(
        new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }),
      );
    },
    [width, height] as const,
  );

it('files a problem with its screenshot and exactly the diagnostics that were shown', async () => {
  await page.getByRole('button', { name: 'Ana', exact: true }).click();
  await page.getByRole('button', { name: 'Reportar un bug' }).click();
  const dialog = page.getByRole('dialog', { name: 'Reportar un bug' });
  const send = dialog.getByRole('button', { name: 'Enviar reporte' });
  await page.keyboard.type('   ');
  expect(await send.isDisabled()).toBe(true);
  await page.keyboard.type('Se duplican las tareas');
  await dialog.getByRole('button', { name: 'Me bloquea' }).click();
  await dialog.getByRole('combobox').click();
  await page.getByRole('option', { name: 'Tareas' }).click();

  await dialog.getByLabel('Contalo con tus palabras').fill('Cada mañana');
  // A slip beside the dialog loses nothing.
  await page.mouse.click(5, 5);
  await pasteScreenshot(4000, 3000);
  const thumbnail = dialog.getByRole('img', { name: 'pantalla.jpg' });
  await expect
    .poll(() =>
      thumbnail.evaluate((image: HTMLImageElement) => [image.naturalWidth, image.naturalHeight]),
    )
    .toEqual([1600, 1200]);

  await dialog.getByRole('button', { name: 'Ver exactamente lo que se envía' }).click();
  const shown = JSON.parse(await dialog.locator('pre').innerText());

  // Something between here and the server answers in its place: nothing is lost.
  await page.route('**/report-bug', (route) => route.fulfill({ body: '<html>Wi-Fi</html>' }));
  await send.click();
  await dialog.getByRole('alert').getByText('No se pudo enviar el reporte.').waitFor();
  await page.unroute('**/report-bug');
  await send.click();
  await dialog.getByRole('heading', { name: 'Reporte enviado' }).waitFor();

  const { report } = await theStage.server.services.db.one<{ report: Record<string, unknown> }>(
    sql`select report from bug_reports`,
  );
  expect(report).toMatchObject({
    kind: 'bug',
    title: '   Se duplican las tareas'.trim(),
    severity: 'bloqueante',
    area: 'tasks',
    description: 'Cada mañana',
    attachments: [{ name: 'pantalla.jpg', dataUrl: expect.stringMatching(/^data:image\/jpeg/) }],
  });
  expect(report.diagnostics).toEqual(shown);

  await dialog.getByRole('button', { name: 'Reportar otra cosa' }).click();
  expect(await dialog.getByLabel('En una línea, ¿qué pasó?').inputValue()).toBe('');
  await page.keyboard.press('Escape');
  await dialog.waitFor({ state: 'hidden' });
});
