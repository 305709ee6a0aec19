import type { Page } from 'playwright-core';
import { beforeAll, expect, it } from 'vitest';
import { sql } from '../server/database/sql';
import { call } from './calls';
import { stage } from './harness';
import { confirmedAccount, signIn } from './people';
import { makeWorkspace, shows, switchWorkspace } from './workspaceScreen';

const theStage = stage();
let workspace: string;
let page: Page;
let [obra, planos, otra] = [0, 0, 0];

const toFiles = (on: Page) =>
  on.evaluate(() =>
    window.dispatchEvent(new CustomEvent('qv:ir-a-seccion', { detail: { seccion: 'files' } })),
  );
const folder = (name: string) => page.locator('[data-folder-id]').getByText(name, { exact: true });
const card = (name: string) => page.locator('li[data-kind]').filter({ hasText: name });
const filed = async () => {
  const files = await call<{ file_name: string; document_id: number | null }[]>(
    page,
    'get-all-files',
    { workspace_id: workspace },
  );
  return Object.fromEntries(files.map((file) => [file.file_name, file.document_id]));
};

const parentOf = async (id: number) => {
  const { db } = theStage.server.services;
  const found = await db.one<{ parent_document_id: number | null }>(
    sql`select parent_document_id from documents where id = ${id}`,
  );
  return found.parent_document_id;
};

beforeAll(async () => {
  await confirmedAccount(theStage, 'ana@example.com', { terms: true });
  workspace = await makeWorkspace(theStage, 'ana@example.com', 'Norte');
  await makeWorkspace(theStage, 'ana@example.com', 'Sur');
  page = await signIn(await theStage.profile({ hasTouch: true }), 'ana@example.com');
  await shows(page, 'Norte');
  const make = async (name: string, parent_document_id?: number) =>
    (await call(page, 'create-document', { workspace_id: workspace, name, parent_document_id })).id;
  obra = await make('Obra');
  planos = await make('Planos', obra);
  otra = await make('Otra');
  await toFiles(page);
  await folder('Obra').waitFor();
});

it('what is uploaded lies in the open folder, each as what it is', async () => {
  await folder('Obra').click();
  const chosen = page.waitForEvent('filechooser');
  let isLeftFreely: boolean | undefined;
  await page.route('**/storage/v1/object/**', async (route) => {
    isLeftFreely = await page.evaluate(() =>
      window.dispatchEvent(new Event('beforeunload', { cancelable: true })),
    );
    await route.continue();
  });
  await page.getByRole('button', { name: 'Nuevo' }).click();
  await page.getByRole('menuitem', { name: 'Subir archivo' }).click();
  await (await chosen).setFiles([
    ...Object.entries({ notas: '# Acta\n\n[Ver](./plan%20b.md)', 'plan b': 'Listo.' }).map(
      ([name, text]) => ({
        name: `${name}.md`,
        mimeType: 'text/markdown',
        buffer: Buffer.from(text),
      }),
    ),
    { name: 'lista.csv', mimeType: 'text/csv', buffer: Buffer.from('a,b') },
    { name: 'flujo.mmd', mimeType: 'text/plain', buffer: Buffer.from('graph TD; A-->B') },
  ]);
  await folder('notas').waitFor();
  await card('lista.csv').getByText('3 B').waitFor();
  await expect.poll(filed).toEqual({ 'lista.csv': obra });
  await page.unrouteAll();
  expect(isLeftFreely).toBe(false);
  await page.getByText('Todos los archivos').click();
  await card('flujo').waitFor();
  const { db } = theStage.server.services;
  const leadsThere = sql`
    select notas.id from documents notas join documents plan
      on notas.content like '%"href":"#qvdoc-' || plan.id || '"%'
    where notas.name = 'notas' and plan.name = 'plan b'`;
  await expect.poll(() => db.many(leadsThere)).toHaveLength(1);

  const saved = page.waitForEvent('download');
  await card('lista.csv').click({ button: 'right' });
  await page.getByRole('menuitem', { name: 'Descargar' }).click();
  expect((await saved).suggestedFilename()).toBe('lista.csv');

  // As a page has it that doesn't come by https.
  await page.evaluate(() => {
    Object.defineProperty(navigator, 'clipboard', { value: undefined });
    Object.defineProperty(window, 'ClipboardItem', { value: undefined });
  });
  await card('lista.csv').click({ button: 'right' });
  await page.getByRole('menuitem', { name: 'Copiar link' }).click();
  await page.getByText('Link copiado').waitFor();
  const search = page.getByRole('textbox', { name: 'Buscar…' });
  await search.focus();
  await page.keyboard.press('ControlOrMeta+v');
  expect(await search.inputValue()).toContain('/storage/v1/object/');
  await search.fill('');
});

