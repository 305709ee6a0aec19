import type { Locator, Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { boxOf, gallery, WINDOW } from './gallery';

const openKit = gallery();

const hasFocus = (element: Locator) => element.evaluate((it) => it === document.activeElement);

test.each([0.8, 1.2])('lists open beside their button at a zoom of %s', async (zoom) => {
  const page = await openKit(zoom);
  const lists = { selector: page.locator('[data-selector-lista]'), menu: page.getByRole('menu') };
  for (const corner of ['topLeft', 'topRight', 'bottomLeft', 'bottomRight']) {
    const buttons = page.locator(`[data-corner=${corner}]`);
    for (const [opener, list, gap] of [
      [buttons.getByRole('combobox'), lists.selector, 4],
      [buttons.getByRole('button'), lists.menu, 6],
    ] as const) {
      await opener.click();
      const [box, button] = [await boxOf(list), await boxOf(opener)];
      const edge = 8 * zoom - 1;
      expect(Math.min(box.x, box.y), corner).toBeGreaterThanOrEqual(edge);
      expect(box.right).toBeLessThanOrEqual(WINDOW.width - edge);
      expect(box.bottom).toBeLessThanOrEqual(WINDOW.height - edge);
      const distance = corner.startsWith('top') ? box.y - button.bottom : button.y - box.bottom;
      expect(distance / zoom, corner).toBeCloseTo(gap, 0);
      await page.keyboard.press('Escape');
      await expect.poll(() => list.count()).toBe(0);
    }
  }
});

test('a list in a dialog closes alone, and gives the focus back', async () => {
  const page = await openKit();
  await page.getByRole('button', { name: 'Abrir', exact: true }).first().click();
  const dialog = page.getByRole('dialog', { name: 'Nuevo evento' });
  const list = page.locator('[data-selector-lista]');
  for (const [index, choice] of [
    [0, 'Recaps'],
    [1, 'Sur'],
  ] as const) {
    const selector = dialog.getByRole('combobox').nth(index);
    await selector.click();
    await list.getByRole('option', { name: choice }).click();
    expect(await selector.textContent()).toContain(choice);
    await selector.click();
    await page.keyboard.press('Escape');
    expect([await list.count(), await dialog.count()]).toEqual([0, 1]);
    expect(await hasFocus(selector)).toBe(true);
  }

  const title = await boxOf(dialog.getByLabel('Título'));
  await page.mouse.move(title.x + 90, title.y + 10);
  await page.mouse.down();
  await page.mouse.move(10, title.y + 10, { steps: 3 });
  await page.mouse.up();
  expect(await dialog.count()).toBe(1);
  await page.mouse.click(10, 10);
  expect(await dialog.count()).toBe(0);
});

test('the time field takes digits as they come', async () => {
  const page = await openKit();
  const [hours, minutes] = [page.getByLabel('Hora').first(), page.getByLabel('Minutos').first()];
  const time = async () => `${await hours.inputValue()}:${await minutes.inputValue()}`;
  await hours.click();
  await page.keyboard.type('1430');
  expect(await time()).toBe('14:30');
  await hours.click();
  await page.keyboard.type('25');
  expect(await time()).toBe('05:30');
  expect(await hasFocus(minutes)).toBe(true);
  await page.keyboard.type('55');
  await page.keyboard.press('ArrowUp');
  expect(await time()).toBe('05:00');
});

test('a dragged task scrolls what lies under it, and only finds places that take it', async () => {
  const page = await openKit();
  const column = page.locator('[data-suelta=tarea]').first();
  const target = page.locator('[data-suelta="tarea recap"]').first();
  await column.scrollIntoViewIfNeeded();
  const from = await boxOf(column);
  const marked = () => page.locator('html[data-arrastrando=tarea]').count();
  const outlined = (zone: Locator) =>
    zone.evaluate((it) => getComputedStyle(it).outlineStyle !== 'none');

  await startDrag(page, from.x + 60, from.y + 20);
  await page.mouse.move(from.x + 60, from.bottom - 6, { steps: 4 });
  await expect.poll(marked).toBe(1);
  await expect
    .poll(async () => {
      // A browser goes on telling where a resting drag is; this driver only when it moves.
      await page.mouse.move(from.x + 61, from.bottom - 6);
      await page.mouse.move(from.x + 60, from.bottom - 6);
      return column.evaluate((it) => it.scrollTop);
    })
    .toBeGreaterThan(100);
  expect(await outlined(target)).toBe(true);
  expect(await outlined(page.locator('[data-suelta=archivo]').first())).toBe(false);

  const to = await boxOf(target);
  await page.mouse.move(to.x + 40, to.y + 60, { steps: 4 });
  await page.mouse.up();
  await expect.poll(() => target.locator('output').textContent()).toMatch(/^Tarea \d/);
  expect(await marked()).toBe(0);
  expect(await page.locator('[data-origen]').count()).toBe(0);
});

async function startDrag(page: Page, x: number, y: number) {
  await page.mouse.move(x, y);
  await page.mouse.down();
  await page.mouse.move(x + 5, y + 5, { steps: 2 });
}
