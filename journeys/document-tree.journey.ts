import type { Locator, Page } from 'playwright-core';
import { beforeAll, expect, it } from 'vitest';
import { sql } from '../server/database/sql';
import { call } from './calls';
import { type Profile, stage } from './harness';
import { lines, openText } from './openText';
import { confirmedAccount, signIn } from './people';
import { makeWorkspace } from './workspaceScreen';

const theStage = stage();

let workspace: string;
let ana: Profile;
let home: Page;

beforeAll(async () => {
  await confirmedAccount(theStage, 'ana@example.com', { terms: true });
  workspace = await makeWorkspace(theStage, 'ana@example.com', 'Norte');
  // Where a pointer is and what lies there are measured alike at every size of the interface.
  ana = await theStage.profile({ hasTouch: true });
  await ana.addInitScript(() => localStorage.setItem('workspace_ui_zoom', '1.2'));
  home = await signIn(ana, 'ana@example.com');
});

const make = async (name: string, fields = {}, kind = 'document') =>
  (await call(home, `create-${kind}`, { workspace_id: workspace, name, ...fields })).id;

const row = (page: Page, name: string) => page.getByRole('treeitem', { name, exact: true });

/** The names in the tree, each behind those that it lies in. */
const places = (page: Page) =>
  page.getByRole('treeitem').evaluateAll((rows) => {
    const path: string[] = [];
    return rows.map((row) => {
      path.splice(Number(row.ariaLevel) - 1, path.length, row.textContent ?? '');
      return path.join('/');
    });
  });

async function middle(element: Locator) {
  const box = await element.boundingBox();
  if (!box) throw new Error('Not on the screen');
  return { x: box.x + Math.min(120, box.width / 2), y: box.y + box.height / 2 };
}

async function drag(page: Page, from: Locator, to: Locator) {
  const [start, end] = [await middle(from), await middle(to)];
  await page.mouse.move(start.x, start.y);
  await page.mouse.down();
  await page.mouse.move(end.x, end.y, { steps: 6 });
  await page.mouse.up();
}

it('items go where they are dragged: into documents, into texts, and back where that is refused', async () => {
  const folder = await make('Clientes');
  await make('Acme', { parent_document_id: folder });
  const plan = await make('Plan', { content: '<p>Uno</p><p>Dos</p><p>Tres</p>' });
  await make('Pizarra', { parent_document_id: folder }, 'canvas');
  const page = await openText(ana, workspace, plan);
  await row(page, 'Clientes').locator('[data-expander]').click();
  await row(page, 'Acme').waitFor();

  await drag(page, row(page, 'Clientes'), row(page, 'Acme'));
  await drag(page, row(page, 'Pizarra'), row(page, 'Acme'));
  await expect.poll(() => places(page)).toContain('Clientes/Acme/Pizarra');

  await drag(page, row(page, 'Acme'), page.locator('.bn-editor').getByText('Dos'));
  await expect.poll(() => lines(page)).toEqual(['Uno', 'Dos', 'Acme', 'Tres']);
  const stored = () =>
    theStage.server.services.db.one(sql`select content from documents where id = ${plan}`);
  await expect.poll(async () => JSON.stringify(await stored())).toContain('docref');
  await page.getByRole('heading', { name: 'Plan', exact: true }).waitFor();

  await page.route('**/update-document', (route) =>
    route.fulfill({ status: 500, json: { error: 'no' } }),
  );
  await drag(page, row(page, 'Plan'), row(page, 'Clientes'));
  await page.getByText('No se pudo mover el documento.').waitFor();
  await expect.poll(() => places(page)).toContain('Plan');
  await page.close();
});

it('a finger scrolls the tree, and drags what it holds', async () => {
  const folder = await make('Archivo');
  await make('Minuta');
  const page = await openText(ana, workspace, folder);
  const touch = await page.context().newCDPSession(page);
  const send = (type: string, at?: { x: number; y: number }) =>
    touch.send('Input.dispatchTouchEvent', {
      type: `touch${type}` as 'touchStart',
      touchPoints: at ? [at] : [],
    });
  const [from, to] = [await middle(row(page, 'Minuta')), await middle(row(page, 'Archivo'))];
  const carry = async (held: number, end: 'End' | 'Cancel') => {
    await send('Start', from);
    await page.waitForTimeout(held);
    for (const part of [0.3, 0.6, 1]) {
      await send('Move', { x: from.x + 2, y: from.y + (to.y - from.y) * part });
    }
    await send(end);
    await page.waitForTimeout(300);
  };
  await carry(0, 'End');
  await carry(600, 'Cancel');
  expect(await places(page)).toContain('Minuta');
  await carry(600, 'End');
  await row(page, 'Archivo').locator('[data-expander]').click();
  await expect.poll(() => places(page)).toContain('Archivo/Minuta');
  await page.close();
});

