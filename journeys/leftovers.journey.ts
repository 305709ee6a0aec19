import type { Page } from 'playwright-core';
import { beforeAll, expect, it } from 'vitest';
import { call } from './calls';
import { stage } from './harness';
import { confirmedAccount, signIn } from './people';
import { makeWorkspace } from './workspaceScreen';

const theStage = stage();
const EMAIL = 'ana@example.com';

let ana: Page;
let workspace_id: string;

beforeAll(async () => {
  await confirmedAccount(theStage, EMAIL, { terms: true });
  workspace_id = await makeWorkspace(theStage, EMAIL, 'Norte');
  ana = await signIn(await theStage.profile(), EMAIL);
});

async function makeRecap(name: string, ...titles: string[]): Promise<number> {
  const user_notes = titles.map((title) => `<p>✅ ${title}</p>`).join('');
  const date = new Date().toISOString();
  const fields = { workspace_id, name, date, user_notes, transcription: 'Ana Paz: Hola.' };
  const { id } = await call(ana, 'create-meeting', fields);
  await call(ana, 'extract-recap-actionables', { workspace_id, meeting_id: id });
  return id;
}

const address = (place: string) => `${theStage.url}/workspace?${place}&ws=${workspace_id}`;
const tab = (page: Page) => page.getByRole('tab', { name: /Accionables/ });
const row = (page: Page, title: string) => page.locator('[data-look]').filter({ hasText: title });
const among = (page: Page, list: string) => page.getByRole('region', { name: list });

it('a proposal becomes a task and goes back, for everybody who looks', async () => {
  const recap = await makeRecap('Jardín', 'Regar las plantas', 'Podar el cerco');
  const other = await signIn(await theStage.profile(), EMAIL);
  for (const page of [ana, other]) {
    await page.goto(address(`recap=${recap}`));
    await tab(page).click();
  }
  await row(ana, 'Regar').getByRole('button', { name: 'Crear tarea' }).click();
  await row(other, 'Podar').dragTo(among(other, 'Ya son tareas'));
  for (const page of [ana, other]) {
    await among(page, 'Ya son tareas').getByText('Regar las plantas').waitFor();
    await among(page, 'Ya son tareas').getByText('Podar el cerco').waitFor();
  }

  await row(ana, 'Podar').getByRole('button', { name: 'Opciones de la tarea' }).click();
  const changed = ana.waitForRequest('**/update-task');
  const readAgain = ana.waitForResponse(/get-recap-leftovers/);
  await ana.getByRole('menuitemcheckbox', { name: 'Urgente' }).click();
  const { task_id } = (await changed).postDataJSON();
  await readAgain;
  await call(other, 'update-task', { task_id, title: 'Podar el seto' });
  await row(ana, 'Podar el seto').waitFor();

  await row(other, 'Regar').getByRole('button', { name: 'Opciones de la tarea' }).click();
  await other.getByRole('menuitem', { name: 'Volver a por confirmar' }).click();
  await among(ana, 'Por confirmar').getByText('Regar las plantas').waitFor();
  await ana.getByRole('button', { name: 'Tasks', exact: true }).click();
  await ana.locator('[data-task-id]').filter({ hasText: 'Podar el seto' }).waitFor();
  expect(await ana.locator('[data-task-id]').filter({ hasText: 'Regar' }).count()).toBe(0);
});

it('a day is settled at once, and says what could not be saved or read', async () => {
  await makeRecap('Mudanza', 'Comprar cajas', 'Llamar al flete', 'Avisar al banco');
  await ana.goto(address('tab=transcriber'));
  await ana.getByRole('button', { name: /accionables pendientes de este día/ }).click();

  let calls = 0;
  await ana.route('**/accept-action-item', (route) => {
    calls += 1;
    const reply = { status: 500, json: { success: false, error: 'Falta tinta' } };
    return calls === 2 ? route.fulfill(reply) : route.continue();
  });
  const left = among(ana, 'Mudanza').locator('[data-look="proposal"]');
  await among(ana, 'Mudanza').getByRole('button', { name: 'Confirmar las 3' }).click();
  await expect.poll(() => left.count()).toBe(1);
  await ana.getByText('No se pudo guardar el cambio: Falta tinta').waitFor();
  await expect.poll(() => calls).toBe(3);

  await ana.route('**/get-recap-leftovers*', (route) => route.abort());
  await ana.getByRole('button', { name: 'Volver a leer los accionables del día' }).click();
  await ana.getByText('No se pudieron leer los accionables de algunas reuniones.').waitFor();
  expect(await left.count()).toBe(1);
  await ana.getByText('No se pudo guardar el cambio: Falta tinta').waitFor();
});
