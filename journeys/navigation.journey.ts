import type { Page } from 'playwright-core';
import { beforeAll, expect, it } from 'vitest';
import { call } from './calls';
import { type Profile, stage } from './harness';
import { confirmedAccount, signIn } from './people';
import { switchWorkspace, shows as workspaceShown } from './workspaceScreen';

const theStage = stage();
const EMAIL = 'ana@example.com';

/** Two workspaces of hers, and what lies in them. */
let device: Profile;
let norte: Workspace;
let casa: Workspace;

beforeAll(async () => {
  await confirmedAccount(theStage, EMAIL, { terms: true });
  device = await theStage.profile();
  const page = await signIn(device, EMAIL);
  norte = await workspace(page, 'Norte');
  casa = await workspace(page, 'Casa');
  await page.close();
});

type Workspace = { id: string; recap: number; task: number };

async function workspace(page: Page, name: string): Promise<Workspace> {
  const { id } = await call<{ id: string }>(page, 'create-workspace', { name });
  const of = { workspace_id: id };
  const recap = await call(page, 'create-meeting', { ...of, name: `Reunión de ${name}` });
  const task = await call(page, 'create-task', { ...of, title: `Tarea de ${name}` });
  return { id, recap: recap.id, task: task.id };
}

/** A page of hers in the workspace "Norte", then at an address. */
async function ana(path = '') {
  const page = await device.open(`/workspace?tab=dailynotes&ws=${norte.id}`);
  await ready(page);
  if (path) await page.goto(`${theStage.url}/workspace${path}`);
  await ready(page);
  return page;
}

async function ready(page: Page) {
  await page.getByRole('navigation', { name: 'Quorvanelle' }).waitFor();
  await page.getByText('Cargando workspace').waitFor({ state: 'hidden' });
}

const go = (page: Page, section: string) =>
  page
    .getByRole('navigation', { name: 'Quorvanelle' })
    .getByRole('button', { name: section })
    .click();
const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });
const query = (page: Page) => new URL(page.url()).search;
const shows = (page: Page, wanted: string) => expect.poll(() => query(page)).toBe(wanted);

/** As on a machine that has nothing else to do. */
async function inNoTime(page: Page, act: () => Promise<void>): Promise<void> {
  const clock = await page.evaluateHandle(() => {
    const { now } = Date;
    const held = now();
    Date.now = () => held;
    return { now };
  });
  await act();
  await clock.evaluate(({ now }) => {
    Date.now = now;
  });
}

it('a recap opened right after its section is one step, and Back closes it', async () => {
  const page = await ana('?tab=tasks');
  const recap = `?tab=transcriber&recap=${norte.recap}`;

  await inNoTime(page, async () => {
    await go(page, 'Recaps');
    await page.getByRole('button', { name: 'Reunión de Norte', exact: true }).click();
    await shows(page, recap);
  });
  await page.goBack();
  await shows(page, '?tab=tasks');
  await heading(page, 'Tasks').waitFor();
  await page.goForward();
  await heading(page, 'Reunión de Norte').waitFor();

  // Left open: back in Recaps, Back first closes it.
  await go(page, 'Tasks');
  await shows(page, '?tab=tasks');
  await go(page, 'Recaps');
  await heading(page, 'Reunión de Norte').waitFor();
  await page.goBack();
  await shows(page, '?tab=transcriber');
  await heading(page, 'Recaps').waitFor();
  await page.goBack();
  await heading(page, 'Tasks').waitFor();

  await go(page, 'Recaps');
  await page.waitForTimeout(1600);
  await page.getByRole('button', { name: 'Reunión de Norte', exact: true }).click();
  await shows(page, recap);
  await page.goBack();
  await heading(page, 'Recaps').waitFor();
  await shows(page, '?tab=transcriber');
});

