import type { Locator, Page } from 'playwright-core';
import { beforeAll, expect, test } from 'vitest';
import { call } from './calls';
import { type Profile, stage } from './harness';
import { signIn } from './people';
import { beginEvent, column, openWeek, standsAt } from './week';
import { makeTwoColleagues } from './workspaceScreen';

const theStage = stage();
let workspace: string;
/** She works in New York, and he in Buenos Aires. */
let ana: Profile;
let beto: Profile;

beforeAll(async () => {
  workspace = await makeTwoColleagues(theStage);
  ana = await theStage.profile({ timezoneId: 'America/New_York' });
  beto = await theStage.profile({ timezoneId: 'America/Argentina/Buenos_Aires' });
  await Promise.all([signIn(ana, 'ana@example.com'), signIn(beto, 'beto@example.com')]);
}, 60_000);

const week = (person: Profile, day: string) => openWeek(person, workspace, day);

async function drag(page: Page, from: Locator, to: { x: number; y: number }) {
  const box = await from.boundingBox();
  if (!box) throw new Error('Nothing to drag');
  const [x, y] = [box.x + 30, box.y + 8];
  await page.mouse.move(x, y);
  await page.mouse.down();
  await page.mouse.move(x + to.x, y + to.y, { steps: 8 });
  await page.mouse.up();
}

test('a weekly event is at the hour of whoever looks, also once clocks change', async () => {
  const page = await week(ana, '2027-03-08');
  const quick = await beginEvent(page, '2027-03-08', 22, 'Guardia');
  await quick.getByRole('button', { name: 'Más opciones' }).click();
  await page.getByLabel('Repetición').click();
  await page.getByRole('option', { name: /^Cada semana, el lunes/ }).click();
  await page.getByRole('button', { name: 'Crear evento' }).click();
  await standsAt(page, 'Guardia', '03-08 22:00–23:00');

  // It begins at midnight there, and an hour earlier after 14 March.
  const there = await week(beto, '2027-03-09');
  await standsAt(there, 'Guardia', '03-09 00:00–01:00');
  await there.getByRole('button', { name: 'Semana siguiente' }).click();
  await standsAt(there, 'Guardia', '03-15 23:00–23:59');
});

test('what a colleague changes shows at once, and what is deleted of a series stays away', async () => {
  const page = await week(ana, '2027-04-05');
  const there = await week(beto, '2027-04-05');
  const quick = await beginEvent(page, '2027-04-05', 10, 'Ronda');
  await quick.getByRole('button', { name: 'Más opciones' }).click();
  await page.getByLabel('Repetición').click();
  await page.getByRole('option', { name: 'De lunes a viernes' }).click();
  await page.getByRole('button', { name: 'Crear evento' }).click();
  await standsAt(
    there,
    'Ronda',
    ...['05', '06', '07', '08', '09'].map((d) => `04-${d} 11:00–12:00`),
  );

  const ronda = (day: string) => column(page, day).locator('[data-abre]', { hasText: 'Ronda' });
  await ronda('2027-04-06').click();
  await page.getByRole('button', { name: 'Eliminar' }).click();
  await page
    .getByRole('alertdialog')
    .or(page.getByRole('dialog'))
    .last()
    .getByRole('button', { name: 'Eliminar' })
    .click();
  await drag(page, ronda('2027-04-07'), { x: 0, y: 128 });
  await page.getByRole('button', { name: 'Mover', exact: true }).click();
  const left = ['05 10:00–11:00', '07 12:00–13:00', '08 10:00–11:00', '09 10:00–11:00'];
  await standsAt(page, 'Ronda', ...left.map((each) => `04-${each}`));
  await page.reload();
  await standsAt(page, 'Ronda', ...left.map((each) => `04-${each}`));
});

test('an event over midnight stands on both days, and the night goes on by itself', async () => {
  const night = await theStage.profile({
    storageState: await ana.storageState(),
    timezoneId: 'America/New_York',
  });
  // An hour is told only while the clock stands at it.
  await night.clock.install({ time: new Date('2027-05-03T23:58:00-04:00') });
  const page = await week(night, '2027-05-03');
  const quick = await beginEvent(page, '2027-05-03', 23, 'Cierre');
  await quick.getByLabel('Termina: Hora').click();
  await page.keyboard.type('0100');
  await quick.getByRole('button', { name: 'Guardar' }).click();
  await standsAt(page, 'Cierre', '05-03 23:00–23:59', '05-04 00:00–01:00');
  const today = page.locator('[aria-current="date"]');
  expect(await today.innerText()).toContain('3');
  await night.clock.runFor(4 * 60_000);
  expect(await today.innerText()).toContain('4');
});

