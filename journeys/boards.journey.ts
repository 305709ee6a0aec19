import type { Page } from 'playwright-core';
import { beforeAll, expect, it } from 'vitest';
import { sql } from '../server/database/sql';
import { call } from './calls';
import { stage } from './harness';
import { confirmedAccount, signIn } from './people';
import { makeWorkspace, shows } from './workspaceScreen';

const theStage = stage();
const ANA = 'ana@example.com';
const ZOE = 'zoe@example.com';

let ana: Page;
let zoe: Page;
let norte: string;
let sur: string;

beforeAll(async () => {
  await Promise.all([ANA, ZOE].map((email) => confirmedAccount(theStage, email, { terms: true })));
  norte = await makeWorkspace(theStage, ANA, 'Norte');
  sur = await makeWorkspace(theStage, ZOE, 'Sur');
  ana = await signIn(await theStage.profile(), ANA);
  zoe = await signIn(await theStage.profile(), ZOE);
});

const tasksOf = async (page: Page, workspace: string, name: string) => {
  await page.goto(`${theStage.url}/workspace?tab=tasks&ws=${workspace}`);
  await shows(page, name);
};
const row = (page: Page, title: string) =>
  page.locator('[data-task-id]').filter({ hasText: title });
const press = (page: Page, name: string) =>
  page.getByRole('button', { name, exact: true }).first().click();
async function write(page: Page, title: string) {
  await press(page, 'Nueva tarea');
  await page.keyboard.type(title);
  await page.keyboard.press('Control+Enter');
}

it('a board is saved with its conditions, and is there on another device', async () => {
  const [portal] = await call<{ id: number }[]>(ana, 'upsert-knowledge', {
    workspace_id: norte,
    entities: [{ canonical_name: 'Portal', type: 'project' }],
  });
  const projects = [{ id: portal?.id }];
  const make = (title: string, related_entities: object = {}) =>
    call(ana, 'create-task', { workspace_id: norte, title, related_entities });
  await make('Dibujar la portada', { projects });
  await make('Regar las plantas');

  await tasksOf(ana, norte, 'Norte');
  await row(ana, 'Regar').waitFor();
  await write(ana, 'Podar');
  await row(ana, 'Podar').waitFor();
  await ana.getByTitle('Cómo se organizan las tareas').click();
  await press(ana, 'Guardar tablero');
  await ana.keyboard.type('El portal');
  await press(ana, 'Condición');
  await ana.getByText('Elegí una entidad…').click();
  await ana.getByRole('option', { name: /Portal/ }).click();
  await press(ana, 'Guardar y ver');
  await row(ana, 'Regar').waitFor({ state: 'hidden' });
  await row(ana, 'Dibujar').waitFor();
  // Written on the board, a task gets what that asks for, and stays; what was written elsewhere isn't there.
  await write(ana, 'Elegir letras');
  await row(ana, 'Elegir letras').waitFor();
  expect(await row(ana, 'Podar').count()).toBe(0);
  // Left at once: it is sent all the same.
  await ana.getByRole('navigation').getByRole('button', { name: 'Calendar' }).click();

  const other = await signIn(await theStage.profile(), ANA);
  await expect
    .poll(async () => {
      await tasksOf(other, norte, 'Norte');
      await row(other, 'Dibujar').waitFor();
      return other.getByRole('button', { name: 'El portal' }).count();
    })
    .toBe(1);
  await row(other, 'Regar').waitFor({ state: 'hidden' });
  await row(other, 'Elegir letras').getByText('Portal').waitFor();
  await other.close();
});

