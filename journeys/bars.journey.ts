import type { BrowserContextOptions, Locator, Page } from 'playwright-core';
import { beforeAll, describe, expect, it } from 'vitest';
import { call } from './calls';
import { stage } from './harness';
import { confirmedAccount, signIn } from './people';

const theStage = stage();
const EMAIL = 'ana@example.com';

let session: BrowserContextOptions['storageState'];

beforeAll(async () => {
  await confirmedAccount(theStage, EMAIL, { terms: true });
  const device = await theStage.profile();
  const page = await signIn(device, EMAIL);
  const { id } = await call(page, 'create-workspace', { name: 'Norte' });
  // A workspace that holds something isn't offered its set-up.
  await call(page, 'create-task', { workspace_id: id, title: 'Tarea' });
  session = await device.storageState();
  await page.close();
});

interface Device extends BrowserContextOptions {
  /** Its section, as in an address. */
  at?: string;
  navegacion?: 'arriba' | 'izquierda';
  zoom?: number;
  /** Areas that the server has switched off. */
  off?: string[];
}

async function open({ navegacion = 'izquierda', zoom = 1, off = [], at = '', ...options }: Device) {
  const viewport = { width: 1280, height: 800 };
  const device = await theStage.profile({ storageState: session, viewport, ...options });
  device.setDefaultTimeout(10_000);
  await device.addInitScript(
    ([navegacion, zoom]) => {
      localStorage.setItem('workspace_navegacion', navegacion);
      localStorage.setItem('workspace_ui_zoom', zoom);
    },
    [navegacion, String(zoom)] as const,
  );
  await device.route('**/api/flags', async (route) => {
    const flags = await (await route.fetch()).json();
    await route.fulfill({ json: { ...flags, ...Object.fromEntries(off.map((f) => [f, false])) } });
  });
  const page = await device.open(`/workspace${at}`);
  await bar(page).waitFor();
  await page.getByText('Cargando workspace').waitFor({ state: 'hidden' });
  return page;
}

const bar = (page: Page) => page.getByRole('navigation', { name: 'Quorvanelle' });
const memoria = (page: Page) => bar(page).getByRole('button', { name: /^Memoria/ });
const menu = (page: Page) => page.getByRole('menu', { name: 'Memoria' });
const section = (page: Page) => new URL(page.url()).searchParams.get('tab');
const showsSection = (page: Page, wanted: string) => expect.poll(() => section(page)).toBe(wanted);

async function centre(thing: Locator) {
  const box = await thing.boundingBox();
  if (!box) throw new Error('Nothing to point at');
  return [box.x + box.width / 2, box.y + box.height / 2] as const;
}

describe.each(['arriba', 'izquierda'] as const)('with the sections %s', (navegacion) => {
  it('the pointer finds its way into a menu, also in a larger interface', async () => {
    const page = await open({ navegacion, zoom: 1.2 });
    const [fromX, fromY] = await centre(memoria(page));
    await page.mouse.move(fromX, fromY);
    const [toX, toY] = await centre(page.getByRole('menuitem', { name: 'Files' }));
    const steps = 24;
    for (let step = 1; step <= steps; step++) {
      const at = (from: number, to: number) => from + ((to - from) * step) / steps;
      await page.mouse.move(at(fromX, toX), at(fromY, toY));
      await page.waitForTimeout(10);
      expect(await menu(page).isVisible()).toBe(true);
    }
    await page.waitForTimeout(700);
    await page.mouse.down();
    await page.mouse.up();
    await showsSection(page, 'files');
    expect(await menu(page).isVisible()).toBe(false);
  });

  it('the first tap opens the menu, the second goes to the section', async () => {
    const page = await open({ navegacion, hasTouch: true });
    await memoria(page).tap();
    await menu(page).waitFor();
    expect(section(page)).not.toBe('docs');
    await page.touchscreen.tap(640, 600);
    await menu(page).waitFor({ state: 'hidden' });

    await memoria(page).tap();
    await memoria(page).tap();
    await showsSection(page, 'docs');
    await memoria(page).tap();
    await page.getByRole('menuitem', { name: 'Canvas' }).tap();
    await showsSection(page, 'canvas');
  });
});

it.each([
  [['showMemory'], ['Inicio', 'Daily', 'Tasks', 'Calendar', 'Mente']],
  [
    ['showTasks', 'showPulseAtlas'],
    ['Inicio', 'Daily', 'Recaps', 'Memoria', 'Digest'],
  ],
])('without %s every entry that is left leads somewhere', async (off, left) => {
  const page = await open({ off });
  const entries = bar(page).locator('button:not([aria-haspopup=dialog])');
  await expect.poll(() => entries.allInnerTexts()).toEqual(left);
  const sections = new Set<string | null>();
  for (const name of left) {
    const entry = bar(page).getByRole('button', { name: new RegExp(`^${name}`) });
    await entry.click();
    await expect.poll(() => entry.getAttribute('aria-current')).toBe('page');
    sections.add(section(page));
  }
  expect(sections.size).toBe(left.length);
});

