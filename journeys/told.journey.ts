import type { Page } from 'playwright-core';
import { beforeAll, it } from 'vitest';
import { call } from './calls';
import { stage } from './harness';
import { signIn } from './people';
import { makeTwoColleagues, shows } from './workspaceScreen';

const theStage = stage();
let workspace: string;
let ana: Page;
let beto: Page;

beforeAll(async () => {
  workspace = await makeTwoColleagues(theStage);
  ana = await signIn(await theStage.profile(), 'ana@example.com');
  beto = await signIn(await theStage.profile(), 'beto@example.com');
  await call(beto, 'create-document', { workspace_id: workspace, name: 'Carpeta' });
  await call(beto, 'create-canvas', { workspace_id: workspace, name: 'Plano' });
  await Promise.all([ana.reload(), beto.reload()]);
  await Promise.all([shows(ana, 'Norte'), shows(beto, 'Norte')]);
});

const to = (page: Page, seccion: string) =>
  page.evaluate((detail) => window.dispatchEvent(new CustomEvent('qv:ir-a-seccion', { detail })), {
    seccion,
  });

it('the open list has the canvas that a colleague makes, with its new name, until it is deleted', async () => {
  await to(ana, 'canvas');
  const list = ana.getByRole('complementary', { name: 'Canvas' });
  await list.getByText('Plano').waitFor();
  const { id } = await call(beto, 'create-canvas', { workspace_id: workspace, name: 'De Beto' });
  await list.getByText('De Beto').click();
  const heading = ana.getByRole('heading', { level: 1 });
  await heading.getByRole('button', { name: 'De Beto' }).click();
  // Nobody has to leave the field for its name to be saved. The list shows it before, when Beto's could overtake it.
  const saved = ana.waitForResponse('**/update-canvas');
  await ana.getByRole('textbox', { name: 'Título' }).fill('De Ana');
  await saved;
  await list.getByText('De Ana').waitFor();
  await ana.keyboard.press('Enter');
  await heading.getByRole('button', { name: 'De Ana' }).waitFor();
  await call(beto, 'update-canvas', { id, name: 'De todos' }, 'PUT');
  await list.getByText('De todos').waitFor();
  await heading.getByRole('button', { name: 'De todos' }).waitFor();
  await call(beto, 'delete-canvas', { id }, 'DELETE');
  await list.getByText('De todos').waitFor({ state: 'detached' });
  await call(beto, 'manage-trash', { action: 'restore', type: 'canvas', id });
  await list.getByText('De todos').waitFor();
});

it('the open folder has the file that a colleague uploads, until it is deleted', async () => {
  const folder = (page: Page) =>
    page.locator('[data-folder-id]').getByText('Carpeta', { exact: true });
  const card = (page: Page) => page.locator('li[data-kind]').filter({ hasText: 'lista.csv' });
  await to(ana, 'files');
  await folder(ana).click();
  await to(beto, 'files');
  await folder(beto).click();
  const chosen = beto.waitForEvent('filechooser');
  await beto.getByRole('button', { name: 'Nuevo' }).click();
  await beto.getByRole('menuitem', { name: 'Subir archivo' }).click();
  const file = { name: 'lista.csv', mimeType: 'text/csv', buffer: Buffer.from('a,b') };
  await (await chosen).setFiles([file]);
  await card(ana).waitFor();
  await card(beto).click({ button: 'right' });
  await beto.getByRole('menuitem', { name: 'Eliminar' }).click();
  await beto.getByRole('dialog').getByRole('button', { name: 'Eliminar' }).click();
  await card(ana).waitFor({ state: 'detached' });
});
