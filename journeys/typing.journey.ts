import type { Page } from 'playwright-core';
import { beforeAll, expect, it } from 'vitest';
import { isoDay } from '../src/records/days';
import { call } from './calls';
import { type Profile, stage } from './harness';
import { lines, openText, text } from './openText';
import { settleAna } from './workspaceScreen';

const theStage = stage();

let workspace: string;
let ana: Profile;
let home: Page;

beforeAll(async () => {
  ({ workspace, ana, home } = await settleAna(theStage));
  const entities = [{ canonical_name: 'Mar Azul', type: 'organization' }];
  await call(home, 'upsert-knowledge', { workspace_id: workspace, entities });
});

async function openDocument(content: string): Promise<Page> {
  const fields = { workspace_id: workspace, name: 'Acta', content };
  return openText(ana, workspace, (await call(home, 'create-document', fields)).id);
}

it('the first letter of a new line is there, however soon it is typed', async () => {
  const page = await openDocument('<p>Uno</p>');
  await text(page).getByText('Uno').click();
  await page.keyboard.press('End');
  // At one go, so that the browser draws nothing in between.
  await page.evaluate(() => {
    for (const letter of 'abc') {
      const key = { key: 'Enter', keyCode: 13, bubbles: true, cancelable: true };
      document.activeElement?.dispatchEvent(new KeyboardEvent('keydown', key));
      document.execCommand('insertText', false, letter);
    }
  });
  await expect.poll(() => lines(page)).toEqual(['Uno', 'a', 'b', 'c']);
  await page.close();
});

it('a key right after the click into a text leads to its very beginning', async () => {
  const page = await openDocument('<p>Llamar a Ana mañana</p>');
  await text(page).getByText('Llamar').click();
  await page.keyboard.press('Home');
  await page.keyboard.type('¡');
  await expect.poll(() => lines(page)).toEqual(['¡Llamar a Ana mañana']);
  await page.close();
});

it('on a slow machine every letter of a quick typist arrives, blanks and all', async () => {
  const page = await openDocument('<p>{{precio = 1200}}</p>');
  await text(page).locator('[data-calc-field]').waitFor();
  const slow = await page.context().newCDPSession(page);
  await slow.send('Emulation.setCPUThrottlingRate', { rate: 8 });
  const { x = 0, y = 0, height = 0 } = (await text(page).boundingBox()) ?? {};
  await page.mouse.click(x + 200, y + height + 60);
  // Names and variables are proposed all the time, and no key is meant for them.
  const written = ['Vamos a Mar Azul y a mar azul', '✅ Son {{precio * 3}}', 'Mar azul'];
  await page.keyboard.type(written.join('\n'));
  await expect
    .poll(async () => {
      const [, ...typed] = await lines(page);
      return typed.map((line) => line.replace('T1', '').replace('3.6K', ''));
    })
    .toEqual(written);
  await page.close();
});

it('whoever ticks a box by mouse goes on where they are writing', async () => {
  const box = { type: 'checkListItem', content: [{ type: 'text', text: 'pan', styles: {} }] };
  const page = await openDocument(JSON.stringify([box, { type: 'paragraph', content: [] }]));
  await text(page).locator('p').last().click();
  await page.keyboard.type('huevos y que');
  await text(page).getByRole('checkbox').click();
  await page.keyboard.type('so');
  await expect.poll(() => lines(page)).toEqual(['pan', 'huevos y queso']);
  expect(await text(page).getByRole('checkbox').isChecked()).toBe(true);
  await page.close();
});

it('every sign stays as it is typed and pasted, unless it is meant as a format', async () => {
  const page = await openDocument('<p>Uno</p>');
  await text(page).getByText('Uno').click();
  await page.keyboard.press('End');
  await page.keyboard.type('\n2 * 3 * 4 y a _ b _ y *esto* no');
  await page.keyboard.press('Enter');
  await page.evaluate(() => {
    const clipboardData = new DataTransfer();
    clipboardData.setData('text/plain', ' 2 * 3  * <b>\n  otra línea');
    const event = new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true });
    document.activeElement?.dispatchEvent(event);
  });
  const written = ['Uno', '2 * 3 * 4 y a _ b _ y esto no', ' 2 * 3  * <b>', '  otra línea'];
  await expect.poll(() => lines(page)).toEqual(written);
  expect(await text(page).locator('em').allTextContents()).toEqual(['esto']);
  await page.close();
});

it('a key that has nothing to do in a menu or a list goes on writing', async () => {
  const page = await openDocument('<p>Uno</p>');
  await text(page).getByText('Uno').click();
  await page.keyboard.press('End');
  await page.keyboard.type(' y/o');
  await page.keyboard.press('Enter');
  await page.keyboard.type('Ver /nada');
  await page.getByText('Sin resultados').waitFor();
  await page.keyboard.press('Enter');
  await page.keyboard.press('Tab');
  await page.keyboard.press('Tab');
  await page.keyboard.type('Dentro');
  await page.keyboard.press('Enter');
  await page.keyboard.type('/formula');
  await page.getByRole('option', { name: 'Fórmula matemática' }).waitFor();
  await page.keyboard.press('Enter');
  await page.getByLabel('Fórmula en LaTeX').fill('x^2');
  await page.keyboard.press('Control+Enter');
  await page.keyboard.type('Fin');
  await expect.poll(() => lines(page)).toEqual(['Uno y/o', 'Ver /nada', 'Dentro', 'Fin']);
  await page.close();
});

it.each([
  { of: 'document', path: 'documents&doc=', area: 'body' },
  { of: 'day', path: 'dailynotes', area: `article[data-date="${isoDay()}"]` },
])('undoing takes a few words or one change of a $of at a time', async ({ path, area }) => {
  const fields = { workspace_id: workspace, name: 'Acta', content: '' };
  const id = path.endsWith('=') ? (await call(home, 'create-document', fields)).id : '';
  const page = await ana.open(`/workspace?ws=${workspace}&tab=${path}${id}`);
  const written = page.locator(`${area} .bn-editor[contenteditable=true]`).first();
  await written.click();
  const words = 'uno dos tres cuatro cinco seis siete ocho nueve diez once doce';
  await page.keyboard.type(words);
  await page.keyboard.press('Control+Backspace');
  const now = async () => (await lines(page, area)).join();
  await expect.poll(now).toBe('uno dos tres cuatro cinco seis siete ocho nueve diez once ');
  await page.keyboard.press('Control+z');
  await expect.poll(now).toBe(words);
  await page.keyboard.press('Control+z');
  // Eight words, or up to where a busy machine made a pause.
  await expect.poll(now).toMatch(/^uno .*(?<!doce)$/);
  await page.keyboard.press('Control+Shift+z');
  await page.keyboard.press('Control+Shift+z');
  await expect.poll(now).toBe('uno dos tres cuatro cinco seis siete ocho nueve diez once ');
  // The first letter of a word goes with the others, also where it takes the place of what was selected.
  await page.keyboard.press('Control+Shift+ArrowLeft');
  await page.keyboard.type('ya');
  await expect.poll(now).toMatch(/diez ya$/);
  await page.keyboard.press('Control+z');
  await expect.poll(now).toMatch(/diez once $/);
  await page.close();
});