it('a card that is dragged on at once ends where it was dropped last', async () => {
  await card('lista.csv').dragTo(folder('Otra'));
  await card('lista.csv').dragTo(folder('Obra'));
  await card('lista.csv').dragTo(folder('Otra'));
  await expect.poll(filed).toEqual({ 'lista.csv': otra });
  await page.reload();
  await toFiles(page);
  await folder('Otra').click();
  await card('lista.csv').waitFor();
});

it('a folder goes by pointer into another one, never into itself', async () => {
  const drag = async (from: string, to: string) => {
    const [start, end] = [await folder(from).boundingBox(), await folder(to).boundingBox()];
    if (!start || !end) throw new Error('Not on the screen');
    await page.mouse.move(start.x + 5, start.y + 5);
    await page.mouse.down();
    await page.mouse.move(end.x + 8, end.y + 6, { steps: 6 });
    await page.mouse.up();
  };
  await folder('Obra').click();
  await drag('Obra', 'Planos');
  await drag('Planos', 'Otra');
  await expect.poll(() => parentOf(planos)).toBe(otra);
  expect(await parentOf(obra)).toBeNull();
});

it('a finger that is held takes a folder into a closed one, which opens under it', async () => {
  if (!(await folder('Planos').isVisible())) await folder('Otra').click();
  await folder('Otra').click();
  await folder('Planos').waitFor({ state: 'detached' });
  const touch = await page.context().newCDPSession(page);
  const finger = async (type: 'Start' | 'Move' | 'End', on?: string) => {
    const box = on && (await folder(on).boundingBox());
    const at = box && { x: box.x + 6, y: box.y + 6 };
    const touchPoints = at ? [at] : [];
    await touch.send('Input.dispatchTouchEvent', { type: `touch${type}`, touchPoints });
  };
  await finger('Start', 'Obra');
  await page.waitForTimeout(500);
  await finger('Move', 'Otra');
  await folder('Planos').waitFor();
  await finger('Move', 'Planos');
  await finger('End');
  await expect.poll(() => parentOf(obra)).toBe(planos);
});

it('a name that is changed while the server is away is saved once it is back', async () => {
  await folder('Otra').click();
  await card('lista.csv').click({ button: 'right' });
  await page.getByRole('menuitem', { name: 'Renombrar' }).click();
  await theStage.stop();
  await page.getByRole('textbox', { name: 'Nombre' }).fill('precios.csv');
  await page.keyboard.press('Enter');
  await card('precios.csv').waitFor();
  await theStage.restart();
  await expect.poll(filed, { timeout: 30_000 }).toEqual({ 'precios.csv': otra });
});

it('a file that lies in no document opens in Docs, and gets its name there', async () => {
  const picture = { name: 'suelta.txt', mimeType: 'text/plain', buffer: Buffer.from('Hola') };
  await page.getByText('Sin carpeta').first().click();
  const chosen = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: 'Nuevo' }).click();
  await page.getByRole('menuitem', { name: 'Subir archivo' }).click();
  await (await chosen).setFiles(picture);
  await expect.poll(filed).toHaveProperty(['suelta.txt'], null);
  await card('suelta.txt').locator('button[title]:enabled').first().click();
  await page.getByRole('button', { name: 'Abrir en Docs' }).click();
  await page.locator('pre').getByText('Hola').waitFor();

  await page.getByTitle('Clic para renombrar').click();
  await page.keyboard.press('ControlOrMeta+A');
  await page.keyboard.type('firme.txt');
  await page.keyboard.press('Enter');
  await expect.poll(filed).toHaveProperty(['firme.txt'], null);
  await page.getByRole('tab', { name: 'firme.txt' }).waitFor();
  await toFiles(page);
  await card('firme.txt').waitFor();
});

