import { expect, it } from 'vitest';
import { call } from './calls';
import { stage } from './harness';
import { confirmedAccount, signIn } from './people';
import { shows } from './workspaceScreen';

const theStage = stage();
const EMAIL = 'ana@example.com';

it('a workspace gets another name, and is deleted only by typing it', async () => {
  await confirmedAccount(theStage, EMAIL, { terms: true });
  const ana = await theStage.profile();
  const page = await signIn(ana, EMAIL);
  for (const name of ['Norte', 'Casa']) {
    const { id } = await call(page, 'create-workspace', { name });
    // A workspace that holds something isn't offered its set-up.
    await call(page, 'create-task', { workspace_id: id, title: 'Tarea' });
  }
  await page.reload();
  await shows(page, 'Norte');

  const dialog = page.getByRole('dialog');
  const edit = async (name: string) => {
    await page.getByRole('banner').getByRole('button', { name }).click();
    await page.getByRole('button', { name: 'Editar workspace' }).click();
  };
  const remove = async (name: string) => {
    await edit(name);
    await dialog.getByRole('button', { name: 'Eliminar' }).click();
    const confirm = dialog.getByRole('button', { name: 'Eliminar workspace' });
    await dialog.getByRole('textbox').fill('otra cosa');
    expect(await confirm.isDisabled()).toBe(true);
    await dialog.getByRole('textbox').fill(name);
    await confirm.click();
  };

  await edit('Norte');
  await dialog.getByLabel('Nombre').fill('Sur');
  await dialog.getByRole('button', { name: 'Guardar' }).click();
  await shows(page, 'Sur');
  await page.reload();
  await shows(page, 'Sur');

  await remove('Sur');
  await shows(page, 'Casa');
  await remove('Casa');
  await page.getByText('Te damos la bienvenida a Quorvanelle').waitFor();
  await page.reload();
  await page.getByText('Te damos la bienvenida a Quorvanelle').waitFor();
  expect(ana.errors).toEqual([]);
});

it('templates wait in the dialog until they are saved', async () => {
  const page = await signIn(await theStage.profile(), EMAIL);
  const { id } = await call(page, 'create-workspace', { name: 'Norte' });
  await call(page, 'create-task', { workspace_id: id, title: 'Tarea' });
  await page.goto(`${theStage.url}/workspace?tab=transcriber`);

  const dialog = page.getByRole('dialog', { name: 'Editar Workspace' });
  const template = dialog.getByRole('button', { name: 'Minuta' });
  const write = async () => {
    await page.getByRole('button', { name: 'Plantillas de resumen' }).click();
    await dialog.getByRole('button', { name: 'Nueva plantilla' }).first().click();
    await page.getByPlaceholder(/Minuta para el cliente/).fill(' Minuta ');
    await page.getByRole('button', { name: 'Guardar plantilla' }).click();
    await template.waitFor();
  };
  await write();
  await dialog.getByRole('button', { name: 'Cerrar' }).last().click();
  await write();
  expect(await template.count()).toBe(1);
  await dialog.getByRole('button', { name: 'General' }).click();
  await dialog.getByRole('button', { name: 'Guardar' }).click();
  await dialog.waitFor({ state: 'detached' });
  await page.getByRole('button', { name: 'Plantillas de resumen' }).click();
  await template.waitFor();
});

it('colours and language change at once, and the language on every device', async () => {
  const ana = await theStage.profile();
  const page = await signIn(ana, EMAIL);
  const { id } = await call(page, 'create-workspace', { name: 'Norte' });
  await call(page, 'create-task', { workspace_id: id, title: 'Tarea' });
  await page.reload();
  await shows(page, 'Norte');

  await page.getByRole('navigation').getByRole('button', { name: 'Ana' }).click();
  await page.getByRole('button', { name: 'Configuración de cuenta' }).click();
  const dialog = page.getByRole('dialog', { name: 'Configuración de cuenta' });
  await dialog.getByRole('button', { name: 'Apariencia e idioma' }).click();
  await dialog.getByRole('button', { name: 'Oscuro' }).click();
  expect(await page.locator('html').getAttribute('data-theme')).toBe('dark');
  await dialog.getByRole('combobox', { name: 'Idioma de la aplicación' }).click();
  await page.getByRole('option', { name: 'English' }).click();
  await page.getByText('Search or create…').waitFor();

  const other = await theStage.profile();
  const there = await signIn(other, EMAIL, `/workspace?ajustes=digest&ws=${id}`);
  await there.getByText('Search or create…').waitFor();
  // What the link has opened is still there after the language.
  await there.getByRole('dialog').waitFor();
});