it('what goes into a document that others see says so first, or can be taken back', async () => {
  const guide = await make('Guía');
  await make('Despidos');
  const published = { action: 'publish', kind: 'document', id: guide, include_tree: true };
  await call(home, 'manage-publications', published);
  const page = await openText(ana, workspace, guide);
  const seen = page.getByText(/cualquiera con el enlace de «Guía»/);

  await page.getByRole('button', { name: 'Nuevo' }).click();
  await page.getByRole('menuitem', { name: 'Documento' }).click();
  await page.getByRole('dialog').filter({ has: seen }).waitFor();
  await page.keyboard.press('Escape');
  await seen.waitFor({ state: 'hidden' });

  await drag(page, row(page, 'Despidos'), row(page, 'Guía'));
  await seen.waitFor();
  await page.getByRole('button', { name: 'Deshacer' }).click();
  await expect.poll(() => places(page)).toContain('Despidos');

  // Whoever makes something by the menu of a document isn't asked where it goes.
  await seen.waitFor({ state: 'hidden' });
  await row(page, 'Guía').click({ button: 'right' });
  await page.getByRole('menuitem', { name: 'Crear nuevo' }).click();
  await page.getByRole('menuitem', { name: 'Documento' }).click();
  await seen.waitFor();

  // Nor is whoever brings a file of their own.
  await page.getByRole('status').filter({ has: seen }).getByLabel('Cerrar').click();
  await seen.waitFor({ state: 'hidden' });
  const dataTransfer = await page.evaluateHandle(() => {
    const transfer = new DataTransfer();
    transfer.items.add(new File(['En marzo'], 'Despidos.md'));
    return transfer;
  });
  await row(page, 'Guía').dispatchEvent('drop', { dataTransfer });
  await seen.waitFor();
  await page.close();
});

it('a document whose text can’t be read is not copied', async () => {
  await make('Contrato', { content: '<p>Cláusulas</p>' });
  const target = await make('Copias');
  const page = await openText(ana, workspace, target);
  const choose = async (name: string, entry: RegExp) => {
    await row(page, name).click({ button: 'right' });
    await page.getByRole('menuitem', { name: entry }).click();
  };
  await choose('Contrato', /^Copiar/);
  await page.route('**/get-document?*', (route) =>
    route.fulfill({ status: 500, json: { error: 'No hay conexión con la base' } }),
  );
  await choose('Copias', /^Pegar «Contrato»/);
  await page.getByText('No hay conexión con la base').waitFor();
  await page.unroute('**/get-document?*');
  await choose('Copias', /^Pegar «Contrato»/);
  await row(page, 'Contrato (copy)').click();
  await expect.poll(() => lines(page)).toEqual(['Cláusulas']);
  const copies = await theStage.server.services.db.many(
    sql`select id from documents where name = 'Contrato (copy)'`,
  );
  expect(copies).toHaveLength(1);
  await page.close();
});

it('two presses of the search key search all texts, and Enter opens the first that answers', async () => {
  await make('Receta', { content: '<p>Hervir la quínoa doce minutos</p>' });
  const page = await openText(ana, workspace, await make('Vacío'));
  await page.getByRole('button', { name: /^Buscar en contenido/ }).click();
  await page.keyboard.press('Escape');
  await page.keyboard.press('Meta+f');
  await page.keyboard.press('Meta+f');
  await page.getByRole('dialog').getByRole('textbox').fill('quinoa');
  await page.getByRole('dialog').getByText('Hervir la quínoa').waitFor();
  await page.keyboard.press('Enter');
  await expect.poll(() => lines(page)).toEqual(['Hervir la quínoa doce minutos']);
  expect(await page.getByRole('dialog').count()).toBe(0);
  await page.close();
});

it('what is done while the server restarts is done once it is back, in that order', async () => {
  const page = await openText(ana, workspace, await make('Borrador'));
  await theStage.stop();
  for (const name of ['Oferta', 'Pliego']) {
    await page.getByRole('tree').focus();
    await page.keyboard.press('F2');
    await page.getByRole('textbox', { name: 'Nombre del documento' }).fill(name);
    await page.keyboard.press('Enter');
    await row(page, name).waitFor();
  }
  await page.getByRole('button', { name: 'Nuevo', exact: true }).click();
  await page.getByRole('menuitem', { name: 'Documento' }).click();
  await page.getByRole('radio', { name: 'En la raíz' }).click();
  await page.getByRole('button', { name: 'Crear', exact: true }).click();
  await page.keyboard.type('Anexo');
  await page.keyboard.press('Enter');
  await page.keyboard.type('Primera palabra');
  await page.getByText('El servidor no responde.').waitFor();

  await theStage.restart();
  await page.getByRole('heading', { name: 'Anexo', exact: true }).waitFor();
  await expect.poll(() => lines(page)).toEqual(['Primera palabra']);
  const named = () =>
    theStage.server.services.db.many<{ name: string }>(sql`
      select name from documents where name in ('Borrador', 'Oferta', 'Pliego', 'Anexo')
      order by name`);
  await expect.poll(named).toEqual([{ name: 'Anexo' }, { name: 'Pliego' }]);
  await page.close();
});
