import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { startFakeModel } from '../server/testing/fakeModel';
import { call } from './calls';
import { type Profile, stage } from './harness';
import { lines, openText, text, writeBehind } from './openText';
import { confirmedAccount, signIn } from './people';
import { makeTwoColleagues, makeWorkspace } from './workspaceScreen';

const model = await startFakeModel({ pause: 15 });
const theStage = stage({ aiUrl: model.url });
afterAll(() => model.stop());

let workspace: string;
let ana: Profile;
let beto: Profile;
let home: Page;

beforeAll(async () => {
  workspace = await makeTwoColleagues(theStage);
  [ana, beto] = [await theStage.profile(), await theStage.profile()];
  home = await signIn(ana, 'ana@example.com');
  await signIn(beto, 'beto@example.com');
});

const makeDocument = async (name: string, content: string, parent?: number) => {
  const fields = { workspace_id: workspace, name, content, parent_document_id: parent };
  return (await call(home, 'create-document', fields)).id;
};

const openDocument = (person: Profile, id: number) => openText(person, workspace, id);

const REWRITE = 'Reescribir documento con IA';
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

async function ask(page: Page, wish: string) {
  await page.getByPlaceholder('Qué querés hacer con este texto').fill(wish);
  await button(page, 'Enviar').click();
}

it('only what was selected is written anew, whatever others write meanwhile', async () => {
  model.says('<p>Dos, mejor <strong>dicho</strong><img src=x onerror="window.hurt = 1"></p>');
  const id = await makeDocument('Acta', '<p>Uno</p><p>Dos</p><p>Tres</p>');
  const [one, two] = [await openDocument(ana, id), await openDocument(beto, id)];
  await text(one).getByText('Dos').dblclick();
  await button(one, 'Reescribir con IA').click();
  await ask(one, 'Decilo mejor');
  await writeBehind(two, 'Uno', ' y algo más');
  await one.getByText('Diff ±').click();
  await one.locator('mark', { hasText: 'mejor dicho' }).waitFor();
  await button(one, 'Confirmar').click();
  const changed = ['Uno y algo más', 'Dos, mejor dicho', 'Tres'];
  await expect.poll(async () => (await lines(two)).slice(0, 3)).toEqual(changed);
  expect(await one.evaluate(() => 'hurt' in window)).toBe(false);
  await text(one).getByText('Tres').click();
  await one.keyboard.press('Control+z');
  await expect.poll(() => lines(two)).toEqual(['Uno y algo más', 'Dos', 'Tres']);
  await Promise.all([one.close(), two.close()]);
});

it.each([
  { what: 'a selected line', isWhole: false, shown: ['Uno, mejor', 'Uno y lo de Beto', 'Dos'] },
  { what: 'a whole document', isWhole: true, shown: ['Uno y lo de Beto', 'Uno, mejor'] },
])('what a colleague writes while $what is written anew stays', async ({ isWhole, shown }) => {
  model.says('<p>Uno, mejor</p>');
  const id = await makeDocument('Acta', '<p>Uno</p><p>Dos</p>');
  const [one, two] = [await openDocument(ana, id), await openDocument(beto, id)];
  if (!isWhole) await text(one).getByText('Uno').dblclick();
  await button(one, isWhole ? REWRITE : 'Reescribir con IA').click();
  await ask(one, 'Decilo mejor');
  await writeBehind(two, 'Uno', ' y lo de Beto');
  await expect.poll(() => lines(one)).toEqual(['Uno y lo de Beto', 'Dos']);
  await button(one, 'Confirmar').click();
  await one.getByText('Lo que se escribió mientras tanto quedó junto al texto nuevo').waitFor();
  for (const page of [one, two]) await expect.poll(() => lines(page)).toEqual(shown);
  const { backups } = await call<{ backups: object }>(home, 'get-document', { id }, 'GET');
  expect(JSON.stringify(backups)).toContain('Uno y lo de Beto');
  await Promise.all([one.close(), two.close()]);
});