it('whoever gets a board works on its tasks, and sees nothing else', async () => {
  await tasksOf(ana, norte, 'Norte');
  await press(ana, 'Compartir este tablero');
  await ana.getByPlaceholder('email de la persona').fill(ZOE);
  await ana.getByRole('dialog').getByRole('button', { name: 'Compartir', exact: true }).click();
  await ana.getByRole('dialog').getByText('sin aceptar').waitFor();
  await ana.keyboard.press('Escape');

  const { db } = theStage.server.services;
  const { id } = await db.one<{ id: string }>(sql`select id from boards`);
  const placed = { recurso: 'board', recurso_id: id, workspace_id: sur };
  await call(zoe, 'manage-shares', { action: 'place', ...placed });
  await tasksOf(zoe, sur, 'Sur');
  await zoe.getByTitle('Cómo se organizan las tareas').click();
  await zoe
    .getByRole('complementary')
    .getByRole('button', { name: /El portal/ })
    .click();
  await row(zoe, 'Dibujar').waitFor();
  expect(await row(zoe, 'Regar').count()).toBe(0);

  // What she was writing when she lost the right to is still there to be copied.
  const soon = { timeout: 8000 };
  const { user_id } = await db.one<{ user_id: string }>(sql`select user_id from shares`);
  const allow = (permission: string) =>
    call(ana, 'manage-shares', {
      action: 'share',
      recurso: 'board',
      recurso_id: id,
      user_id,
      permission,
    });
  await row(zoe, 'Dibujar').getByText('Dibujar').click({ button: 'right' });
  await zoe.getByRole('menuitem', { name: 'Editar' }).click();
  await zoe.getByRole('textbox', { name: 'Descripción' }).fill('Con la foto del puente');
  await allow('view');
  await zoe.getByText('Esto lo escribiste vos y no llegó a guardarse:').waitFor(soon);
  await zoe.getByText('Con la foto del puente').waitFor();
  await zoe.getByRole('button', { name: 'Descartar' }).click();
  await allow('edit');
  await zoe.getByRole('textbox', { name: 'Descripción' }).waitFor(soon);
  await zoe.keyboard.press('Escape');

  // What she does there is done for Ana too, at once, and what she writes belongs on the board.
  await row(zoe, 'Dibujar').getByRole('button', { name: 'Marcar como hecho' }).click();
  await row(ana, 'Dibujar').waitFor({ state: 'hidden', ...soon });
  await zoe.getByRole('button', { name: 'Nueva tarea', exact: true }).first().click();
  await zoe.keyboard.type('Elegir colores');
  // Links to her own atlas would not come along.
  const links = zoe.getByRole('dialog').getByRole('button', { name: 'proyecto', exact: true });
  expect(await links.count()).toBe(0);
  await zoe.keyboard.press('Control+Enter');
  await row(ana, 'Elegir colores').waitFor(soon);
  await row(ana, 'Elegir colores').getByRole('button', { name: 'Marcar como hecho' }).click();
  await row(zoe, 'Elegir colores').waitFor({ state: 'hidden', ...soon });

  // What she has closed she can open again.
  await db.run(sql`
    update boards set definition = definition || '{"vista": "status", "layout": "trello"}'`);
  await tasksOf(zoe, sur, 'Sur');
  await zoe.getByRole('button', { name: 'Mostrar la columna Hecha' }).click();
  const column = (name: string) => zoe.getByRole('region', { name });
  await column('Hecha').getByText('Dibujar').waitFor();
  await row(zoe, 'Dibujar').dragTo(column('Pendiente'));
  await row(ana, 'Dibujar').waitFor(soon);
  await column('Pendiente').getByText('Dibujar').waitFor();
  await row(zoe, 'Dibujar').dragTo(column('Hecha'));
  await row(ana, 'Dibujar').waitFor({ state: 'hidden', ...soon });
  await column('Hecha').getByText('Dibujar').waitFor();

  await call(zoe, 'create-task', { workspace_id: sur, title: 'Mandar la factura' });
  await row(zoe, 'Elegir letras').getByText('Elegir letras').click({ button: 'right' });
  await zoe.getByRole('menuitem', { name: 'Editar' }).click();
  await zoe.getByRole('textbox', { name: 'Descripción' }).fill('Con remate');
  await press(ana, 'Compartir este tablero');
  await ana.getByTitle('Dejar de compartir con esta persona').click();
  await zoe.getByText('Ese tablero dejó de estar compartido con vos').waitFor(soon);
  // What she has open there is no task of hers.
  await zoe.getByText('Esto lo escribiste vos y no llegó a guardarse:').waitFor();
  expect(await zoe.getByRole('button', { name: 'Guardar cambios' }).count()).toBe(0);
  await zoe.getByRole('button', { name: 'Descartar' }).click();
  await zoe.keyboard.press('Escape');
  // Her own tasks are what they are by now.
  await row(zoe, 'Mandar la factura').waitFor(soon);
});

it('after a long way through the dialog of a board the keyboard goes on where that was opened', async () => {
  // The list of boards folds away there once one is chosen.
  await zoe.setViewportSize({ width: 1100, height: 720 });
  await tasksOf(zoe, sur, 'Sur');
  await zoe.getByTitle('Cómo se organizan las tareas').press('Enter');
  await zoe.getByRole('button', { name: 'Guardar tablero' }).press('Enter');
  await zoe.keyboard.type('Mi día');
  for (let step = 0; step < 12; step++) await zoe.keyboard.press('Tab');
  const dialog = zoe.getByRole('dialog', { name: 'Tableros' });
  await dialog.getByRole('button', { name: 'Guardar', exact: true }).press('Enter');
  await dialog.waitFor({ state: 'hidden' });
  const isLost = () => zoe.evaluate(() => !document.activeElement?.closest('main'));
  await expect.poll(isLost).toBe(false);
});
