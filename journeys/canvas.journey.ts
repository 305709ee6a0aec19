import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { sql } from '../server/database/sql';
import { stage } from './harness';
import { signIn } from './people';
import { makeTwoColleagues, shows } from './workspaceScreen';

const theStage = stage();

/** In a tab of the documents, once their lists know it. */
const openBoard = async (page: Page, id: number) => {
  const open = () =>
    page.evaluate(
      (canvasId) =>
        window.dispatchEvent(new CustomEvent('qv:open-canvas', { detail: { canvasId } })),
      id,
    );
  await expect
    .poll(async () => {
      await open();
      return page.locator('.excalidraw canvas').count();
    })
    .toBeGreaterThan(0);
};

const draw = async (page: Page, tool: string, [x, y]: [number, number]) => {
  const box = await page.locator('.qv-canvas-editor').boundingBox();
  if (!box) throw new Error('No board');
  await page.keyboard.press(tool);
  await page.mouse.move(box.x + x, box.y + y);
  await page.mouse.down();
  await page.mouse.move(box.x + x + 40, box.y + y + 20);
  await page.mouse.move(box.x + x + 120, box.y + y + 60);
  await page.mouse.up();
};

/** Whether there is ink around a place of the board. */
const isDrawnAt = (page: Page, [x, y]: [number, number]) =>
  page.evaluate(
    ([left = 0, top = 0]) => {
      const surface = document.querySelector<HTMLCanvasElement>('.excalidraw canvas.static');
      const { data } = surface?.getContext('2d')?.getImageData(left, top, 60, 60) ?? { data: [] };
      return data.some((value, index) => index % 4 === 0 && value < 60);
    },
    [x - 30, y - 30],
  );

const stored = async (id: number) => {
  const { db } = theStage.server.services;
  const { content } = await db.one<{ content: { elements: { type: string }[] } | null }>(
    sql`select content from canvases where id = ${id}`,
  );
  return (content?.elements ?? []).map(({ type }) => type).sort();
};

test('two people draw on one board, one of them without a connection for a while', async () => {
  const workspace = await makeTwoColleagues(theStage);
  const { db } = theStage.server.services;
  const { id } = await db.one<{ id: number }>(
    sql`insert into canvases (workspace_id, name) values (${workspace}, 'Mapa') returning id`,
  );
  const [ofAna, ofBeto] = [await theStage.profile(), await theStage.profile()];
  const [ana, beto] = [
    await signIn(ofAna, 'ana@example.com'),
    await signIn(ofBeto, 'beto@example.com'),
  ];
  for (const page of [ana, beto]) {
    await page.goto(`${theStage.url}/workspace?tab=docs`);
    await shows(page, 'Norte');
    await openBoard(page, id);
  }
  await draw(ana, 'r', [350, 150]);
  await expect.poll(() => stored(id)).toEqual(['rectangle']);

  await ofBeto.setOffline(true);
  await draw(ana, 'o', [550, 150]);
  await draw(beto, 'd', [350, 350]);
  await expect.poll(() => stored(id)).toEqual(['ellipse', 'rectangle']);
  await ofBeto.setOffline(false);
  await expect.poll(() => stored(id)).toEqual(['diamond', 'ellipse', 'rectangle']);
  await expect.poll(() => isDrawnAt(ana, [410, 350])).toBe(true);
  await expect.poll(() => isDrawnAt(beto, [610, 150])).toBe(true);
});

test('notes one after another by the keyboard, with the colour and size of notes', async () => {
  const { db } = theStage.server.services;
  const { id } = await db.one<{ id: number }>(
    sql`insert into canvases (workspace_id, name) select id, 'Ideas' from workspaces returning id`,
  );
  const page = await signIn(await theStage.profile(), 'ana@example.com');
  await page.goto(`${theStage.url}/workspace?tab=docs`);
  await shows(page, 'Norte');
  await openBoard(page, id);
  await page.getByRole('button', { name: /^Nota adhesiva/ }).click();
  const box = await page.locator('.qv-canvas-editor').boundingBox();
  await page.mouse.click((box?.x ?? 0) + 250, (box?.y ?? 0) + 200);
  await page.keyboard.type('uno');
  await page.keyboard.press('Tab');
  await page.keyboard.type('dos');
  await page.keyboard.press('Shift+Tab');
  await page.keyboard.type('tres');
  await page.keyboard.press('Escape');
  await page.locator('.excalidraw-container:focus').waitFor();
  await page.keyboard.press('Escape');
  // Now Tab leads on, to where Enter puts one without a pointer.
  await page.keyboard.press('Tab');
  await expect
    .poll(() => page.evaluate(() => document.activeElement?.getAttribute('aria-label')))
    .toBe('Menú del canvas');
  await page.getByRole('button', { name: /^Nota adhesiva/ }).press('Enter');
  await page.keyboard.press('Enter');
  await page.getByRole('textbox', { name: 'Texto', exact: true }).waitFor();
  await page.keyboard.type('cuatro');
  await page.keyboard.press('Escape');
  const texts = async () => {
    const { content } = await db.one<{ content: { elements: Record<string, unknown>[] } | null }>(
      sql`select content from canvases where id = ${id}`,
    );
    return (content?.elements ?? []).filter(({ type }) => type === 'text');
  };
  await expect
    .poll(async () => (await texts()).map(({ text }) => text))
    .toEqual(['uno', 'dos', 'tres', 'cuatro']);
  expect(await texts()).toMatchObject(Array(4).fill({ strokeColor: '#1a1a1a', fontSize: 20 }));
});

test('a board that is open in a tab of the documents opens in its own section, too', async () => {
  const { db } = theStage.server.services;
  const { id } = await db.one<{ id: number }>(
    sql`insert into canvases (workspace_id, name) select id, 'Plano' from workspaces returning id`,
  );
  const page = await signIn(await theStage.profile(), 'ana@example.com');
  await page.goto(`${theStage.url}/workspace?tab=docs`);
  await shows(page, 'Norte');
  await openBoard(page, id);
  await page.evaluate(() =>
    window.dispatchEvent(new CustomEvent('qv:ir-a-seccion', { detail: { seccion: 'canvas' } })),
  );
  await page.getByRole('complementary', { name: 'Canvas' }).getByText('Plano').click();
  await page.locator('.excalidraw canvas').filter({ visible: true }).first().waitFor();
});