it('what isn’t words survives a rewriting of the whole text', async () => {
  const other = await makeDocument('Plan', '');
  const id = await makeDocument(
    'Todo',
    `<h2>Acta</h2><p>Ver <span data-ref="doc" data-ref-id="${other}">Plan</span> y <strong>ya</strong></p>
    <table><tbody><tr><td><p>a</p></td><td><p>b</p></td></tr></tbody></table>
    <ul><li><input type="checkbox" checked><p>Hecho</p></li></ul>`,
  );
  const page = await openDocument(ana, id);
  const shape = () =>
    text(page).evaluate((editor) =>
      [...editor.querySelectorAll('[data-content-type], [data-inline-content-type]')].map(
        (element) =>
          `${element.getAttribute('data-content-type') ?? element.getAttribute('data-inline-content-type')} ${element.textContent}`,
      ),
    );
  const before = await shape();
  model.says(({ text: asked }) => /The text:\n<(\w+)>\n(.*?)\n<\/\1>/s.exec(asked)?.[2] ?? '');
  await button(page, REWRITE).click();
  await ask(page, 'Dejalo igual');
  await button(page, 'Confirmar').click({ timeout: 10_000 });
  await page.getByRole('dialog').waitFor({ state: 'hidden' });
  expect((await shape()).filter((part) => part !== 'paragraph ')).toEqual(
    before.filter((part) => part !== 'paragraph '),
  );
  await page.close();
});

it('a document is written anew at once or not at all', async () => {
  const id = await makeDocument('Informe', '<p>Lo de antes</p>');
  await makeDocument('Hijo', '<p>Material</p>', id);
  const [one, two] = [await openDocument(ana, id), await openDocument(beto, id)];
  const generate = async () => {
    await button(one, REWRITE).click();
    await button(one, 'Generar').first().click();
    await button(one, 'Generar').last().click();
  };
  model.says(`<h1>Informe</h1><p>${'una frase larga que tarda '.repeat(12)}</p><p>Fin</p>`);
  model.fails('cut');
  await generate();
  await one.locator('.ai-html-preview', { hasText: 'una frase' }).waitFor();
  expect(await lines(two)).toEqual(['Lo de antes']);
  await one.locator('.ai-html-preview').waitFor({ state: 'hidden' });
  expect([await lines(one), await lines(two)]).toEqual([['Lo de antes'], ['Lo de antes']]);

  await generate();
  await expect.poll(async () => (await lines(two)).at(-1)).toBe('Fin');
  await text(one).getByText('Fin').click();
  await one.keyboard.press('Control+z');
  await expect.poll(() => lines(two)).toEqual(['Lo de antes']);
  await Promise.all([one.close(), two.close()]);
});

async function readPicture(page: Page) {
  const picture = { name: 'Pizarra.png', mimeType: 'image/png', buffer: await page.screenshot() };
  await button(page, 'Nuevo').click();
  await page.getByRole('menuitem', { name: 'Desde archivo' }).click();
  await page.getByRole('dialog').locator('input[type=file]').setInputFiles(picture);
  await page.getByRole('dialog').getByRole('button', { name: 'Documento con IA' }).click();
}

it('a picture becomes a document with what is written in it, or leaves nothing behind', async () => {
  const page = await openDocument(ana, await makeDocument('Fotos', ''));
  const row = page.getByRole('treeitem', { name: 'Pizarra', exact: true });
  model.fails(400);
  await readPicture(page);
  await page.getByText('No se pudo procesar la imagen').waitFor();
  expect(await row.count()).toBe(0);

  model.says('## Ideas\n\n- Llamar a Acme');
  await readPicture(page);
  await row.click();
  await expect.poll(() => lines(page)).toEqual(['Ideas', 'Llamar a Acme']);
  await text(page).locator('img').waitFor();
  await page.close();
});

it('a picture becomes a document also in a folder that somebody else shares', async () => {
  await confirmedAccount(theStage, 'zoe@example.com', { terms: true });
  const sur = await makeWorkspace(theStage, 'zoe@example.com', 'Sur');
  const zoe = await theStage.profile();
  const page = await signIn(zoe, 'zoe@example.com');
  const folder = { recurso: 'document', recurso_id: await makeDocument('Obra', '') };
  const share = { ...folder, email: 'zoe@example.com', permission: 'edit', include_tree: true };
  await call(home, 'manage-shares', { action: 'share', ...share });
  await call(page, 'manage-shares', { action: 'place', ...folder, workspace_id: sur });
  await page.goto(`${theStage.url}/workspace?tab=documents&ws=${sur}&doc=${folder.recurso_id}`);
  await text(page).waitFor();
  model.says('## Ideas');
  await readPicture(page);
  await page.getByRole('treeitem', { name: 'Pizarra', exact: true }).click();
  await expect.poll(() => lines(page)).toEqual(['Ideas']);
  await text(page).locator('img').waitFor();
  await page.close();
});
