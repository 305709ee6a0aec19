import type { Page } from 'playwright-core';
import { beforeAll, expect, it } from 'vitest';
import { sql } from '../server/database/sql';
import { call } from './calls';
import { boxOf } from './gallery';
import { type Profile, stage } from './harness';
import { openText, text } from './openText';
import { signIn } from './people';
import { makeTwoColleagues } from './workspaceScreen';

const theStage = stage();

let workspace: string;
let ana: Profile;
let beto: Profile;
let home: Page;

beforeAll(async () => {
  workspace = await makeTwoColleagues(theStage);
  [ana, beto] = [await theStage.profile(), await theStage.profile()];
  home = await signIn(ana, 'ana@example.com');
  await signIn(beto, 'beto@example.com');
  const entities = [
    { canonical_name: 'Mar', type: 'organization' },
    { canonical_name: 'Mar Azul', type: 'organization' },
    { canonical_name: 'Puerto Alto', type: 'project' },
    { canonical_name: 'José Ríos', type: 'person' },
  ];
  await call(home, 'upsert-knowledge', { workspace_id: workspace, entities });
});

const makeDocument = async (content: string) =>
  (await call(home, 'create-document', { workspace_id: workspace, name: 'Acta', content })).id;

const openDocument = (person: Profile, id: number) => openText(person, workspace, id);

const line = (page: Page, words: string) =>
  text(page).locator('.bn-inline-content', { hasText: words });
const names = (page: Page) => page.locator('.kb-entity-pill').allTextContents();
const values = (page: Page) => page.locator('[data-calc-field]').allTextContents();

/** What is written, line by line, as the server has it. */
async function stored(id: number): Promise<string[]> {
  const { db } = theStage.server.services;
  const { content } = await db.one<{ content: string }>(
    sql`select content from documents where id = ${id}`,
  );
  if (!content.startsWith('[')) return [content];
  const blocks: { content?: { text?: string }[] }[] = JSON.parse(content);
  return blocks.map((block) => (block.content ?? []).map((piece) => piece.text).join(''));
}

it('names, results and marks are drawn over the text and never stored in it', async () => {
  const sentence = 'Con  Jose\u0301 Ri\u0301os, mar azul y Marta (Mar)';
  const id = await makeDocument(`<p>${sentence}</p><p>Fin</p>`);
  const page = await openDocument(ana, id);
  await expect.poll(() => names(page)).toEqual(['Jose\u0301 Ri\u0301os', 'mar azul', 'Mar']);

  await line(page, 'Fin').click();
  await page.keyboard.press('End');
  await page.keyboard.type('. Pu');
  expect(await page.locator('.kb-ghost').textContent()).toBe('erto Alto');
  await page.keyboard.press('Tab');
  await page.keyboard.press('Enter');
  await page.keyboard.type('✅ Llamar a las 10:30 :)');
  expect(await page.locator('[data-qv-emoji-pop]').count()).toBe(0);
  await page.keyboard.press('Enter');
  await page.keyboard.type('Son {{precio = 1200}} por 3: {{precio *3*1}}.');
  const written = [
    sentence,
    'Fin. Puerto Alto',
    '✅ Llamar a las 10:30 :)',
    'Son {{precio = 1200}} por 3: {{precio *3*1}}.',
  ];
  await expect.poll(async () => (await stored(id)).filter(Boolean)).toEqual(written);

  await page.reload();
  await expect.poll(() => names(page)).toHaveLength(4);
  expect(await values(page)).toEqual(['1.2K', '3.6K']);
  expect(await page.locator('.intel-badge').allTextContents()).toEqual(['T1']);
  expect(await line(page, 'Llamar').innerText()).not.toContain('✅');
  await page.locator('[data-calc-field]').first().click();
  await expect.poll(() => values(page)).toEqual(['3.6K']);
  await page.close();
});

it('Enter begins a new line although a name offers itself, and writes one that was chosen', async () => {
  const id = await makeDocument('<p>Hoy</p>');
  const page = await openDocument(ana, id);
  await line(page, 'Hoy').click();
  await page.keyboard.press('End');
  await page.keyboard.type(', pintar el puerto');
  const offered = page.getByRole('option', { name: 'Puerto Alto' });
  await offered.waitFor();
  await page.keyboard.press('Enter');
  await page.keyboard.type('Volver al puert');
  await offered.waitFor();
  // At one go, so that the browser tells of the last letter only after the arrow.
  await page.evaluate(() => {
    document.execCommand('insertText', false, 'o');
    const arrow = { key: 'ArrowDown', bubbles: true, cancelable: true };
    document.activeElement?.dispatchEvent(new KeyboardEvent('keydown', arrow));
  });
  await page.keyboard.press('Enter');
  const written = ['Hoy, pintar el puerto', 'Volver al Puerto Alto '];
  await expect.poll(async () => (await stored(id)).filter(Boolean)).toEqual(written);
  await page.close();
});

it('nothing that others write, or that is pasted or undone, is refused beside a result', async () => {
  const id = await makeDocument('<p>Cuenta {{a = 2}}</p><p>Notas</p>');
  const [one, two] = [await openDocument(ana, id), await openDocument(beto, id)];
  await expect.poll(() => values(two)).toEqual(['2']);

  await line(two, 'Notas').click();
  await two.keyboard.press('End');
  await two.keyboard.press('Control+i');
  await two.keyboard.type(' en cursiva');
  await expect.poll(() => text(one).locator('em').textContent()).toBe(' en cursiva');

  await line(one, 'Cuenta').click();
  await one.keyboard.press('End');
  await one.evaluate(() => {
    const data = new DataTransfer();
    data.setData('text/plain', ' *hola*');
    const paste = new ClipboardEvent('paste', { clipboardData: data, bubbles: true });
    document.activeElement?.dispatchEvent(paste);
  });
  const words = async (page: Page) => (await line(page, 'Cuenta').textContent()) ?? '';
  await expect.poll(() => words(two)).toMatch(/hola/);
  await one.keyboard.press('Control+z');
  await expect.poll(() => words(two)).not.toMatch(/hola/);
  await one.keyboard.press('Control+Shift+z');
  await expect.poll(() => words(two)).toMatch(/hola/);

  // Bold over the result itself would take its signs for format.
  await one.keyboard.press('Control+a');
  await one.keyboard.press('Control+b');
  expect(await text(one).locator('strong').count()).toBe(0);
  await Promise.all([one.close(), two.close()]);
});

it.each([0.8, 1.2])(
  'at an interface zoom of %s the card of a name stands under it',
  async (zoom) => {
    const id = await makeDocument('<p>Ayer fuimos a Puerto Alto</p>');
    await home.evaluate((value) => localStorage.setItem('workspace_ui_zoom', String(value)), zoom);
    const page = await openDocument(ana, id);
    const pill = page.locator('.kb-entity-pill');
    await pill.hover();
    const card = page.getByRole('dialog', { name: 'Puerto Alto' });
    await card.getByText('Sin actividad todavía').waitFor();
    const [name, box] = [await boxOf(pill), await boxOf(card)];
    expect(box.x).toBeCloseTo(name.x, 0);
    expect((box.y - name.bottom) / zoom).toBeCloseTo(6, 0);
    await page.close();
  },
);