test('a task that is held over an event is done meanwhile, and one that is dropped sooner gets an hour', async () => {
  const page = await week(ana, '2027-06-07');
  const quick = await beginEvent(page, '2027-06-07', 9, 'Foco');
  await quick.getByRole('button', { name: 'Guardar' }).click();
  const task = { workspace_id: workspace, title: 'Escribir la nota', due_date: '2027-06-08' };
  await call(page, 'create-task', task);
  const chip = page.getByRole('button', { name: 'Escribir la nota' });
  const event = column(page, '2027-06-07').locator('[data-abre]', { hasText: 'Foco' });

  const holdOver = async (ms: number) => {
    const [from, to] = [await chip.boundingBox(), await event.boundingBox()];
    if (!from || !to) throw new Error('Nothing to drag');
    await page.mouse.move(from.x + 20, from.y + 8);
    await page.mouse.down();
    await page.mouse.move(to.x + 30, to.y + 20, { steps: 5 });
    await page.mouse.move(to.x + 32, to.y + 22);
    await page.waitForTimeout(ms);
    await page.mouse.move(to.x + 33, to.y + 22);
    await page.mouse.up();
  };
  await holdOver(1500);
  await page.getByRole('dialog', { name: 'Nuevo evento' }).getByText('Agendar tarea').waitFor();
  await page.keyboard.press('Escape');
  await holdOver(4200);
  await expect.poll(() => event.innerText()).toContain('Escribir la nota');
  await chip.waitFor({ state: 'detached' }).catch(() => {});
  expect(await page.locator('[data-arrastra="tarea"]').count()).toBe(0);
});

test('an answer that was asked for before a change does not take the change away', async () => {
  const page = await week(ana, '2027-07-05');
  const asked: (() => void)[] = [];
  await page.route('**/get-events?*', async (route) => {
    const response = await route.fetch();
    if (asked.length === 0) await new Promise<void>((resolve) => asked.push(resolve));
    await route.fulfill({ response });
  });
  await page.getByRole('button', { name: 'Semana siguiente' }).click();
  for (let weeks = 0; weeks < 4; weeks++) {
    await page.getByRole('button', { name: 'Semana siguiente' }).click();
  }
  await expect.poll(() => asked.length).toBe(1);
  const quick = await beginEvent(page, '2027-08-09', 9, 'Vuelta');
  await quick.getByRole('button', { name: 'Guardar' }).click();
  await standsAt(page, 'Vuelta', '08-09 09:00–10:00');
  asked[0]?.();
  await page.waitForTimeout(800);
  await standsAt(page, 'Vuelta', '08-09 09:00–10:00');
});

test('a task gets its hour by keyboard, and Enter leaves the keyboard where the window was opened', async () => {
  const page = await week(ana, '2027-06-07');
  await call(page, 'create-task', {
    workspace_id: workspace,
    title: 'Oferta',
    due_date: '2027-06-08',
  });
  const task = page.getByRole('button', { name: 'Oferta', exact: true });
  await task.press('Enter');
  await page.getByRole('menuitem', { name: 'Agendar…' }).press('Enter');
  const quick = page.getByRole('dialog', { name: 'Nuevo evento' });
  await quick.getByLabel('Empieza: Hora').focus();
  await page.keyboard.type('1630');
  await page.keyboard.press('Enter');
  await page.keyboard.press('Tab');
  await page.keyboard.type('1715');
  await quick.getByLabel('Nombre del evento').press('Enter');
  await standsAt(page, 'Oferta', '06-08 16:30–17:15');

  const add = page.getByRole('button', { name: /^Nuevo evento: Miércoles/ });
  await add.press('Enter');
  await page.keyboard.type('Dentista');
  await page.keyboard.press('Enter');
  await standsAt(page, 'Dentista', '06-09 09:00–10:00');
  expect(await quick.count()).toBe(0);
  expect(await add.evaluate((button) => button === document.activeElement)).toBe(true);
});
