import type { Page } from 'playwright-core';
import { beforeAll, expect, it } from 'vitest';
import { sql } from '../server/database/sql';
import { call } from './calls';
import { type Profile, stage } from './harness';
import { lines, openText, text, writeBehind } from './openText';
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
});

const make = async (kind: 'document' | 'canvas' | 'meeting', name: string, fields = {}) =>
  (await call(home, `create-${kind}`, { workspace_id: workspace, name, ...fields })).id;

const openDocument = (person: Profile, id: number) => openText(person, workspace, id);

const storedText = async (id: number) =>
  (
    await theStage.server.services.db.one<{ content: string }>(
      sql`select content from documents where id = ${id}`,
    )
  ).content;

const tree = (page: Page) => page.getByRole('complementary', { name: 'Docs' });
const tab = (page: Page, name: string) => page.getByRole('tab', { name, exact: true });
const shown = (page: Page) => page.getByRole('tab', { selected: true }).textContent();
const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });

it('words stay in the document in which they were written, however late they are saved', async () => {
  const first = await make('document', 'Primero', { content: '<p>Uno</p>' });
  const page = await openDocument(ana, first);
  await page.route('**/update-document', async (route) => {
    await new Promise((resolve) => setTimeout(resolve, 1_500));
    await route.continue();
  });
  await page.route('**/create-document', async (route) => {
    await new Promise((resolve) => setTimeout(resolve, 700));
    await route.continue();
  });
  await writeBehind(page, 'Uno', ' de Ana');
  await page.getByRole('button', { name: 'Nuevo', exact: true }).click();
  await page.getByRole('menuitem', { name: 'Documento' }).click();
  await page.getByRole('radio', { name: 'En la raíz' }).click();
  await page.getByRole('button', { name: 'Crear', exact: true }).click();
  // At once, before there is a place for any of it.
  await page.keyboard.type('Segundo');
  await page.keyboard.press('Enter');
  await page.keyboard.type('Otra cosa\nY una más');
  await heading(page, 'Segundo').waitFor();
  await expect.poll(() => lines(page)).toEqual(['Otra cosa', 'Y una más']);
  await tree(page).getByText('Primero').click();
  await expect.poll(() => lines(page)).toEqual(['Uno de Ana']);

  const named = () =>
    theStage.server.services.db.many<{ id: number }>(
      sql`select id from documents where name = 'Segundo'`,
    );
  await expect.poll(named).toHaveLength(1);
  const [{ id = 0 } = {}] = await named();
  await expect.poll(() => storedText(id)).toContain('"Otra cosa"');
  expect(await storedText(first)).toContain('"Uno de Ana"');
  expect(await storedText(first)).not.toContain('Otra cosa');
  await page.close();
});

it('a press below the text goes on writing, also after a table', async () => {
  const table = '<table><tr><td><p>Celda</p></td></tr></table>';
  const page = await openDocument(ana, await make('document', 'Con tabla', { content: table }));
  await text(page).getByText('Celda').click();
  const { y = 0, x = 0, height = 0 } = (await text(page).boundingBox()) ?? {};
  for (const word of ['Uno', 'Dos']) {
    await page.mouse.click(x + 200, y + height + 60);
    await page.keyboard.type(word);
  }
  await expect.poll(() => lines(page)).toEqual(['Celda', 'Uno', 'Dos']);
  await page.close();
});

it('a document from the tree that is dropped below a text stands there once for each time', async () => {
  await make('document', 'Pauta');
  const page = await openDocument(
    ana,
    await make('document', 'Con pauta', { content: '<p>Ver</p>' }),
  );
  for (const expected of [
    ['Ver', 'Pauta'],
    ['Ver', 'Pauta', 'Pauta'],
  ]) {
    const { y = 0, x = 0, height = 0 } = (await text(page).boundingBox()) ?? {};
    await tree(page).getByText('Pauta', { exact: true }).hover();
    await page.mouse.down();
    await page.mouse.move(x + 200, y + height + 60, { steps: 6 });
    await page.mouse.up();
    await expect.poll(() => lines(page)).toEqual(expected);
  }
  await page.close();
});

it('who adds a row to a table goes on in the cell where they were', async () => {
  const table = '<table><tr><td><p>Uno</p></td><td><p>Dos</p></td></tr></table>';
  const page = await openDocument(ana, await make('document', 'Con filas', { content: table }));
  const cell = text(page).getByText('Dos');
  await cell.click();
  await page.keyboard.press('End');
  await page.locator('.bn-table-handle').first().click();
  await page.getByRole('menuitem', { name: 'Agregar fila abajo' }).click();
  await text(page).locator('tr').nth(1).waitFor();
  await page.keyboard.type(' y más');
  await text(page).getByText('Dos y más').waitFor();
  expect(await text(page).getByText('Uno').isVisible()).toBe(true);
  // So does who opens that menu and leaves it.
  await page.locator('.bn-table-handle').first().click();
  await page.getByRole('menuitem', { name: 'Agregar fila abajo' }).press('Escape');
  await page.getByRole('menuitem').first().waitFor({ state: 'detached' });
  await page.keyboard.type('!');
  await text(page).getByText('Dos y más!').waitFor();
  await page.close();
});

