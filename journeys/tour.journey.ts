import type { Page } from 'playwright-core';
import { beforeAll, expect, it } from 'vitest';
import { stage } from './harness';
import { confirmedAccount, signIn } from './people';
import { makeWorkspace, shows } from './workspaceScreen';

const theStage = stage();

/** Until the calendar shows the month that the tour asks for. */
const SETTLED_MS = 2_000;

let page: Page;

beforeAll(async () => {
  await confirmedAccount(theStage, 'ana@example.com', { terms: true });
  await makeWorkspace(theStage, 'ana@example.com', 'Norte');
  page = await signIn(await theStage.profile(), 'ana@example.com');
  await page.goto(`${theStage.url}/workspace?tour=1`);
  await shows(page, 'Norte');
});

const step = (name: string) => page.getByRole('dialog', { name });
const steps = () => page.getByRole('region', { name: 'Primeros pasos' });
async function goTo(name: string) {
  // In a low window the list is folded.
  const unfold = steps().getByRole('button', { name: 'Ver los pasos' });
  if (await unfold.isVisible()) await unfold.click();
  await steps().getByRole('button', { name }).click();
}
const section = () => new URL(page.url()).searchParams.get('tab') ?? 'dailynotes';

it('somebody new does what the tour explains, and only that', async () => {
  await step('Escribí en tu Daily Note').waitFor();
  await page.getByRole('button', { name: 'Buscar o crear' }).click();
  await page.getByRole('button', { name: 'Tasks' }).click();
  expect(section()).toBe('dailynotes');
  expect(await page.getByRole('dialog').count()).toBe(1);

  await page.getByRole('button', { name: 'Completalo por mí' }).click();
  await step('El panel de Inteligencia').getByRole('button', { name: 'Siguiente' }).click();

  // The new page of the person shows for a moment, and the tour goes on where it was.
  const found = page.getByRole('complementary', { name: 'Inteligencia' });
  await found.getByText('Tomás Ibarra', { exact: true }).first().click();
  await page.getByRole('button', { name: 'Crear ficha' }).click();
  await page.getByRole('heading', { name: 'Tomás Ibarra' }).waitFor();
  await step('Sumá la persona al Atlas').getByText('¡Detectado!').first().waitFor();
  expect(section()).toBe('dailynotes');

  await goTo('Tus tareas, ya ordenadas');
  await page.getByRole('button', { name: 'Estado' }).first().click();
  await page.getByText('Persona', { exact: true }).first().click();
  await page.getByRole('main').getByText('Tomás Ibarra').first().waitFor();

  await goTo('Llevala al Calendario');
  await step('Llevala al Calendario').waitFor();
  const task = page.locator('[data-tour="cal-unscheduled"]').getByText('Tomás Ibarra');
  await page.waitForTimeout(SETTLED_MS);
  const [from, day] = await Promise.all([
    task.boundingBox(),
    page.locator('[data-hoy]').boundingBox(),
  ]);
  if (!from || !day) throw new Error('Nothing to drag');
  await page.mouse.move(from.x + 20, from.y + 8);
  await page.mouse.down();
  await page.mouse.move(day.x + 30, day.y + 30, { steps: 8 });
  await page.mouse.move(day.x + 32, day.y + 30, { steps: 3 });
  await page.mouse.up();
  await step('Llevala al Calendario').getByText('¡Detectado!').first().waitFor({ timeout: 4_000 });
});

it('whoever works by keyboard begins each step in its card', async () => {
  await goTo('Escribí en tu Daily Note');
  const card = step('Escribí en tu Daily Note');
  await expect.poll(() => card.evaluate((one) => one === document.activeElement)).toBe(true);
  await page.keyboard.press('Tab');
  await expect.poll(() => card.evaluate((one) => one.contains(document.activeElement))).toBe(true);
});

it('above a phone’s keyboard one sees what one writes', async () => {
  await page.setViewportSize({ width: 390, height: 500 });
  const card = step('Escribí en tu Daily Note');
  await page.locator('[data-tour="daily-today"] [contenteditable=true]').first().click();
  await card.waitFor({ state: 'hidden' });
  expect(await page.getByText('Tomás Ibarra va a tomar un café').first().isVisible()).toBe(true);
  await page.mouse.click(30, 250);
  await card.waitFor();
  await page.setViewportSize({ width: 1280, height: 720 });
  await steps().getByRole('button', { name: 'Digest' }).waitFor();
});

it('its last step leads to settings that can be filled in, and it comes only once by itself', async () => {
  await goTo('Digest');
  await step('Digest').getByRole('button', { name: 'Programar digests diarios' }).click();
  await step('Digest').waitFor({ state: 'detached' });
  await page.getByRole('checkbox', { name: 'Activar envío automático' }).check();
  expect(await steps().count()).toBe(0);
  await page.getByRole('dialog').getByRole('button', { name: 'Guardar' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Cerrar' }).first().click();
  await step('Digest')
    .getByRole('button', { name: /Terminé|Siguiente/ })
    .click();
  await steps().waitFor({ state: 'detached' });

  await page.goto(`${theStage.url}/workspace?tour=1`);
  await shows(page, 'Norte');
  expect(await steps().count()).toBe(0);
  await page.getByRole('button', { name: 'Ana', exact: true }).click();
  await page.getByRole('button', { name: 'Ver tour de nuevo' }).click();
  await step('Escribí en tu Daily Note').waitFor();
  await page.keyboard.press('Escape');
  await steps().waitFor({ state: 'detached' });
});
