import type { Page } from 'playwright-core';
import { beforeAll, expect, test } from 'vitest';
import { sql } from '../server/database/sql';
import { call } from './calls';
import { type Profile, stage } from './harness';
import { signIn } from './people';
import { beginEvent, column, openWeek, pickDay, standsAt } from './week';
import { makeTwoColleagues } from './workspaceScreen';

const theStage = stage();
let workspace: string;
let ana: Profile;

beforeAll(async () => {
  workspace = await makeTwoColleagues(theStage);
  ana = await theStage.profile();
  await signIn(ana, 'ana@example.com');
}, 60_000);

const event = (page: Page, day: string, title: string) =>
  column(page, day).locator('[data-abre]', { hasText: title });

test('an end goes along with its beginning', async () => {
  const page = await openWeek(ana, workspace, '2027-03-08');
  await page.getByRole('button', { name: /^Nuevo evento: Miércoles/ }).press('Enter');
  const quick = page.getByRole('dialog', { name: 'Nuevo evento' });
  await page.keyboard.type('Dentista');
  await quick.getByLabel('Empieza: Hora').focus();
  await page.keyboard.type('15');
  await quick.getByRole('button', { name: 'Guardar' }).click();
  await standsAt(page, 'Dentista', '03-10 15:00–16:00');

  await event(page, '2027-03-10', 'Dentista').click();
  const dialog = page.getByRole('dialog', { name: 'Editar evento' });
  await pickDay(dialog, 'Empieza', '2027-03-08');
  // A slip beside the dialog loses nothing that was chosen in it.
  await page.mouse.click(5, 5);
  await dialog.getByRole('button', { name: 'Guardar cambios' }).click();
  await standsAt(page, 'Dentista', '03-08 15:00–16:00');
});

test('what was begun in the small card outlives a slip beside the dialog that goes on with it', async () => {
  const page = await openWeek(ana, workspace, '2027-03-08');
  await page.getByRole('button', { name: /^Nuevo evento: Jueves/ }).press('Enter');
  await page.keyboard.type('Brindis');
  await page.getByRole('button', { name: /^Más opciones/ }).click();
  const dialog = page.getByRole('dialog', { name: 'Nuevo evento' });
  await dialog.getByLabel('Descripción').waitFor();
  await page.mouse.click(5, 5);
  expect(await dialog.getByLabel('Título del evento').inputValue()).toBe('Brindis');
});

test('an event made in the calendar of a project stays there', async () => {
  await theStage.server.services.db.run(sql`update users set beta_tester = true`);
  const home = await ana.open();
  const [portal] = await call<{ id: number }[]>(home, 'upsert-knowledge', {
    workspace_id: workspace,
    entities: [{ canonical_name: 'Portal', type: 'project' }],
  });
  const related_entities = { projects: [{ id: portal?.id }] };
  await call(home, 'create-task', { workspace_id: workspace, title: 'Maqueta', related_entities });
  const page = await ana.open(`/workspace?tab=workstreams&ws=${workspace}`);
  await page.getByRole('button', { name: 'Portal', exact: true }).click();
  await page.getByRole('tab', { name: 'Calendario' }).click();
  const today = page.locator('[data-dia][data-hoy]');
  const day = (await today.getAttribute('data-dia')) ?? '';
  const quick = await beginEvent(page, day, 9, 'Demostración');
  await quick.getByRole('button', { name: 'Guardar' }).click();
  await standsAt(page, 'Demostración', `${day.slice(5)} 09:00–10:00`);
  await page.waitForTimeout(1000);
  await standsAt(page, 'Demostración', `${day.slice(5)} 09:00–10:00`);
});

