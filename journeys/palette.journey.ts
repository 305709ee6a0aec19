import type { Page } from 'playwright-core';
import { beforeAll, beforeEach, expect, it } from 'vitest';
import { sql } from '../server/database/sql';
import { call } from './calls';
import { type Profile, stage } from './harness';
import { confirmedAccount, signIn } from './people';
import { makeWorkspace, shows } from './workspaceScreen';

const theStage = stage();
const EMAIL = 'ana@example.com';

let ana: Profile;
let page: Page;
let workspace_id: string;

beforeAll(async () => {
  await confirmedAccount(theStage, EMAIL, { terms: true });
  workspace_id = await makeWorkspace(theStage, EMAIL, 'Norte');
  ana = await theStage.profile();
  page = await signIn(ana, EMAIL);
});

beforeEach(async () => {
  await page.goto(`${theStage.url}/workspace?ws=${workspace_id}`);
  await shows(page, 'Norte');
});

const make = <Made = { id: number }>(name: string, fields: object) =>
  call<Made>(page, name, { workspace_id, ...fields });

const field = () => page.getByRole('combobox');
const chosen = () => page.getByRole('option', { selected: true });
const rows = (section: string) => page.getByRole('group', { name: section }).getByRole('option');

async function search(text: string) {
  if (!(await field().isVisible())) await page.keyboard.press('Control+K');
  await field().fill('');
  await page.keyboard.type(text);
}

const addressHolds = (part: string) =>
  expect.poll(() => new URL(page.url()).search).toContain(part);

it('finds what was just made by part of it, under its section, and Enter opens exactly that', async () => {
  const document = await make('create-document', { name: 'Planificación del año' });
  const recap = await make('create-meeting', { name: 'Reunión con Íñigo' });
  await make('create-task', { title: 'Pedir café' });
  await make('upsert-knowledge', {
    entities: [{ canonical_name: 'Begoña Núñez', type: 'person' }],
  });
  const content = '<p>Buen día</p><p>Turno con la señora Muñoz</p>';
  await make('write-daily-note', { date: '2026-03-09', content });

  const open = async (text: string, section: string, row: string) => {
    await search(text);
    await rows(section).and(chosen()).getByText(row).waitFor();
    await page.keyboard.press('Enter');
    await field().waitFor({ state: 'hidden' });
  };
  await open('ificacion', 'Documentos', 'Planificación del año');
  await addressHolds(`doc=${document.id}`);
  await open('inigo', 'Recaps', 'Reunión con Íñigo');
  await addressHolds(`recap=${recap.id}`);
  await open('nunez', 'Personas', 'Begoña Núñez');
  await addressHolds(`entidad=${encodeURIComponent('Begoña')}`);
  await open('senora mun', 'Notas diarias', 'Turno con la señora Muñoz');
  await page.getByText('Turno con la señora Muñoz').waitFor();
  await open('cafe', 'Tareas', 'Pedir café');
  await page.locator('[data-task-id]').getByText('Pedir café').waitFor();
});

it('leads back to what was open before, as long as nothing is searched for', async () => {
  const { id } = await make('create-document', { name: 'Ida' });
  await make('create-meeting', { name: 'Vuelta' });
  for (const name of ['ida', 'vuelta']) {
    await search(name);
    await chosen().getByText(name).waitFor();
    await page.keyboard.press('Enter');
    await addressHolds(name === 'ida' ? `doc=${id}` : 'recap=');
  }
  await page.keyboard.press('Control+K');
  await rows('Recientes').and(chosen()).getByText('Ida').waitFor();
  expect(await rows('Recientes').getByText('Vuelta').count()).toBe(0);
  await page.keyboard.press('Enter');
  await addressHolds(`doc=${id}`);
});

it('offers to create what it does not find, and makes it with Enter', async () => {
  await search('Llamar al contador');
  await page.getByText('No encontramos «Llamar al contador». Podés crearlo:').waitFor();
  expect(await page.getByRole('option').allTextContents()).toHaveLength(3);
  await page.keyboard.press('Enter');
  await page.locator('[data-task-id]').getByText('Llamar al contador').waitFor();
  await search('contador');
  await rows('Tareas').getByText('Llamar al contador').waitFor();
});

