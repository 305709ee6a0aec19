import type { Page } from 'playwright-core';
import { beforeAll, expect, it } from 'vitest';
import { sql } from '../server/database/sql';
import { textoPlano } from '../src/records/lines/noteText';
import { type Profile, stage } from './harness';
import { settleAna } from './workspaceScreen';

const theStage = stage();

let workspace: string;
let ana: Profile;

beforeAll(async () => {
  const settled = await settleAna(theStage);
  ({ workspace, ana } = settled);
  await settled.home.close();
});

const rows = (query: ReturnType<typeof sql>) => theStage.server.services.db.many(query);

/** Does something without a connection, and closes the page before there is one. */
async function offline(section: string, ready: (page: Page) => Promise<unknown>, act: Act) {
  const page = await ana.open(`/workspace?tab=${section}&ws=${workspace}`);
  await ready(page);
  await ana.setOffline(true);
  await act(page).finally(async () => {
    await page.close();
    await ana.setOffline(false);
  });
  return ana.open(`/workspace?tab=${section}&ws=${workspace}`);
}

type Act = (page: Page) => Promise<unknown>;

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

it('a task that was made without a connection keeps all that was done to it before the tab closed', async () => {
  const add = (page: Page) => page.getByPlaceholder('Nueva tarea sin proyecto…');
  const row = (page: Page, title: string) =>
    page.locator('[data-task-id]').filter({ hasText: title });
  const description = (page: Page) =>
    page.getByRole('dialog').getByRole('textbox', { name: 'Descripción' });
  const edit = async (page: Page, title: string) => {
    await row(page, title).getByText(title).click({ button: 'right' });
    await page.getByRole('menuitem', { name: 'Editar' }).click();
    await description(page).waitFor();
  };
  await theStage.server.services.db.run(
    sql`insert into tasks (workspace_id, title) values (${workspace}, 'Barrer')`,
  );
  const back = await offline(
    'tasks',
    async (page) => {
      await page.getByTitle('Cómo se organizan las tareas').click();
      await button(page, 'Proyecto').click();
      await add(page).waitFor();
      // Loaded by then.
      await edit(page, 'Barrer');
      await page.keyboard.press('Escape');
    },
    async (page) => {
      await add(page).click();
      for (const title of ['Podar', 'Abonar', 'Regar']) {
        await page.keyboard.type(title);
        await page.keyboard.press('Enter');
      }
      await page.keyboard.press('Escape');
      await row(page, 'Podar').getByText('Podar').dblclick();
      await page.keyboard.type('Podar el cerco');
      await page.keyboard.press('Enter');
      await row(page, 'Abonar').getByRole('button', { name: 'Marcar como hecho' }).click();
      await row(page, 'Abonar').waitFor({ state: 'hidden' });
      await edit(page, 'Regar');
      await description(page).fill('Mejor el lunes');
    },
  );
  const tasks = () =>
    rows(sql`select title, status from tasks where workspace_id = ${workspace} order by title`);
  await expect.poll(tasks).toEqual([
    { title: 'Abonar', status: 'completed' },
    { title: 'Barrer', status: 'pending' },
    { title: 'Podar el cerco', status: 'pending' },
    { title: 'Regar', status: 'pending' },
  ]);
  await edit(back, 'Regar');
  await expect.poll(() => description(back).inputValue()).toBe('Mejor el lunes');
});

it('an event that was made without a connection keeps what was changed in it', async () => {
  const add = (page: Page) => page.getByRole('button', { name: /^Nuevo evento: / }).first();
  await offline(
    'calendar',
    (page) => add(page).waitFor(),
    async (page) => {
      for (const title of ['Dentista', 'Médico']) {
        await add(page).press('Enter');
        await page.keyboard.type(title);
        await page.keyboard.press('Enter');
        await page.getByText(title).first().waitFor();
      }
      await page.getByText('Médico').first().click();
      await button(page, 'Eliminar').click();
      await page
        .getByRole('alertdialog')
        .or(page.getByRole('dialog'))
        .last()
        .getByRole('button', { name: 'Eliminar' })
        .click();
      await page.getByText('Médico').first().waitFor({ state: 'hidden' });
    },
  );
  const events = () =>
    rows(sql`select title from calendar_events where workspace_id = ${workspace} order by title`);
  await expect.poll(events).toEqual([{ title: 'Dentista' }]);
});

it('a document that was asked for without a connection gets the name and words that were typed', async () => {
  const { id } = await theStage.server.services.db.one<{ id: number }>(sql`
    insert into documents (workspace_id, name) values (${workspace}, 'Plan') returning id`);
  await offline(
    `documents&doc=${id}`,
    (page) => button(page, 'Nuevo').first().waitFor(),
    async (page) => {
      await button(page, 'Nuevo').first().click();
      await page.getByRole('menuitem', { name: 'Documento' }).click();
      await page.getByRole('radio', { name: 'En la raíz' }).click();
      await button(page, 'Crear').click();
      await page.keyboard.type('Acta', { delay: 20 });
      await page.keyboard.press('Enter');
      await page.keyboard.type('Vinieron todos', { delay: 20 });
    },
  );
  const documents = async () => {
    const made = await theStage.server.services.db.many<{ name: string; content: string }>(
      sql`select name, content from documents where workspace_id = ${workspace} and name <> 'Plan'`,
    );
    return made.map(({ name, content }) => [name, textoPlano(content)]);
  };
  await expect.poll(documents, { timeout: 20_000 }).toEqual([['Acta', 'Vinieron todos']]);
});
