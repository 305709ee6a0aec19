import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { startFakeTools } from '../server/testing/fakeTools';
import { call } from './calls';
import { stage } from './harness';
import { confirmedAccount, signIn } from './people';
import { makeWorkspace, shows } from './workspaceScreen';

const tools = await startFakeTools();
const theStage = stage(tools.settings);
const EMAIL = 'ana@example.com';

let page: Page;
let workspace_id: string;

beforeAll(async () => {
  await confirmedAccount(theStage, EMAIL, { terms: true });
  workspace_id = await makeWorkspace(theStage, EMAIL, 'Norte');
  page = await signIn(await theStage.profile(), EMAIL);
  await page.goto(`${theStage.url}/workspace?tab=tasks&ws=${workspace_id}`);
  await shows(page, 'Norte');
});
afterAll(() => tools.stop());

const row = (title: string) => page.locator('[data-task-id]').filter({ hasText: title });
const dialog = () => page.getByRole('dialog');

it('a workspace is connected to ClickUp, and its tasks go along', async () => {
  tools.put({ id: '1', title: 'Portada', status: 'Doing' });
  await page.getByRole('button', { name: /sincronizá tus tareas/ }).click();
  await dialog()
    .getByRole('button', { name: /^ClickUp/ })
    .click();
  await dialog().getByRole('button', { name: 'Conectar con ClickUp' }).click();
  await dialog().getByText('Acme').waitFor();
  await dialog().getByText('Web').click();
  await dialog().getByText('1 tareas').waitFor();
  await page.keyboard.press('Escape');

  await row('Portada').getByTitle('Estado en ClickUp').click();
  await dialog()
    .getByRole('option', { name: /Review/ })
    .click();
  await row('Portada').getByText('Review').waitFor();
  await expect.poll(() => tools.tasks.get('1')?.status, { timeout: 10_000 }).toBe('Review');

  // Who changes what ClickUp refuses hears of it.
  tools.trouble = (line) => (line.startsWith('PUT') ? { status: 400 } : undefined);
  await row('Portada').getByTitle('Estado en ClickUp').click();
  await dialog().getByRole('option', { name: /Doing/ }).click();
  await page.getByText('ClickUp: No aceptó el cambio.').waitFor();
  tools.trouble = null;
});

it('a new task is sent to a list, and back from it', async () => {
  await page.getByRole('button', { name: 'Nueva tarea', exact: true }).first().click();
  await page.keyboard.type('Pie de página');
  await dialog().getByRole('combobox', { name: 'Lista de ClickUp' }).click();
  await page.getByRole('option', { name: /^Web/ }).click();
  await dialog().getByRole('button', { name: 'Crear tarea' }).click();
  const titles = () => [...tools.tasks.values()].map(({ title }) => title);
  await expect.poll(titles, { timeout: 10_000 }).toContain('Pie de página');
  await row('Pie de página').getByText('To do').waitFor();

  tools.put({ id: '101', title: 'Pie' });
  await call(page, 'clickup-sync', { workspace_id });
  await row('Pie').getByText('Pie', { exact: true }).waitFor();
});

it('somebody connects their own account where a task asks for it', async () => {
  await page.evaluate(() =>
    window.dispatchEvent(
      new CustomEvent('qv:conectar-identidad', { detail: { herramienta: 'jira' } }),
    ),
  );
  await page.getByText(/Tu cuenta de Jira quedó conectada/).waitFor();
});