it('shows all results in the section, with its search filled in', async () => {
  for (let n = 1; n <= 7; n++) await make('create-meeting', { name: `Semanal de Peña ${n}` });
  await search('pena semanal');
  await page.getByRole('option', { name: 'Ver todas (7)' }).click();
  await addressHolds('tab=transcriber');
  const field = page.getByRole('textbox', { name: 'Buscar recaps…' });
  await expect.poll(() => field.inputValue()).toBe('pena semanal');
  await page.getByText('7 recaps').waitFor();
});

it('opens what was chosen, whatever arrives later', async () => {
  const carta = await make('create-document', { name: 'Carta' });
  await make('create-document', { name: 'Otra cosa', content: '<p>Una carta de agosto</p>' });
  let answer = () => {};
  const held = new Promise<void>((resolve) => {
    answer = resolve;
  });
  await page.route('**/palette-search*', async (route) => {
    await held;
    await route.continue();
  });
  await search('carta');
  await expect.poll(() => chosen().textContent()).toBe('Carta');
  await page.keyboard.press('ArrowDown');
  await expect.poll(() => chosen().textContent()).toContain('Nueva tarea');
  await page.keyboard.press('ArrowUp');
  answer();
  await rows('En el texto').getByText('Una carta de agosto').waitFor();
  expect(await chosen().textContent()).toBe('Carta');
  await page.keyboard.press('Enter');
  await addressHolds(`doc=${carta.id}`);
  await page.unroute('**/palette-search*');
});

it('changes a task from the keyboard, and says so when that fails', async () => {
  const due_date = new Date().toISOString().slice(0, 10);
  const task = await make('create-task', { title: 'Regar las plantas', due_date });
  await search('regar');
  await chosen().getByText('Regar').waitFor();
  await page.keyboard.press('Control+.');
  const menu = page.getByRole('menu', { name: 'Acciones de la tarea' });
  await menu.waitFor();
  await page.keyboard.press('Escape');
  await menu.waitFor({ state: 'hidden' });
  expect(await field().isVisible()).toBe(true);

  // What presses by its date stops doing so, too.
  await page.keyboard.press('Control+.');
  await menu.getByRole('menuitemcheckbox', { name: 'Urgente', checked: true }).click();
  await field().waitFor({ state: 'hidden' });
  await search('regar');
  await page.keyboard.press('Control+.');
  await menu.getByRole('menuitemcheckbox', { name: 'Urgente', checked: false }).waitFor();
  await menu.getByRole('menuitemcheckbox', { name: 'Hecha' }).click();
  await field().waitFor({ state: 'hidden' });
  await search('regar');
  await rows('Tareas').getByText('Hecha').waitFor();

  // Somebody else has deleted it meanwhile.
  await theStage.server.services.db.run(sql`delete from tasks where id = ${task.id}`);
  await chosen().click({ button: 'right' });
  await menu.getByRole('menuitemcheckbox', { name: 'Urgente' }).click();
  await page.getByText('No existe o ya no está.').waitFor();
  await field().waitFor({ state: 'hidden' });
});

it('moves a task to another project without opening it', async () => {
  const entities = ['Faro', 'Portal'].map((canonical_name) => ({
    canonical_name,
    type: 'project',
  }));
  const [faro] = await make<{ id: number }[]>('upsert-knowledge', { entities });
  const { id } = await make('create-task', {
    title: 'Pintar la entrada',
    related_entities: { projects: [{ id: faro?.id }] },
  });
  await search('pintar');
  await chosen().getByText('Pintar').waitFor();
  await page.keyboard.press('Control+.');
  await page.getByRole('menuitem', { name: 'Mover a…' }).click();
  await page.getByRole('dialog', { name: 'Mover a…' }).getByText('Portal').click();
  await page.getByRole('menuitem', { name: 'Mover a «Portal»' }).click();
  await field().waitFor({ state: 'hidden' });
  const projects = await theStage.server.services.db.many<{ name: string }>(sql`
    select canonical_name as name from task_entities join knowledge_entities on id = entity_id
    where task_id = ${id}`);
  expect(projects).toEqual([{ name: 'Portal' }]);
});

it('opens what somebody asked for before the palette knew what there is', async () => {
  const { id } = await make('create-document', { name: 'Presupuesto' });
  await page.route('**/palette-names*', async (route) => {
    await new Promise((resolve) => setTimeout(resolve, 1_000));
    await route.continue();
  });
  await search('presup');
  await page.keyboard.press('Enter');
  await addressHolds(`doc=${id}`);
  await page.unroute('**/palette-names*');
});
