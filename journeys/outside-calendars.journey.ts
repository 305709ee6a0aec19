import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { startFakeCalendars } from '../server/testing/fakeCalendars';
import { call } from './calls';
import { type Profile, stage } from './harness';
import { confirmedAccount, signIn } from './people';
import { beginEvent, column, pickDay, standsAt } from './week';
import { makeWorkspace } from './workspaceScreen';

const fake = await startFakeCalendars();
const theStage = stage(fake.settings);
const EMAIL = 'ana@example.com';

let ana: Profile;
let page: Page;
let workspace: string;

beforeAll(async () => {
  await confirmedAccount(theStage, EMAIL, { terms: true });
  workspace = await makeWorkspace(theStage, EMAIL, 'Norte');
  ana = await theStage.profile({ timezoneId: 'America/New_York' });
  page = await signIn(ana, EMAIL);
  await page.goto(`${theStage.url}/workspace?tab=calendar&date=2027-03-03&ws=${workspace}`);
  await page.locator('[data-dia="2027-03-03"]').waitFor();
}, 60_000);
afterAll(() => fake.stop());

const dialog = () => page.getByRole('dialog');
const event = (title: string) => page.locator('[data-dia] [data-abre]').filter({ hasText: title });
const openSettings = () =>
  page.evaluate(() =>
    window.dispatchEvent(
      new CustomEvent('qv:open-workspace-settings', { detail: { tab: 'calendar-sync' } }),
    ),
  );

it('a calendar of Google is connected in a window of its own, and its events follow by themselves', async () => {
  const hours = (hour: string) => ({ dateTime: `2027-03-03T${hour}:00:00-05:00` });
  fake.put('google/a', { id: 'a', summary: 'Con Eva', start: hours('10'), end: hours('11') });
  await openSettings();
  const [popup] = await Promise.all([
    page.waitForEvent('popup'),
    dialog().getByRole('button', { name: 'Conectar Google' }).click(),
  ]);
  if (!popup.isClosed()) await popup.waitForEvent('close');
  await page.evaluate(() => window.dispatchEvent(new Event('focus')));
  await dialog().getByText('Google Calendar · 1 calendario').waitFor();
  await page.keyboard.press('Escape');
  await event('Con Eva').waitFor();
});

it('an event whose calendar gave no answer opens again, and is there once however it is then corrected', async () => {
  const quick = await beginEvent(page, '2027-03-04', 9, 'Almuerzo');
  await quick.getByRole('button', { name: 'Más opciones' }).click();
  await dialog().getByLabel('Calendario').click();
  await page.getByRole('option', { name: /ana@example.com/ }).click();
  fake.isDumb = true;
  await dialog().getByRole('button', { name: 'Crear evento' }).click();
  await page.getByText('No se pudo crear el evento.').waitFor();
  fake.isDumb = false;
  await dialog().getByLabel('Título del evento').fill('Almuerzo con Inés');
  await dialog().getByRole('button', { name: 'Crear evento' }).click();
  await event('Almuerzo con Inés').waitFor();
  const made = () =>
    [...fake.events.values()].flatMap(({ content }) => {
      const { summary = '' } = content as { summary?: string };
      return summary.startsWith('Almuerzo') ? summary : [];
    });
  await expect.poll(made).toEqual(['Almuerzo con Inés']);
});

it('a series whose calendar gave no answer moves by a day once, also where somebody saves that again', async () => {
  const timeZone = 'America/New_York';
  const at = (hour: string) => ({ dateTime: `2027-03-03T${hour}:00:00-05:00`, timeZone });
  const series = { id: 's', summary: 'Semanal', recurrence: ['RRULE:FREQ=WEEKLY'] };
  fake.put('google/s', { ...series, start: at('15'), end: at('16') });
  await call(page, 'calendar-sync', { workspace_id: workspace });
  await page.reload();
  await column(page, '2027-03-03').locator('[data-abre]', { hasText: 'Semanal' }).click();
  await pickDay(dialog(), 'Empieza', '2027-03-04');
  const save = async () => {
    await dialog().getByRole('button', { name: 'Guardar cambios' }).click();
    await page.getByRole('button', { name: 'Mover', exact: true }).click();
  };
  fake.isDumb = true;
  await save();
  await page.getByText('No se pudo guardar el evento.').waitFor();
  fake.isDumb = false;
  await call(page, 'calendar-sync', { workspace_id: workspace });
  await save();
  await page.getByText('Se movió la serie entera de eventos').waitFor();
  await page.reload();
  await standsAt(page, 'Semanal', '03-04 15:00–16:00');
});

it('what is no calendar says so, and one at an address can be hidden', async () => {
  await openSettings();
  await dialog().getByRole('button', { name: 'Agregar por URL (iCal)' }).click();
  const address = dialog().getByLabel('URL del calendario');
  await address.fill(`${fake.url}/feeds/none.ics`);
  await dialog().getByRole('button', { name: 'Agregar', exact: true }).click();
  await dialog().getByRole('alert').waitFor();

  const lines = ['BEGIN:VCALENDAR', 'X-WR-CALNAME:Feriados', 'BEGIN:VEVENT', 'UID:a'];
  const day = ['SUMMARY:Feriado', 'DTSTART;VALUE=DATE:20270304', 'END:VEVENT', 'END:VCALENDAR'];
  fake.feeds.set('some.ics', [...lines, ...day].join('\r\n'));
  await address.fill(`${fake.url}/feeds/some.ics`);
  await dialog().getByRole('button', { name: 'Agregar', exact: true }).click();
  const row = dialog().getByRole('checkbox', { name: /Feriados/ });
  await row.waitFor();
  await page.getByText('Feriado', { exact: true }).first().waitFor();
  await row.click();
  await expect.poll(() => row.getAttribute('aria-checked')).toBe('false');
  await page.keyboard.press('Escape');
  await expect.poll(() => page.getByText('Feriado', { exact: true }).count()).toBe(0);
});

it('a renamed account stays so, and one that is disconnected takes its events along', async () => {
  await openSettings();
  await dialog().getByRole('button', { name: 'Renombrar: ana@example.com' }).click();
  await page.keyboard.type('Trabajo');
  await page.keyboard.press('Enter');
  await dialog().getByRole('heading', { name: 'Trabajo' }).waitFor();
  await dialog().getByRole('button', { name: 'Desconectar: Trabajo' }).click();
  await expect.poll(() => dialog().getByText('Trabajo').count()).toBe(0);
  await page.keyboard.press('Escape');
  await expect.poll(() => event('Con Eva').count()).toBe(0);
});
