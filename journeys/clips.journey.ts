import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { call } from './calls';
import { stage } from './harness';
import { confirmedAccount, signIn } from './people';
import { makeWorkspace } from './workspaceScreen';

const theStage = stage({ clipsFromOwnNetwork: true });

const NOTE = `<title>El techo</title><article><p>Terminaron el techo antes de las lluvias.</p>
  <a href="/mas">Más</a><img src="x" onerror="parent.postMessage('ran', '*')">
  <form action="/x"><button>Enviar</button></form></article>`;
const site = createServer((_, response) =>
  response.writeHead(200, { 'content-type': 'text/html' }).end(NOTE),
);
const note = () => `http://127.0.0.1:${(site.address() as AddressInfo).port}/nota`;

let workspaceId: string;
beforeAll(async () => {
  await new Promise<void>((ready) => site.listen(0, '127.0.0.1', ready));
  await confirmedAccount(theStage, 'ana@example.com', { terms: true });
  workspaceId = await makeWorkspace(theStage, 'ana@example.com', 'Norte');
});
afterAll(() => site.close());

const card = (page: Page, title: string) => page.locator('article').filter({ hasText: title });
const noteField = (page: Page) => page.getByPlaceholder('Por qué guardaste esto…');

it('a page is saved and read, nothing in it runs, and each note stays with its clip', async () => {
  const page = await signIn(await theStage.profile(), 'ana@example.com');
  const picture = { workspace_id: workspaceId, source: 'captura', title: 'Tablero' };
  await call(page, 'save-web-clip', { ...picture, content_md: 'Hola' });
  await page.goto(`${theStage.url}/workspace?tab=clips`);
  await page.getByRole('button', { name: 'Guardar una URL' }).click();
  await page.getByPlaceholder('https://…').fill(note());
  await page.keyboard.press('Enter');

  await page.getByRole('heading', { name: 'El techo' }).waitFor();
  await page.getByRole('tab', { name: 'Página' }).click();
  const frame = page.frameLocator('iframe[title="El techo"]');
  await frame.getByText('Terminaron el techo').waitFor();
  const other = page.context().waitForEvent('page');
  await frame.getByRole('link', { name: 'Más' }).click();
  expect((await other).url()).toBe(note().replace('nota', 'mas'));
  await (await other).close();

  // Whoever leaves at once loses no letter, and writes into no other clip.
  await page.getByRole('tab', { name: 'Resumen' }).click();
  await noteField(page).fill('Para la obra');
  await page.getByRole('button', { name: 'Volver al listado' }).click();
  await card(page, 'Tablero').click();
  await noteField(page).fill('Del martes');
  await page.reload();
  await expect.poll(() => noteField(page).inputValue()).toBe('Del martes');
  await page.getByRole('button', { name: 'Todos los clips' }).click();
  await card(page, 'El techo').click();
  await expect.poll(() => noteField(page).inputValue()).toBe('Para la obra');
});

it('two who write the note of a clip at once both have all of it, and go on from there', async () => {
  const device = await theStage.profile();
  const one = await signIn(device, 'ana@example.com');
  const clip = { workspace_id: workspaceId, source: 'captura', title: 'De a dos' };
  await call(one, 'save-web-clip', clip);
  const two = await device.newPage();
  for (const page of [one, two]) {
    await page.goto(`${theStage.url}/workspace?tab=clips`);
    await card(page, 'De a dos').click();
    await noteField(page).click();
  }
  await one.keyboard.type('traer números');
  await two.keyboard.type('orden del día');
  const both = ['traer números', 'orden del día'];
  const linesOf = async (page: Page) => (await noteField(page).inputValue()).split('\n').sort();
  // Who saved first hears of the other's words with the next save.
  await expect.poll(() => linesOf(two)).toEqual(both.toSorted());
  await one.keyboard.type(' de mayo');
  await expect.poll(() => linesOf(one)).toEqual(['orden del día', 'traer números de mayo']);
  await two.keyboard.type(' y hora');
  const whole = ['orden del día y hora', 'traer números de mayo'];
  await expect.poll(() => linesOf(two)).toEqual(whole);
  await one.reload();
  await expect.poll(() => linesOf(one)).toEqual(whole);
});

it('a clip that goes where it seems to belong says who sees it there, and comes back', async () => {
  await confirmedAccount(theStage, 'beto@example.com', { terms: true });
  const page = await signIn(await theStage.profile(), 'ana@example.com');
  const make = async (name: string, fields: object) =>
    (await call(page, name, { workspace_id: workspaceId, ...fields })).id;
  const recurso_id = await make('create-document', { name: 'Obra' });
  const given = { recurso: 'document', recurso_id, include_tree: true, email: 'beto@example.com' };
  await call(page, 'manage-shares', { action: 'share', ...given });
  const clip_id = await make('save-web-clip', { source: 'captura', title: 'Presupuesto' });
  await call(page, 'update-web-clip', { clip_id, suggested_document_id: recurso_id });

  await page.goto(`${theStage.url}/workspace?tab=clips`);
  const accept = card(page, 'Presupuesto').getByLabel('Colgarlo de ese documento');
  await accept.click();
  await page.getByText('Ahora también ven «Presupuesto»: beto@example.com.').waitFor();
  await page.getByRole('button', { name: 'Deshacer' }).click();
  await accept.waitFor();
});

it('the extension gets a key that saves pages to one workspace, and opens nothing else', async () => {
  const device = await theStage.profile();
  // As its own script does in every window, once it is installed.
  await device.addInitScript(() => {
    window.addEventListener('message', ({ data }) => {
      if (
        !window.name.startsWith('extension') ||
        !/^qv-clipper-(hello|connect)$/.test(data?.type)
      ) {
        return;
      }
      if (data.code) window.name = `extension ${data.code}`;
      window.postMessage({ type: 'qv-clipper-answer', id: data.id, ok: true }, location.origin);
    });
  });
  const page = await signIn(device, 'ana@example.com');
  await page.goto(`${theStage.url}/clipper/pair`);
  await page.getByText('Todavía no la encontramos').waitFor();
  await page.evaluate(() => {
    window.name = 'extension';
  });
  await page.getByRole('button', { name: 'Conectar con Norte' }).click();
  await page.getByText('Conectada a Norte').waitFor();
  const code = await page.evaluate(() => window.name.split(' ')[1] ?? '');
  const key = JSON.parse(Buffer.from(code, 'base64url').toString());
  expect(key.workspace).toEqual({ id: workspaceId, name: 'Norte' });

  const ask = async (name: string, body: object) => {
    const response = await fetch(`${key.server}/functions/v1/${name}`, {
      method: 'POST',
      headers: { authorization: `Bearer ${key.token}`, 'content-type': 'application/json' },
      body: JSON.stringify({ workspace_id: key.workspace.id, ...body }),
    });
    return response.status;
  };
  await page.goto(`${theStage.url}/workspace?tab=clips`);
  await page.getByRole('button', { name: 'Todos los clips' }).waitFor();
  expect(await ask('save-web-clip', { url: note(), title: 'Desde la barra' })).toBe(200);
  await card(page, 'Desde la barra').waitFor();
  expect(await ask('get-web-clips', {})).toBe(401);
});
