import { expect, it } from 'vitest';
import { sql } from '../server/database/sql';
import { call } from './calls';
import { stage } from './harness';
import { settleAna, shows } from './workspaceScreen';

const theStage = stage();

it('a canvas keeps the last of two names, given in two sections while the first is under way', async () => {
  const { workspace, home: page } = await settleAna(theStage);
  const { id } = await call(page, 'create-canvas', { workspace_id: workspace, name: 'Plano' });
  await page.reload();
  await shows(page, 'Norte');
  const to = (seccion: string) =>
    page.evaluate(
      (detail) => window.dispatchEvent(new CustomEvent('qv:ir-a-seccion', { detail })),
      { seccion },
    );
  const rename = async (name: string) => {
    await page.getByRole('menuitem', { name: 'Renombrar' }).click();
    await page.getByRole('textbox', { name: 'Nombre' }).fill(name);
    await page.keyboard.press('Enter');
  };
  let goOn = () => {};
  const isHeld = new Promise<void>((resolve) => {
    goOn = resolve;
  });
  const answered: string[] = [];
  await page.route('**/update-canvas**', async (route) => {
    const { name } = route.request().postDataJSON();
    if (name === 'Primero') await isHeld;
    const response = await route.fetch();
    answered.push(name);
    await route.fulfill({ response });
  });

  await to('canvas');
  const list = page.getByRole('complementary', { name: 'Canvas' });
  await list.getByText('Plano').click({ button: 'right' });
  await rename('Primero');
  await to('files');
  const card = (name: string) => page.locator('li[data-kind]').filter({ hasText: name });
  await card('Primero').click({ button: 'right' });
  await rename('Segundo');
  await card('Segundo').waitFor();
  // Long enough for a request that doesn't wait for its turn.
  await page.waitForTimeout(1_000);
  goOn();
  await expect.poll(() => answered).toEqual(['Primero', 'Segundo']);
  const { name } = await theStage.server.services.db.one<{ name: string }>(
    sql`select name from canvases where id = ${id}`,
  );
  expect(name).toBe('Segundo');
  await card('Segundo').waitFor();
});