test('another day in the dialog of a repetition is asked about, and the others stay', async () => {
  const page = await openWeek(ana, workspace, '2027-09-13');
  await call(page, 'create-event', {
    workspace_id: workspace,
    title: 'Taller',
    start_date: '2027-09-01',
    start_time: '10:00',
    end_time: '11:00',
    recurrence: { type: 'weekly', byweekday: [2] },
  });
  await event(page, '2027-09-15', 'Taller').click();
  const dialog = page.getByRole('dialog', { name: 'Editar evento' });
  await pickDay(dialog, 'Empieza', '2027-09-16');
  await dialog.getByLabel('Título del evento').fill('Taller largo');
  await dialog.getByRole('button', { name: 'Guardar cambios' }).click();
  await page.getByRole('button', { name: 'Mover', exact: true }).click();
  await standsAt(page, 'Taller', '09-16 10:00–11:00');
  const events = await call<{ title: string; start_date: string }[]>(
    page,
    'get-events',
    { workspace_id: workspace, from: '2027-09-01', to: '2027-09-30' },
    'GET',
  );
  expect(events.map(({ title, start_date }) => `${title} ${start_date}`)).toEqual([
    'Taller 2027-09-01',
    'Taller largo 2027-09-16',
  ]);
});

test('each of two meetings has its own button to record it, and a late event its own colour', async () => {
  const device = await theStage.profile({ storageState: await ana.storageState() });
  await device.clock.install({ time: new Date('2027-05-05T10:05:00Z') });
  const page = await openWeek(device, workspace, '2027-05-05');
  const hours = { workspace_id: workspace, start_time: '10:00', end_time: '11:00' };
  const task = { workspace_id: workspace, title: 'Informe', due_date: '2027-05-04' };
  const { id: task_id } = await call(page, 'create-task', task);
  await call(page, 'create-event', { ...hours, title: 'Ayer', start_date: '2027-05-04', task_id });
  for (const title of ['Equipo', 'Cliente']) {
    await call(page, 'create-event', { ...hours, title, start_date: '2027-05-05' });
  }
  for (const title of ['Equipo', 'Cliente']) {
    await page.getByRole('button', { name: `Grabar: ${title}` }).click({ trial: true });
  }
  const late = event(page, '2027-05-04', 'Ayer');
  await late.getByText('pasó y sigue pendiente').waitFor();
  const colour = late.evaluate((button) => getComputedStyle(button).getPropertyValue('--own'));
  expect(await colour).toBe('#f97316');
});

test('what somebody writes in an event that a colleague deletes is there for a new one', async () => {
  const page = await openWeek(ana, workspace, '2027-06-07');
  const { id } = await call(page, 'create-event', {
    workspace_id: workspace,
    title: 'Cierre',
    start_date: '2027-06-08',
    start_time: '10:00',
    end_time: '11:00',
  });
  await event(page, '2027-06-08', 'Cierre').click();
  const dialog = page.getByRole('dialog', { name: 'Editar evento' });
  await dialog.getByLabel('Título del evento').fill('Cierre de obra');
  await call(page, 'delete-event', { id }, 'DELETE');
  await dialog.getByRole('button', { name: 'Guardar cambios' }).click();
  await page.getByText('Ese evento no existe o ya no está.').waitFor();
  const anew = page.getByRole('dialog', { name: 'Nuevo evento' });
  await anew.getByRole('button', { name: 'Crear evento' }).click();
  await standsAt(page, 'Cierre de obra', '06-08 10:00–11:00');

  // Of a series, that day alone.
  const series = await call(page, 'create-event', {
    workspace_id: workspace,
    title: 'Ronda',
    start_date: '2027-06-07',
    start_time: '12:00',
    end_time: '13:00',
    recurrence: { type: 'daily' },
  });
  await event(page, '2027-06-09', 'Ronda').click();
  await pickDay(dialog, 'Empieza', '2027-06-10');
  await call(page, 'delete-event', { id: series.id, scope: 'this', day: '2027-06-09' }, 'DELETE');
  await dialog.getByRole('button', { name: 'Guardar cambios' }).click();
  await page.getByRole('button', { name: 'Mover', exact: true }).click();
  await page.getByText('Esa repetición ya no está.').waitFor();
  expect(await anew.getByLabel('Repetición').innerText()).toContain('No se repite');
});

test('an event that goes into a hidden calendar brings it back', async () => {
  const page = await openWeek(ana, workspace, '2027-07-05');
  await page.evaluate(() => localStorage.setItem('qv_cal_local_hidden', '1'));
  await page.reload();
  const quick = await beginEvent(page, '2027-07-06', 10, 'Visita');
  await quick.getByRole('button', { name: 'Guardar' }).click();
  await standsAt(page, 'Visita', '07-06 10:00–11:00');
});