it('a long list shows what one scrolls to, down to its end and up again', async () => {
  await theStage.server.services.db.run(sql`
    insert into documents (workspace_id, name, updated_at)
    select ${workspace}, 'Acta ' || age, now() - age * interval '1 day'
    from generate_series(1, 150) as age`);
  await page.reload();
  await toFiles(page);
  await page.getByText('Todos los archivos').click();
  await card('Acta 1.md').hover();
  for (const [name, pixels] of [
    ['Acta 150.md', 3000],
    ['Acta 1.md', -3000],
  ] as const) {
    await expect
      .poll(async () => {
        await page.mouse.wheel(0, pixels);
        return card(name).isVisible();
      })
      .toBe(true);
  }
});

it('another workspace shows nothing of this one', async () => {
  await switchWorkspace(page, 'Norte', 'Sur');
  await page.getByText('Sin archivos').waitFor();
  expect(await card('').count()).toBe(0);
  await switchWorkspace(page, 'Sur', 'Norte');
  await folder('Otra').waitFor();
});

it('a folder goes to the trash with all that lies in it', async () => {
  await folder('Otra').click({ button: 'right' });
  await page.getByRole('menuitem', { name: 'Eliminar' }).click();
  await page.getByRole('dialog').getByText('subcarpetas hijas').waitFor();
  await page.getByRole('dialog').getByRole('button', { name: 'Eliminar' }).click();
  await folder('Otra').waitFor({ state: 'detached' });
  const trash = await call<{ documents: { name: string; contains?: number }[] }>(
    page,
    'manage-trash',
    { workspace_id: workspace, action: 'list' },
  );
  expect(trash.documents).toEqual([expect.objectContaining({ name: 'Otra' })]);
});

it('a text that is brought along shows its pictures, those in it and those beside it', async () => {
  const pixel = (colour: string) =>
    page.evaluate((fill) => {
      const canvas = document.createElement('canvas');
      const pen = canvas.getContext('2d');
      if (pen) pen.fillStyle = fill;
      pen?.fillRect(0, 0, 9, 9);
      return canvas.toDataURL();
    }, colour);
  const [red, blue] = [await pixel('red'), await pixel('blue')];
  const bring = async (name: string, text: string) => {
    const chosen = page.waitForEvent('filechooser');
    await page.getByRole('button', { name: 'Nuevo' }).click();
    await page.getByRole('menuitem', { name: 'Subir archivo' }).click();
    const picture = Buffer.from(red.split(',')[1] ?? '', 'base64');
    await (await chosen).setFiles([
      { name: `${name}.md`, mimeType: 'text/markdown', buffer: Buffer.from(text, 'latin1') },
      { name: `Plano ${name}.png`, mimeType: 'image/png', buffer: picture },
    ]);
    await folder(name).waitFor();
  };
  const stored = async (name: string) => {
    const { db } = theStage.server.services;
    return db.one<{ id: number; content: string }>(
      sql`select id, content from documents where name = ${name}`,
    );
  };
  const text = `Reunión ![](adjuntos/Plano%20Viaje.png)\n\n![][a]\n\n\`${red}\`\n\n[a]: <${blue}>`;
  await bring('Viaje', text);
  const shown = /"url":"[^"]+\/object\/public\/editor-assets\/[^"]+\.png"/g;
  await expect.poll(async () => (await stored('Viaje')).content.match(shown)).toHaveLength(2);
  const { id, content } = await stored('Viaje');
  expect(content).toContain('"text":"Reunión"');
  expect(content).toContain(`"text":"${red}"`);
  expect(content).not.toContain(blue);
  expect(await filed()).toMatchObject({ 'Plano Viaje.png': null, 'Imagen 1.png': id });

  const uploads = '**/storage/v1/object/editor-assets/**';
  await page.route(uploads, (route) =>
    route.fulfill({ status: 413, json: { error: 'Sin lugar.' } }),
  );
  await bring('Vuelta', `Queda\n\n![Mar](${blue})\n\n![Roto](data:image/png;base64,A)`);
  await page.getByText('No se pudo subir «Mar.png». Sin lugar.').waitFor();
  await page.getByText('No se pudo subir «Roto.png».').waitFor();
  await page.unroute(uploads);
  expect(JSON.parse((await stored('Vuelta')).content)).toMatchObject([
    { type: 'paragraph', content: [{ text: 'Queda' }] },
  ]);
});
