import type { Page } from 'playwright-core';
import { beforeAll, beforeEach, expect, it } from 'vitest';
import { sql } from '../server/database/sql';
import { isoDay } from '../src/records/days';
import { call } from './calls';
import { stage } from './harness';
import { confirmedAccount, signIn } from './people';
import { makeWorkspace, shows } from './workspaceScreen';

const theStage = stage();
const EMAIL = 'ana@example.com';

let page: Page;
let workspace_id: string;

beforeAll(async () => {
  await confirmedAccount(theStage, EMAIL, { terms: true });
  workspace_id = await makeWorkspace(theStage, EMAIL, 'Norte');
  page = await signIn(await theStage.profile(), EMAIL);
});

beforeEach(async () => {
  await page.goto(`${theStage.url}/workspace?tab=tasks&ws=${workspace_id}`);
  await shows(page, 'Norte');
});

const make = (title: string, fields: object = {}) =>
  call(page, 'create-task', { workspace_id, title, ...fields });
const row = (title: string) => page.locator('[data-task-id]').filter({ hasText: title });
const dialog = () => page.getByRole('dialog');
const layout = (name: string) => page.getByRole('button', { name, exact: true }).click();
const column = (name: string) => page.getByRole('region', { name });

async function view(name: string) {
  await page.getByTitle('Cómo se organizan las tareas').click();
  await page.getByRole('complementary').getByRole('button', { name, exact: true }).click();
}

it('a task is written, changed and done, and stays so', async () => {
  await page.getByRole('button', { name: 'Nueva tarea', exact: true }).first().click();
  await page.keyboard.type('Pedir café');
  await page.getByRole('textbox', { name: 'Descripción' }).fill('Dos kilos');
  await page.keyboard.press('Control+Enter');
  await row('Pedir café').getByText('hoy', { exact: true }).waitFor();

  await row('Pedir café').getByText('Pedir café').click({ button: 'right' });
  await page.getByRole('menuitem', { name: 'Editar' }).click();
  await expect
    .poll(() => dialog().getByRole('textbox', { name: 'Descripción' }).inputValue())
    .toBe('Dos kilos');
  await dialog().getByRole('button', { name: 'En curso' }).click();
  // A slip beside the editor loses nothing that was chosen in it.
  await page.mouse.click(5, 5);
  await dialog().getByLabel('Título de la tarea').fill('Pedir té');
  await dialog().getByRole('button', { name: 'Guardar cambios' }).click();
  await row('Pedir té').getByText('WIP').waitFor();
  await page.reload();
  await row('Pedir té').getByText('WIP').waitFor();

  await row('Pedir té').getByRole('button', { name: 'Marcar como hecho' }).click();
  await row('Pedir té').waitFor({ state: 'hidden' });
  await page.reload();
  await page.getByText('Sin tareas todavía').waitFor();
});

it('a card dropped on another column is where it was dropped, also for others', async () => {
  const { id } = await make('Regar', { due_date: isoDay() });
  await view('Estado');
  await layout('Kanban');
  await row('Regar').dragTo(column('En curso'));
  await column('En curso').getByText('Regar').waitFor();
  const status = () =>
    theStage.server.services.db
      .one<{ status: string }>(sql`select status from tasks where id = ${id}`)
      .then((task) => task.status);
  await expect.poll(status).toBe('wip');

  // What is closed elsewhere stands among what is done, also where that was looked at before.
  await view('Urgencia');
  await row('Regar').getByRole('button', { name: 'Marcar como hecho' }).click();
  await row('Regar').waitFor({ state: 'hidden' });
  await view('Estado');
  await column('Hecha').getByText('Regar').waitFor();
});

it('what can not be saved goes back, and what was typed comes back', async () => {
  await make('Barrer', { due_date: isoDay() });
  await view('Urgencia');
  await page.route('**/update-task*', (route) => route.fulfill({ status: 500, json: {} }));
  await row('Barrer').getByText('Barrer').click({ button: 'right' });
  await page.getByRole('menuitem', { name: 'Editar' }).click();
  await dialog().getByLabel('Título de la tarea').fill('Barrer el patio');
  await dialog().getByRole('button', { name: 'Guardar cambios' }).click();
  await page.getByText('No se pudo guardar la edición.').waitFor();
  await expect
    .poll(() => dialog().getByLabel('Título de la tarea').inputValue())
    .toBe('Barrer el patio');
  await page.keyboard.press('Escape');
  await row('Barrer').getByText('Barrer', { exact: true }).waitFor();
  await page.unroute('**/update-task*');
});