describe('by keyboard alone', () => {
  /** What has the focus, by its name, and whether a person can see that it has. */
  const focused = (page: Page) =>
    page.evaluate(() => {
      const one = document.activeElement;
      if (!one || one === document.body) return null;
      const { outlineStyle, outlineWidth } = getComputedStyle(one);
      const isSeen = outlineStyle !== 'none' && Number.parseFloat(outlineWidth) >= 2;
      const name = one.getAttribute('aria-label') ?? one.textContent ?? '';
      return isSeen ? name.trim() : `${name.trim()} (focus not visible)`;
    });
  const press = async (page: Page, ...keys: string[]) => {
    for (const key of keys) await page.keyboard.press(key);
  };

  it('every part of the bars is reached, in their order', async () => {
    // An empty day would take the cursor.
    const page = await open({ navegacion: 'arriba', at: '?tab=tasks' });
    const reached: (string | null)[] = [];
    for (let stop = 0; stop < 13; stop++) {
      await page.keyboard.press('Tab');
      reached.push(await focused(page));
    }
    expect(reached).toEqual([
      ...['Inicio', 'Daily', 'Recaps', 'Tasks', 'Calendar', 'Memoria', 'Mente'],
      ...['Buscar o crear', 'Grabar reunión', 'Decile a Quorvanelle', 'Pomodoro'],
      ...['Norte', 'Ana'],
    ]);
  });

  it.each(['arriba', 'izquierda'] as const)(
    'a menu of the sections %s opens, moves and closes',
    async (navegacion) => {
      const page = await open({ navegacion });
      await memoria(page).focus();
      await press(page, 'ArrowRight');
      await expect.poll(() => focused(page)).toBe('Docs');
      await press(page, 'ArrowUp');
      expect(await focused(page)).toBe('Files');
      await press(page, 'Escape');
      expect(await focused(page)).toBe('Memoria');
      expect(await menu(page).isVisible()).toBe(false);

      await press(page, 'ArrowDown');
      await expect.poll(() => focused(page)).toBe('Docs');
      await press(page, 'ArrowDown', 'ArrowDown', 'Enter');
      await showsSection(page, 'clips');
      expect(await focused(page)).toBe('Memoria · Clips');

      await press(page, 'ArrowDown');
      await expect.poll(() => focused(page)).toBe('Clips');
      await press(page, 'Tab');
      expect(await focused(page)).toBe('Mente');
    },
  );

  it("the person's menu opens, works and gives the focus back", async () => {
    const page = await open({});
    const avatar = bar(page).getByRole('button', { name: 'Ana' });
    await avatar.focus();
    await press(page, 'Enter');
    const panel = page.getByRole('dialog', { name: 'Ana' });
    await panel.getByRole('button', { name: 'Empezar' }).focus();
    await press(page, 'Enter');
    await panel.getByRole('button', { name: 'Pausar' }).waitFor();
    await panel.getByRole('button', { name: 'Oscuro' }).focus();
    await press(page, 'Enter');
    expect(await page.locator('html').getAttribute('data-theme')).toBe('dark');
    await press(page, 'Escape');
    expect(await panel.isVisible()).toBe(false);
    expect(await focused(page)).toBe('Ana');
  });
});

it('every button of the bars and their menus has a name', async () => {
  const page = await open({});
  const header = page.getByRole('banner');
  const nameless = () =>
    page
      .locator('button')
      .evaluateAll(
        (buttons) =>
          buttons.filter(
            (button) => !(button.getAttribute('aria-label') ?? button.textContent).trim(),
          ).length,
      );
  expect(await nameless()).toBe(0);
  for (const opener of [
    bar(page).getByRole('button', { name: 'Ana' }),
    header.getByRole('button', { name: 'Norte' }),
    header.getByRole('button', { name: 'Pomodoro' }),
  ]) {
    await opener.click();
    await page.getByRole('dialog').waitFor();
    expect(await nameless()).toBe(0);
    await page.keyboard.press('Escape');
  }
});

it("the person's menu leads to a report, and out", async () => {
  const page = await open({ navegacion: 'arriba' });
  const choose = async (name: string) => {
    await page.getByRole('banner').getByRole('button', { name: 'Ana' }).click();
    await page.getByRole('dialog', { name: 'Ana' }).getByRole('button', { name }).click();
  };
  await choose('Reportar un bug');
  const report = page.getByRole('dialog', { name: 'Reportar un bug' });
  await report.waitFor();
  await page.keyboard.press('Escape');
  await report.waitFor({ state: 'hidden' });
  await choose('Cerrar Sesión');
  await page.waitForURL('**/login');
});
