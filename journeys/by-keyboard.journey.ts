import type { Page } from 'playwright-core';
import { beforeAll, expect, it } from 'vitest';
import { isoDay } from '../src/records/days';
import { call } from './calls';
import { type Profile, stage } from './harness';
import { openText } from './openText';
import { settleAna } from './workspaceScreen';

const theStage = stage();

let workspace: string;
let ana: Profile;
let home: Page;

beforeAll(async () => {
  ({ workspace, ana, home } = await settleAna(theStage));
});

const open = (tab: string) => ana.open(`/workspace?tab=${tab}&ws=${workspace}`);

/** What has the keyboard, as it is read out. */
const focused = (page: Page) =>
  page.evaluate(() => {
    const { activeElement: it } = document;
    return it?.getAttribute('aria-label') ?? it?.textContent;
  });

it('a menu and a panel take the keyboard when they open, and give it back', async () => {
  const docs = await open('docs');
  const create = docs.getByRole('button', { name: 'Nuevo', exact: true }).first();
  await create.press('Enter');
  await expect.poll(() => focused(docs)).toBe('Nuevo');
  await docs.keyboard.press('Tab');
  await docs.keyboard.press('ArrowDown');
  expect(await focused(docs)).toContain('Documento');
  await docs.keyboard.press('Escape');
  expect(await create.evaluate((it) => it === document.activeElement)).toBe(true);
  await docs.close();

  const tasks = await open('tasks');
  const grouping = tasks.getByRole('button', { name: 'Urgencia', exact: true });
  await grouping.press('Enter');
  await expect.poll(() => tasks.locator('[aria-current]:focus').innerText()).toBe('Urgencia');
  await tasks.keyboard.press('Escape');
  await expect.poll(() => grouping.evaluate((it) => it === document.activeElement)).toBe(true);
  await tasks.close();
});

it('a check box bears the name of its line', async () => {
  const content = '<ul><li><input type="checkbox">Comprar pan</li></ul>';
  const fields = { workspace_id: workspace, name: 'Lista', content };
  const page = await openText(ana, workspace, (await call(home, 'create-document', fields)).id);
  await page.getByRole('checkbox', { name: 'Comprar pan' }).check();
  await page.locator('.bn-editor').getByText('Comprar pan').click();
  await page.keyboard.press('End');
  await page.keyboard.type(' y leche');
  await page.getByRole('checkbox', { name: 'Comprar pan y leche', checked: true }).waitFor();
  await page.close();
});

it('whoever comes to a day that was begun writes on at its end', async () => {
  const today = { workspace_id: workspace, date: isoDay(), content: '<p>Uno</p><p>Dos</p>' };
  await call(home, 'write-daily-note', today);
  const page = await open('dailynotes');
  await page.locator('.bn-editor:focus').first().waitFor();
  await page.keyboard.type(' y tres');
  await page.getByText('Dos y tres').first().waitFor();
  await page.close();
});
