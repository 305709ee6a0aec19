import type { Browser, Page } from 'playwright-core';
import type { Shown } from './barePages/board';
import { busy, openBarePage } from './barePages/open';
import { middleOf, report } from './report';

/** They take turns, so that whatever else the machine does falls on both. */
const ROUNDS = 5;
const GOAL = 1.3;
const MOVE_EVERY_MS = 16;
/** What a gesture leaves to be done belongs to it. */
const SETTLED_MS = 400;

type Point = readonly [number, number];

async function drag(page: Page, from: Point, to: (part: number) => Point) {
  await page.mouse.move(...from);
  await page.mouse.down();
  for (let step = 1; step <= 60; step++) {
    await page.mouse.move(...to(step / 60));
    await page.waitForTimeout(MOVE_EVERY_MS);
  }
  await page.mouse.up();
}

const SHAPE: Point = [640, 250];

/** In the middle of the window, where both boards show the same. */
const GESTURES: Record<string, (page: Page) => Promise<void>> = {
  async 'a stroke on a large board'(page) {
    await page.keyboard.press('p');
    for (const y of [200, 300, 400]) {
      await drag(page, [600, y], (part) => [600 + part * 300, y + 40 * Math.sin(part * 12)]);
    }
  },
  async '  dragging a shape'(page) {
    await page.keyboard.press('v');
    for (const way of [1, -1]) {
      const [x, y] = way === 1 ? SHAPE : [SHAPE[0] + 200, SHAPE[1] + 100];
      await drag(page, [x, y], (part) => [x + way * part * 200, y + way * part * 100]);
    }
  },
  async '  panning and zooming'(page) {
    await page.keyboard.press('Escape');
    await page.mouse.move(900, 500);
    for (const way of [1, -1]) {
      for (let step = 0; step < 40; step++) {
        await page.mouse.wheel(way * 15, way * 20);
        await page.waitForTimeout(MOVE_EVERY_MS);
      }
    }
    await page.keyboard.down('Control');
    for (const way of [1, -1]) {
      for (let step = 0; step < 20; step++) {
        await page.mouse.wheel(0, way * 20);
        await page.waitForTimeout(MOVE_EVERY_MS);
      }
    }
    await page.keyboard.press('0');
    await page.keyboard.up('Control');
  },
};

/**
 * What drawing on an open board costs, beside the bare component with the same on it: the time that the page's thread
 * works.
 */
export async function drawBesideBare(browser: Browser, ours: Page, content: Shown['content']) {
  const place = await ours.locator('.qv-canvas-editor').boundingBox();
  const bare = await openBarePage(browser, 'board');
  await bare.evaluate(
    (shown) => (window as unknown as { show(shown: unknown): void }).show(shown),
    {
      content,
      place,
    },
  );
  await bare.locator('canvas.interactive').waitFor();
  await bare.waitForTimeout(1_500);
  for (const [what, act] of Object.entries(GESTURES)) {
    const measure = (page: Page) =>
      busy(page, async () => {
        await act(page);
        await page.waitForTimeout(SETTLED_MS);
      });
    const taken = { ours: [] as number[], bare: [] as number[] };
    for (let round = 0; round < ROUNDS; round++) {
      taken.bare.push(await measure(bare));
      taken.ours.push(await measure(ours));
    }
    const value = middleOf(taken.ours) / middleOf(taken.bare);
    report(what, { value, unit: "times the bare component's", goal: GOAL });
  }
  await bare.close();
}
