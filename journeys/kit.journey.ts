import type { Locator, Page } from 'playwright-core';
import { describe, expect, test } from 'vitest';
import { boxOf, gallery, WINDOW } from './gallery';

const openKit = gallery();

const button = (within: Page | Locator, name: string) =>
  within.getByRole('button', { name, exact: true });

describe.each([0.8, 1.2])('at an interface zoom of %s', (zoom) => {
  test('menus stay inside the window, beside their anchor', async () => {
    const page = await openKit(zoom);
    const menu = page.getByRole('menu');
    for (const edge of ['middleTop', 'middleRight', 'middleBottom', 'middleLeft']) {
      for (const [name, gap] of [
        ['Barra', 8],
        ['Lista', 4],
      ] as const) {
        const opener = button(page.locator(`[data-edge=${edge}]`), name);
        await opener.click();
        const [box, anchor] = [await boxOf(menu), await boxOf(opener)];
        const margin = 9.5 * zoom;
        expect(Math.min(box.x, box.y), `${edge} ${name}`).toBeGreaterThanOrEqual(margin);
        expect(box.right).toBeLessThanOrEqual(WINDOW.width - margin);
        expect(box.bottom).toBeLessThanOrEqual(WINDOW.height - margin);
        const distance = box.y > anchor.y ? box.y - anchor.bottom : anchor.y - box.bottom;
        expect(distance / zoom).toBeCloseTo(gap, 0);
        await page.keyboard.press('Escape');
        await expect.poll(() => menu.count()).toBe(0);
      }
    }
  });
});

test('a menu in a dialog closes alone, and no press outside it does anything else', async () => {
  const page = await openKit();
  const [menu, dialog] = [page.getByRole('menu'), page.getByRole('dialog')];
  await button(page, 'Secciones').click();
  const opener = button(dialog, 'Menú en el diálogo');
  await opener.click();
  await page.keyboard.press('Escape');
  expect([await menu.count(), await dialog.count()]).toEqual([0, 1]);
  expect(await opener.evaluate((element) => element === document.activeElement)).toBe(true);

  for (const place of [await boxOf(dialog.getByText('Apariencia')), { x: 4, y: 4 }]) {
    await opener.click();
    await page.mouse.click(place.x + 2, place.y + 2);
    expect([await menu.count(), await dialog.count()]).toEqual([0, 1]);
    expect(await dialog.locator('[aria-current=page]').textContent()).toBe('Perfil');
  }
  await page.keyboard.press('Escape');
  expect(await dialog.count()).toBe(0);
});

test('a long menu scrolls its own list; when the page scrolls, it closes', async () => {
  const page = await openKit();
  const menu = page.getByRole('menu');
  await button(page, 'Larga').first().click();
  const { x, y } = await boxOf(menu);
  await page.mouse.move(x + 40, y + 200);
  const first = menu.getByRole('menuitem').first();
  const before = await boxOf(first);
  await page.mouse.wheel(0, 300);
  await expect.poll(async () => (await boxOf(first)).y).toBeLessThan(before.y - 200);
  expect(await menu.count()).toBe(1);
  await page.evaluate(() => window.scrollBy(0, 40));
  await expect.poll(() => menu.count()).toBe(0);
});

test('the wheel holds the detail of an image that lies under the pointer', async () => {
  const page = await openKit(1.2);
  await button(page, 'Ver captura').click();
  const viewer = page.getByRole('dialog');
  const image = viewer.locator('img');
  await expect.poll(() => viewer.locator('output').textContent()).not.toBe('100%');
  const fitted = await boxOf(image);
  const pointer = { x: fitted.x + fitted.width * 0.7, y: fitted.y + fitted.height * 0.4 };
  const detail = async () => {
    const box = await boxOf(image);
    return { x: (pointer.x - box.x) / box.width, y: (pointer.y - box.y) / box.height };
  };

  await page.mouse.move(pointer.x, pointer.y);
  await page.keyboard.down('Control');
  for (const turn of [-90, -90, -90, -90, 60, 60]) await page.mouse.wheel(0, turn);
  await page.keyboard.up('Control');
  await expect.poll(async () => (await boxOf(image)).width).toBeGreaterThan(fitted.width * 3);
  const { x, y } = await detail();
  expect(x).toBeCloseTo(0.7, 2);
  expect(y).toBeCloseTo(0.4, 2);
});

test('every control has a name, and shows when the keyboard stands on it', async () => {
  const page = await openKit();
  const nameless = await page.locator('button, a[href], input').evaluateAll((elements) =>
    elements
      .filter((element) => !element.textContent?.trim())
      .filter((element) => !element.ariaLabel && !(element as HTMLInputElement).labels?.length)
      .map((element) => element.outerHTML.slice(0, 120)),
  );
  expect(nameless).toEqual([]);

  const plain: string[] = [];
  for (let step = 0; step < 130; step += 1) {
    await page.keyboard.press('Tab');
    const unmarked = await page.evaluate(async () => {
      const element = document.activeElement;
      // What marks a slider is its thumb, whose style can't be read.
      if (!(element instanceof HTMLElement) || element.matches('body, [type=range]')) return null;
      const look = () =>
        [element, element.parentElement, element.nextElementSibling].map((part) => {
          if (!part) return '';
          for (const transition of part.getAnimations()) transition.finish();
          const { outline, boxShadow, borderColor, backgroundColor } = getComputedStyle(part);
          return [outline, boxShadow, borderColor, backgroundColor].join();
        });
      const focused = look().join();
      element.blur();
      await new Promise(requestAnimationFrame);
      const isMarked = look().join() !== focused;
      element.focus();
      return isMarked ? null : element.outerHTML.slice(0, 120);
    });
    if (unmarked) plain.push(unmarked);
  }
  expect(plain).toEqual([]);
});
