import type { Locator, Page } from 'playwright-core';
import { beforeAll, expect, it } from 'vitest';
import { isoDay } from '../src/records/days';
import { call } from './calls';
import { stage } from './harness';
import { confirmedAccount, signIn } from './people';
import { makeWorkspace } from './workspaceScreen';

const theStage = stage();
const EMAIL = 'ana@example.com';

let page: Page;

beforeAll(async () => {
  await confirmedAccount(theStage, EMAIL, { terms: true });
  const workspace_id = await makeWorkspace(theStage, EMAIL, 'Norte');
  const telephone = { viewport: { width: 390, height: 844 }, hasTouch: true, isMobile: true };
  page = await signIn(await theStage.profile(telephone), EMAIL);
  await call(page, 'create-task', { workspace_id, title: 'Regar', due_date: isoDay() });
  await page.goto(`${theStage.url}/workspace?tab=tasks&ws=${workspace_id}`);
});

const column = (name: string) => page.getByRole('region', { name, exact: true });
const middle = async (element: Locator) => {
  const box = await element.boundingBox();
  if (!box) throw new Error('Not on the screen');
  return { x: box.x + box.width / 2, y: box.y + 20 };
};

it('on a telephone every control of the toolbar is within reach', async () => {
  await page.getByRole('button', { name: 'Más opciones' }).tap();
  await page.getByRole('menu').getByText('Sólo en curso').tap();
  const card = page.locator('[data-task-id]', { hasText: 'Regar' });
  await card.waitFor({ state: 'hidden' });
  await page.getByRole('button', { name: 'Quitar Sólo en curso' }).tap();
  await card.waitFor();
  const hidden = await page
    .locator('header button')
    .evaluateAll(
      (buttons) =>
        buttons.filter((button) => button.getBoundingClientRect().right > innerWidth).length,
    );
  expect(hidden).toBe(0);
});

it('on a telephone a finger carries what it holds to another column, and scrolls otherwise', async () => {
  await page.getByRole('button', { name: 'Kanban' }).tap();
  const card = page.locator('[data-task-id]', { hasText: 'Regar' });
  await card.scrollIntoViewIfNeeded();
  const touch = await page.context().newCDPSession(page);
  const send = (type: 'Start' | 'Move' | 'End', at?: { x: number; y: number }) =>
    touch.send('Input.dispatchTouchEvent', { type: `touch${type}`, touchPoints: at ? [at] : [] });

  const from = await middle(card);
  await send('Start', from);
  await page.waitForTimeout(600);
  // Held at the edge, the board comes along to its end.
  for (const x of [330, 345]) await send('Move', { x, y: from.y });
  await page.getByText('Se agrega a Más adelante o sin fecha').waitFor();
  await send('End');
  await column('Más adelante o sin fecha').locator('[data-task-id]').waitFor();
  expect(await column('Hoy').locator('[data-task-id]').count()).toBe(0);

  await card.scrollIntoViewIfNeeded();
  const swiped = await middle(card);
  await send('Start', swiped);
  for (const way of [30, 60, 90]) await send('Move', { ...swiped, x: swiped.x + way });
  await send('End');
  await expect.poll(async () => (await middle(card)).x).toBeGreaterThan(swiped.x + 40);
  await column('Más adelante o sin fecha').locator('[data-task-id]').waitFor();
});