it('sections changed faster than they are drawn end where the keys say', async () => {
  const page = await ana();
  for (let round = 0; round < 5; round++) {
    for (const key of ['2', '3', '4']) await page.keyboard.press(`Meta+${key}`);
    await page.waitForTimeout(100);
    await heading(page, 'Calendar').waitFor();
    expect(query(page)).toBe('?tab=calendar');
  }
  await page.keyboard.press('Control+3');
  expect(query(page)).toBe('?tab=calendar');
});

it('a link opens a task of another workspace once, and its keys stay gone', async () => {
  const page = await ana(`?task=${casa.task}&ws=${casa.id}`);
  await page.locator('[data-task-id]').getByText('Tarea de Casa').waitFor();
  await shows(page, '?tab=tasks');
  await go(page, 'Calendar');
  await shows(page, '?tab=calendar');
  await page.reload();
  await ready(page);
  await heading(page, 'Calendar').waitFor();
});

it('a link into another workspace shows nothing of the one before', async () => {
  const page = await ana();
  await page.addInitScript(() => {
    const seen = new Set<string>();
    Object.assign(window, { seen });
    setInterval(() => {
      const overlay = document.body.textContent.includes('Cargando workspace');
      if (!overlay) seen.add(document.getElementById('qv-main-content')?.textContent ?? '');
    }, 5);
  });
  await page.goto(`${theStage.url}/workspace?recap=${casa.recap}&ws=${casa.id}`);
  await heading(page, 'Reunión de Casa').waitFor();
  await shows(page, `?recap=${casa.recap}`);
  const seen = await page.evaluate(() => [...(window as unknown as { seen: Set<string> }).seen]);
  expect(seen.filter((text) => text.includes('Norte'))).toEqual([]);
});

it('a link into a workspace that she left says so and stays where she is', async () => {
  const page = await ana();
  const told = page.waitForEvent('dialog');
  const gone = '00000000-0000-4000-8000-000000000000';
  void page.goto(`${theStage.url}/workspace?recap=1&ws=${gone}`);
  const dialog = await told;
  expect(dialog.message()).toBe('Ya no tenés acceso a ese espacio');
  await dialog.accept();
  await page.getByRole('banner').getByText('Norte').waitFor();
});

it('each tab keeps its workspace, and Back leads into the one that a step belongs to', async () => {
  const page = await ana(`?recap=${norte.recap}`);
  await heading(page, 'Reunión de Norte').waitFor();
  const other = await ana(`?tab=tasks&ws=${casa.id}`);
  await other.getByText('Tarea de Casa').waitFor();
  await page.reload();
  await heading(page, 'Reunión de Norte').waitFor();
  await workspaceShown(page, 'Norte');

  await switchWorkspace(page, 'Norte', 'Casa');
  await page.getByRole('button', { name: 'Reunión de Casa', exact: true }).waitFor();
  await page.goBack();
  await heading(page, 'Reunión de Norte').waitFor();
  await workspaceShown(page, 'Norte');
  await page.goForward();
  await page.getByRole('button', { name: 'Reunión de Casa', exact: true }).waitFor();
});

it('an address that names no workspace, and Back to what was moved, lead to where that is', async () => {
  const page = await ana(`?tab=transcriber&recap=${casa.recap}`);
  await heading(page, 'Reunión de Casa').waitFor();
  await workspaceShown(page, 'Casa');
  await page.goBack();
  await workspaceShown(page, 'Norte');

  const plan = await call(page, 'create-document', { workspace_id: norte.id, name: 'Plan' });
  await page.goto(`${theStage.url}/workspace?doc=${plan.id}`);
  await page.getByRole('button', { name: 'Más acciones' }).click();
  await page.getByRole('menuitem', { name: 'Mover a workspace' }).click();
  await page.getByRole('menuitem', { name: 'Casa' }).click();
  await shows(page, '?tab=docs');
  await page.goBack();
  await workspaceShown(page, 'Casa');
  await shows(page, `?doc=${plan.id}`);
  await page.getByRole('tab', { name: 'Plan' }).waitFor();
});