it('what is written while the server restarts is saved once it is back', async () => {
  await view('Proyecto');
  await row('Barrer').waitFor();
  await theStage.stop();
  await page.getByPlaceholder('Nueva tarea sin proyecto…').click();
  for (const title of ['Podar', 'Abonar']) {
    await page.keyboard.type(title);
    await page.keyboard.press('Enter');
  }
  await page.getByText('Lo que cambiaste se guarda apenas vuelva.').waitFor();
  await theStage.restart();
  const titles = () =>
    theStage.server.services.db
      .many<{ title: string }>(sql`select title from tasks where title in ('Podar', 'Abonar')`)
      .then((tasks) => tasks.map(({ title }) => title).sort());
  await expect.poll(titles).toEqual(['Abonar', 'Podar']);
  await page.getByText('Lo que cambiaste se guarda apenas vuelva.').waitFor({ state: 'hidden' });
  expect(await row('Podar').count()).toBe(1);
  await view('Urgencia');
});

it('a line of a note stands among the tasks, and what is done to it goes into the note', async () => {
  const day = { workspace_id, date: isoDay() };
  await call(page, 'sync-note-lines', { ...day, lines: [{ text: 'Llamar al contador' }] });
  await page.reload();
  const line = row('Llamar al contador');
  await line.getByText('Provisoria').waitFor();
  await line.getByRole('button', { name: 'Marcar como hecho' }).click();
  await line.getByRole('button', { name: 'Desmarcar' }).waitFor();
  await page.reload();
  await line.getByRole('button', { name: 'Desmarcar' }).waitFor();
  await line.click({ button: 'right' });
  await page.getByRole('menuitem', { name: 'Descartar' }).click();
  await line.waitFor({ state: 'hidden' });
  await page.reload();
  await row('Barrer').waitFor();
  expect(await line.count()).toBe(0);
});

it('one task after another is written at the end of a long list, and found there from elsewhere', async () => {
  const sur = await makeWorkspace(theStage, EMAIL, 'Sur');
  const titles = Array.from({ length: 29 }, (_, at) => `Vieja ${at}`);
  await Promise.all(titles.map((title) => make(title, { workspace_id: sur })));
  await page.goto(`${theStage.url}/workspace?tab=tasks&ws=${sur}`);
  await shows(page, 'Sur');
  await view('Proyecto');
  await page.getByPlaceholder('Nueva tarea sin proyecto…').click();
  // More than are drawn at first.
  for (const title of ['Una', 'Otra', 'La última']) {
    await page.keyboard.type(title);
    await page.keyboard.press('Enter');
  }
  await row('La última').waitFor();

  const idOf = () => row('La última').getAttribute('data-task-id');
  // Other sections know it by the server's id alone.
  await expect.poll(idOf).toMatch(/^\d+$/);
  const id = await idOf();
  await page.goto(`${theStage.url}/workspace?tab=daily&ws=${sur}`);
  await shows(page, 'Sur');
  await page.evaluate(
    (detail) => window.dispatchEvent(new CustomEvent('qv:goto-task', { detail })),
    { id },
  );
  await expect.poll(async () => (await row('La última').boundingBox())?.y).toBeLessThan(700);
  expect(await dialog().count()).toBe(0);
});

it('a title that is too long for its row can be read, and nothing lies over it', async () => {
  const title = `Preparar la propuesta ${'con los precios de marzo '.repeat(8)}y las fotos`;
  await page.setViewportSize({ width: 1100, height: 720 });
  await make(title);
  const text = row(title).getByText(title);
  await text.hover({ position: { x: 20, y: 8 } });
  await expect.poll(() => page.getByRole('tooltip').textContent()).toBe(title);
  const covered = await text.evaluate((element) => {
    const { left, top, width, height } = element.getBoundingClientRect();
    return [0.1, 0.5, 0.8, 0.98].filter(
      (share) => document.elementFromPoint(left + width * share, top + height / 2) !== element,
    );
  });
  expect(covered).toEqual([]);
});

