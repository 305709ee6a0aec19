import type { Page } from 'playwright-core';
import { beforeAll, expect, it } from 'vitest';
import { sql } from '../server/database/sql';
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
  await shows(ana, 'Norte');
});

async function finishTask(title: string) {
  const { id } = await call(beto, 'create-task', { workspace_id: workspace, title });
  await theStage.server.services.db.run(
    sql`update tasks set status = 'completed', completed_at = now() where id = ${id}`,
  );
}

it('a digest is written while one goes on, and leads to what it tells of', async () => {
  await finishTask('Mandar el presupuesto');
  await ana.goto(`${theStage.url}/workspace?tab=status&sub=digest`);
  await ana.getByRole('button', { name: 'Generar digest semanal' }).click();
  await ana.getByRole('button', { name: 'Generar', exact: true }).click();
  await ana.keyboard.press('Control+3');
  await ana.getByText('Digest listo').waitFor();
  await ana.getByRole('button', { name: 'Ver →' }).click();
  await ana.getByText('Al día · sin novedades').waitFor();

  await finishTask('Firmar el contrato');
  // As when somebody comes back to the window.
  await ana.evaluate(() =>
    document.dispatchEvent(new Event('visibilitychange', { bubbles: true })),
  );
  await ana.getByText('En vivo · 1 novedad').waitFor();

  await ana.keyboard.press('Control+f');
  await ana.keyboard.type('hecho: mandar');
  await ana.getByRole('search').getByText('1 / 1').waitFor();
  await ana.keyboard.press('Escape');

  await ana.evaluate(() => {
    window.print = () => {};
  });
  await ana.getByRole('button', { name: 'Exportar' }).click();
  await ana.getByRole('menuitem', { name: 'PDF' }).click();
  const paper = ana.locator('#_qv_print_root');
  await expect.poll(() => paper.textContent()).toContain('Quedó hecho: Mandar el presupuesto.');
  await ana.evaluate(() => window.dispatchEvent(new Event('afterprint')));

  await ana.getByRole('button', { name: 'Mandar el presupuesto' }).click();
  await expect.poll(() => new URL(ana.url()).searchParams.get('tab')).toBe('tasks');
});

it('a link opens a digest that no list holds yet, and one that is deleted is gone for all', async () => {
  const fields = { workspace_id: workspace, report_type: 'monthly' };
  const { report_id: id } = await call<{ report_id: number }>(beto, 'generate-report', fields);
  await ana.goto(`${theStage.url}/workspace?digest=${id}&ws=${workspace}`);
  await ana.getByRole('heading', { name: 'Mensual' }).waitFor();
  await ana.getByRole('button', { name: 'Eliminar digest' }).click();
  await ana.getByRole('dialog').getByRole('button', { name: 'Eliminar' }).click();
  await ana.getByText('Todavía no hay ningún digest mensual').waitFor();
  const { db } = theStage.server.services;
  expect(await db.many(sql`select id from reports where id = ${id}`)).toEqual([]);
});

it('what digests are written like is chosen beside when they are mailed, and saved with it', async () => {
  await ana.goto(`${theStage.url}/workspace?ajustes=digest&ws=${workspace}`);
  const dialog = ana.getByRole('dialog', { name: 'Editar Workspace' });
  await dialog.getByRole('button', { name: 'Ejecutivo' }).click();
  await dialog.getByLabel('Instrucciones adicionales').fill('Breve');
  await dialog.getByText('Activar envío automático').click();
  await dialog.getByRole('button', { name: 'Guardar' }).click();
  const { db } = theStage.server.services;
  const saved = () =>
    db.one(sql`select settings, report_instructions from workspaces where id = ${workspace}`);
  await expect.poll(saved).toMatchObject({
    settings: { report_template_id: 'executive', momentum_email_enabled: true },
    report_instructions: 'Breve',
  });
});