it('a document, a canvas and a recap with the same number have a tab each', async () => {
  const folder = await make('document', 'Carpeta');
  const inside = { parent_document_id: folder };
  const document = await make('document', 'Acta', inside);
  // Each kind has numbers of its own, which begin with 1.
  while ((await make('canvas', 'Mapa', inside)) < document);
  while ((await make('meeting', 'Reunión', inside)) < document);

  const page = await openDocument(ana, document);
  const open = (name: 'qv:open-canvas' | 'qv:open-recap', detail: object) =>
    page.evaluate(([name, detail]) => window.dispatchEvent(new CustomEvent(name, { detail })), [
      name,
      detail,
    ] as const);
  await open('qv:open-canvas', { canvasId: String(document) });
  await expect.poll(() => shown(page)).toBe('Mapa');
  await open('qv:open-recap', { recapId: document });
  await heading(page, 'Reunión').waitFor();
  await page.reload();
  await heading(page, 'Reunión').waitFor();
  await page.getByRole('button', { name: 'Cerrar Reunión' }).click();
  await expect.poll(() => shown(page)).toBe('Mapa');
  await tab(page, 'Acta').click();
  await heading(page, 'Acta').waitFor();
  await expect.poll(() => new URL(page.url()).search).toContain(`doc=${document}`);
  await page.close();
});

it('what was deleted comes back with all that lay in it, and stays where that is refused', async () => {
  const folder = await make('document', 'Proyecto', { content: '<p>Plan</p>' });
  await make('document', 'Presupuesto', { parent_document_id: folder });
  const page = await openDocument(ana, folder);
  const remove = async () => {
    await page.getByRole('button', { name: 'Más acciones' }).click();
    await page.getByRole('menuitem', { name: 'Eliminar' }).click();
    await page.getByRole('dialog').getByText('1 documento hijo').waitFor();
    await page.getByRole('button', { name: 'Eliminar', exact: true }).click();
  };
  const row = tree(page).getByText('Proyecto', { exact: true });

  await page.route('**/delete-document*', (route) =>
    route.fulfill({ status: 500, json: { error: 'no' } }),
  );
  await remove();
  await page.getByText('No se pudo eliminar «Proyecto»').waitFor();
  await row.click();
  await heading(page, 'Proyecto').waitFor();
  await page.unroute('**/delete-document*');

  await remove();
  await row.waitFor({ state: 'hidden' });
  await page.getByRole('button', { name: 'Deshacer' }).click();
  await row.click();
  await expect.poll(() => lines(page)).toEqual(['Plan']);
  const left = await theStage.server.services.db.many(
    sql`select id from documents where deleted_at is not null`,
  );
  expect(left).toEqual([]);
  await page.close();
});

it('an earlier text comes back for everybody, and the one that it replaces is kept', async () => {
  const id = await make('document', 'Contrato', { content: '<p>Primera versión</p>' });
  const [one, two] = [await openDocument(ana, id), await openDocument(beto, id)];
  await writeBehind(one, 'Primera versión', ' con cambios');
  await expect.poll(() => storedText(id)).toContain('con cambios');
  const versions = async () => {
    await one.getByRole('button', { name: 'Más acciones' }).click();
    await one.getByRole('menuitem', { name: 'Historial de versiones' }).click();
    return one.getByRole('menu', { name: 'Versiones guardadas' }).getByRole('menuitem');
  };
  await (await versions()).click();
  await one.getByRole('dialog').getByText('Primera versión').waitFor();
  await one.getByRole('button', { name: 'Revertir', exact: true }).click();
  for (const page of [one, two]) {
    await expect.poll(() => lines(page)).toEqual(['Primera versión']);
  }
  await expect.poll(() => storedText(id)).not.toContain('con cambios');
  await (await versions()).first().click();
  await one.getByRole('dialog').getByText('Primera versión con cambios').waitFor();
  await Promise.all([one.close(), two.close()]);
});

it('an earlier text leaves what a colleague writes meanwhile, and who put it back can undo that', async () => {
  const id = await make('document', 'Pliego', { content: '<p>Primera versión</p><p>Notas</p>' });
  const [one, two] = [await openDocument(ana, id), await openDocument(beto, id)];
  await writeBehind(one, 'Primera versión', ' con cambios');
  await one.keyboard.press('Enter');
  await one.keyboard.type('Plazos');
  await expect.poll(() => storedText(id)).toContain('Plazos');
  await one.getByRole('button', { name: 'Más acciones' }).click();
  await one.getByRole('menuitem', { name: 'Historial de versiones' }).click();
  await one.getByRole('menu', { name: 'Versiones guardadas' }).getByRole('menuitem').click();
  await writeBehind(two, 'Notas', ' de Beto');
  await writeBehind(two, 'Plazos', ' de mayo');
  await expect.poll(() => lines(one)).toContain('Plazos de mayo');
  const typing = two.keyboard.type(', que sigue escribiendo', { delay: 40 });
  await one.getByRole('button', { name: 'Revertir', exact: true }).click();
  await typing;
  const his = ['Plazos de mayo, que sigue escribiendo', 'Notas de Beto'];
  for (const page of [one, two]) {
    await expect
      .poll(async () => (await lines(page)).toSorted())
      .toEqual(['Primera versión', ...his].toSorted());
  }
  await two.getByText('Ana Paz volvió a una versión anterior de «Pliego»').waitFor();
  await text(one).getByText('Notas').click();
  await one.keyboard.press('Control+z');
  for (const page of [one, two]) {
    await expect.poll(() => lines(page)).toEqual(['Primera versión con cambios', ...his]);
  }
  await Promise.all([one.close(), two.close()]);
});

it('Enter in the title goes on in the text, and changes nothing there', async () => {
  const id = await make('document', 'Minuta', { content: '<p>Una línea con palabras</p>' });
  const page = await openDocument(ana, id);
  await text(page)
    .getByText('Una línea')
    .dblclick({ position: { x: 5, y: 5 } });
  await page.getByRole('button', { name: 'Minuta', exact: true }).click();
  await page.keyboard.type('Minuta de mayo');
  await page.keyboard.press('Enter');
  await heading(page, 'Minuta de mayo').waitFor();
  expect(await lines(page)).toEqual(['Una línea con palabras']);
  await page.close();
});