it('the keyboard goes from task to task, stays there when one is done, and takes that back', async () => {
  for (const [index, title] of ['Alfa', 'Beta', 'Gama'].entries()) {
    await make(title, { due_date: `2031-03-0${index + 1}` });
  }
  await page.reload();
  await view('Urgencia');
  await layout('Lista');
  const tick = (title: string) =>
    row(title).getByRole('button', { name: `Marcar como hecho: ${title}` });
  const hasFocus = (title: string) =>
    expect.poll(() => tick(title).evaluate((each) => each === document.activeElement)).toBe(true);
  await tick('Alfa').focus();
  await page.keyboard.press('ArrowDown');
  await hasFocus('Beta');
  await page.keyboard.press('Enter');
  await row('Beta').waitFor({ state: 'hidden' });
  await hasFocus('Gama');
  await page.keyboard.press('Control+z');
  await row('Beta').waitFor();

  // What is still being ticked comes first.
  await tick('Beta').click();
  await row('Beta').waitFor({ state: 'hidden' });
  await tick('Gama').click();
  await page.keyboard.press('Control+z');
  await page.waitForTimeout(2000);
  expect([await row('Gama').count(), await row('Beta').count()]).toEqual([1, 0]);

  // In the browser's calendar the arrows only pass the days.
  await row('Gama').getByText('Gama').click({ button: 'right' });
  await page.getByRole('menuitem', { name: 'Fecha…' }).focus();
  for (const key of ['Enter', 'ArrowRight', 'ArrowRight']) {
    await page.keyboard.press(key);
    await page.waitForTimeout(500);
  }
  await page.getByRole('menuitem', { name: 'Fecha…' }).waitFor();
  await page.keyboard.press('Enter');
  await page.getByRole('menuitem', { name: 'Fecha…' }).waitFor({ state: 'hidden' });
  await row('Gama').getByText('5 mar').waitFor();
});

it('a link to a task that is gone says so', async () => {
  await page.goto(`${theStage.url}/workspace?task=999999&ws=${workspace_id}`);
  await page.getByText('Esa tarea ya no existe, o no podés verla acá.').waitFor();
});

it('a long description is edited whole, also where the list has no room for it', async () => {
  const lines = Array.from({ length: 200 }, (_, line) => `Renglón ${line} del pliego`);
  const { id } = await make('Leer el pliego', {
    due_date: isoDay(),
    description: lines.join('\n'),
  });
  const { db } = theStage.server.services;
  await db.run(sql`
    insert into tasks (workspace_id, title, description, due_date)
    select ${workspace_id}, 'Largo', repeat('x', 2000000), '2040-01-01' from generate_series(1, 26)`);
  await page.reload();
  await row('Leer el pliego').getByText('Leer el pliego').click({ button: 'right' });
  await page.getByRole('menuitem', { name: 'Editar' }).click();
  const description = dialog().getByRole('textbox', { name: 'Descripción' });
  await expect.poll(() => description.inputValue()).toContain('Renglón 199');
  await description.press('Control+Home');
  await description.pressSequentially('Urgente: ');
  await dialog().getByRole('button', { name: 'Guardar cambios' }).click();
  const stored = () =>
    db
      .one<{ description: string }>(sql`select description from tasks where id = ${id}`)
      .then((task) => task.description);
  await expect.poll(stored).toBe(`Urgente: ${lines.join('\n')}`);
});

it('a task that is written while a search hides it stays in sight until one looks for something else', async () => {
  await view('Urgencia');
  const search = page.getByRole('searchbox', { name: 'Buscar tareas…' });
  await search.fill('portada');
  await page.getByRole('button', { name: 'Nueva tarea', exact: true }).first().click();
  await page.keyboard.type('Llevar el acta');
  await page.keyboard.press('Control+Enter');
  await row('Llevar el acta').waitFor();
  await search.fill('port');
  await row('Llevar el acta').waitFor({ state: 'hidden' });
  await search.fill('');
  await row('Llevar el acta').waitFor();

  // Where there is nothing to take back, the key leaves the search alone, too.
  await search.blur();
  await page.keyboard.press('Control+z');
  expect(await search.inputValue()).toBe('');
});

it('whoever gets a task in its editor has it, wherever tasks are shown by person', async () => {
  await call(page, 'upsert-knowledge', {
    workspace_id,
    entities: [{ canonical_name: 'Nina Paz', type: 'person' }],
  });
  await make('Firmar el contrato', { due_date: isoDay() });
  await view('Persona');
  await row('Firmar').getByText('Firmar').click({ button: 'right' });
  await page.getByRole('menuitem', { name: 'Editar' }).click();
  await dialog().getByTitle('Elegir responsable').click();
  await page.getByRole('option', { name: /Nina Paz/ }).click();
  await dialog().getByRole('button', { name: 'Guardar cambios' }).click();
  await row('Firmar').getByText('Nina Paz').waitFor();
});
