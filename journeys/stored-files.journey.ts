import { strToU8, zipSync } from 'fflate';
import type { Page } from 'playwright-core';
import { beforeAll, expect, it } from 'vitest';
import { call } from './calls';
import { stage } from './harness';
import { confirmedAccount, signIn } from './people';
import { makeWorkspace, shows } from './workspaceScreen';

const theStage = stage();
let workspace: string;
let page: Page;

beforeAll(async () => {
  await confirmedAccount(theStage, 'ana@example.com', { terms: true });
  workspace = await makeWorkspace(theStage, 'ana@example.com', 'Norte');
  page = await signIn(await theStage.profile(), 'ana@example.com');
  await shows(page, 'Norte');
  await page.getByRole('button', { name: 'Memoria' }).first().click();
  await page.getByPlaceholder(/^Buscar documento/).waitFor();
});

/** Stores a file as the application does, and opens it in a tab. */
async function openFile(name: string, type: string, body: Buffer): Promise<number> {
  const path = `${workspace}/${crypto.randomUUID()}.${name.split('.').pop()}`;
  const url = await page.evaluate(
    async ([path, type, data]) => {
      const authorization = `Bearer ${localStorage.getItem('authToken')}`;
      const body = await (await fetch(`data:${type};base64,${data}`)).blob();
      const headers = { authorization, 'content-type': type };
      const address = `/storage/v1/object/editor-assets/${path}`;
      await fetch(address, { method: 'POST', headers, body });
      return `${location.origin}/storage/v1/object/public/editor-assets/${path}`;
    },
    [path, type, body.toString('base64')] as const,
  );
  const { id } = await call(page, 'register-document-file', {
    workspace_id: workspace,
    file_name: name,
    file_path: path,
    file_url: url,
    file_size: body.length,
    mime_type: type,
  });
  const detail = { fileId: id, url, name, mime: type };
  await page.evaluate(
    (detail) => window.dispatchEvent(new CustomEvent('qv:open-file', { detail })),
    detail,
  );
  return id;
}

/** What a page finds: its own storage, and nothing else. */
const ITS_OWN = 'CSS1Compat mine ;refused;refused;refused;';

it('a stored page runs, and reaches nothing of whoever opens it', async () => {
  await openFile(
    'contador.html',
    'text/html',
    Buffer.from(`<!doctype html><button onclick="this.textContent = Number(this.textContent) + 1">0</button>
      <p></p><script>
        const tell = (what) => (document.querySelector('p').textContent += what + ';');
        localStorage.setItem('own', 'mine');
        tell([document.compatMode, localStorage.getItem('own'), localStorage.getItem('authToken')].join(' '));
        for (const read of [() => document.cookie, () => (parent === window ? opener : parent).document.title]) {
          try { tell('read ' + read()); } catch { tell('refused'); }
        }
        fetch('/functions/v1/get-user-profile', { method: 'POST' }).then(() => tell('read'), () => tell('refused'));
      </script>`),
  );
  const frame = page.frameLocator('iframe[title="contador.html"]');
  await frame.getByRole('button').click();
  await expect.poll(() => frame.getByRole('button').textContent()).toBe('1');
  await expect.poll(() => frame.locator('p').textContent()).toBe(ITS_OWN);

  const opened = page.context().waitForEvent('page');
  await page.getByRole('button', { name: 'Abrir en browser' }).click();
  const apart = await opened;
  await apart.getByText('Esta página la hizo otra persona').waitFor();
  const alone = apart.frameLocator('iframe');
  await alone.getByRole('button').click();
  await expect.poll(() => alone.locator('p').textContent()).toBe(ITS_OWN);
  expect(await alone.getByRole('button').textContent()).toBe('1');
  await apart.close();
});

it('a PDF opens again where it was left, and its text can be taken', async () => {
  const press = await page.context().newPage();
  const section = (at: number) =>
    `<section style="break-before: page"><h2 id="s${at}">Sección ${at}</h2>Acordamos ${at} cosas.</section>`;
  const sections = Array.from({ length: 30 }, (_, at) => section(at + 1)).join('');
  await press.setContent(`<a href="#s12">Ir a la 12</a>${sections}`);
  const pdf = await press.pdf();
  await press.close();

  await openFile('informe.pdf', 'application/pdf', pdf);
  const field = page.getByRole('spinbutton', { name: 'Página' });
  const inText = (text: string) => page.locator('.textLayer').getByText(text, { exact: true });
  await page.getByText('/ 31').waitFor();
  await page.locator('.annotationLayer a').first().click();
  await inText('Acordamos 12 cosas.').waitFor();
  expect(page.url()).not.toContain('#');

  await field.fill('21');
  await inText('Acordamos 20 cosas.').waitFor();
  const isThere = () =>
    page
      .locator('.pdfViewer .page[data-page-number="21"]')
      .evaluate((sheet: HTMLElement) => sheet.offsetTop - (sheet.offsetParent?.scrollTop ?? 0) < 2);
  await expect.poll(isThere).toBe(true);
  for (let step = 0; step < 5; step++)
    await page.getByRole('button', { name: 'Aumentar zoom' }).click();
  await field.blur();
  await expect.poll(() => field.inputValue()).toBe('21');
  await openFile('otro.pdf', 'application/pdf', pdf);
  await expect.poll(() => field.inputValue()).toBe('1');
  await page.getByRole('tab', { name: 'informe.pdf' }).click();
  await inText('Acordamos 20 cosas.').waitFor();
  expect(await field.inputValue()).toBe('21');
  await page.getByText('150%').waitFor();

  await inText('Acordamos 20 cosas.').click({ clickCount: 3 });
  const selected = await page.evaluate(() => getSelection()?.toString().trim());
  expect(selected).toContain('Acordamos 20 cosas.');
  const drawn = await page.locator('.pdfViewer canvas').count();
  expect(drawn).toBeLessThan(12);
});

it('a cropped picture shows its part, and is whole again without the crop', async () => {
  const picture = await page.evaluate(() => {
    const canvas = Object.assign(document.createElement('canvas'), { width: 400, height: 200 });
    const context = canvas.getContext('2d') as CanvasRenderingContext2D;
    context.fillStyle = '#f00';
    context.fillRect(0, 0, 400, 200);
    return canvas.toDataURL().split(',')[1] ?? '';
  });
  const id = await openFile('foto.png', 'image/png', Buffer.from(picture, 'base64'));
  const image = page.getByRole('img', { name: 'foto.png' });
  const ratio = () =>
    image.evaluate((element) => {
      const { naturalWidth, naturalHeight } = element as HTMLImageElement;
      return naturalWidth / naturalHeight;
    });
  await expect.poll(ratio).toBe(2);

  await page.getByRole('button', { name: 'Recortar imagen' }).click();
  const box = page.getByRole('application', { name: 'Parte de la imagen que se muestra' });
  const corner = page.locator('[data-corner="se"]');
  const [from, room] = [await corner.boundingBox(), await box.boundingBox()];
  if (!from || !room) throw new Error('No crop box');
  await page.mouse.move(from.x + 5, from.y + 5);
  await page.mouse.down();
  await page.mouse.move(from.x + 5 - room.width / 2, from.y + 5, { steps: 4 });
  await page.mouse.up();
  await page.getByRole('button', { name: 'Aplicar recorte' }).click();
  await page.getByRole('button', { name: 'Ajustar recorte' }).waitFor();
  await expect.poll(ratio).toBeCloseTo(1, 1);

  const saved = () =>
    call<{ crop: { w: number } | null; cropped_url: string | null }[]>(page, 'get-all-files', {
      workspace_id: workspace,
    }).then((files) => files.find((file) => (file as unknown as { id: number }).id === id));
  expect((await saved())?.crop?.w).toBeCloseTo(0.42, 2);

  // Where its copy can't be stored, the part is drawn from the picture itself.
  await page.route('**/storage/v1/object/editor-assets/**', (route) =>
    route.fulfill({ status: 400 }),
  );
  await page.getByRole('button', { name: 'Ajustar recorte' }).click();
  await page.getByRole('button', { name: 'Aplicar recorte' }).click();
  await page.locator('canvas[aria-label="foto.png"]').waitFor();
  await page.unroute('**/storage/v1/object/editor-assets/**');
  expect(await saved()).toMatchObject({ crop: { w: 0.42 }, cropped_url: null });

  await page.getByRole('button', { name: 'Ajustar recorte' }).click();
  await page.getByRole('button', { name: 'Quitar recorte' }).click();
  await expect.poll(ratio).toBe(2);
  expect(await saved()).toMatchObject({ crop: null, cropped_url: null });
});

it('a Word file and a workbook are read on the device', async () => {
  const packed = (parts: Record<string, string>) =>
    Buffer.from(
      zipSync(
        Object.fromEntries(Object.entries(parts).map(([name, text]) => [name, strToU8(text)])),
      ),
    );
  const office = 'http://schemas.openxmlformats.org/officeDocument/2006/relationships';
  const relations = (...targets: [type: string, target: string][]) =>
    `<Relationships xmlns="http://schemas.openxmlformats.org/package/2006/relationships">${targets
      .map(
        ([type, to], at) => `<Relationship Id="r${at}" Type="${office}/${type}" Target="${to}"/>`,
      )
      .join('')}</Relationships>`;
  const word = packed({
    '_rels/.rels': relations(['officeDocument', 'word/document.xml']),
    'word/document.xml': `<w:document
      xmlns:w="http://schemas.openxmlformats.org/wordprocessingml/2006/main"><w:body>
      <w:p><w:pPr><w:pStyle w:val="Title"/></w:pPr><w:r><w:t>Acta</w:t></w:r></w:p>
      <w:p><w:r><w:rPr><w:b/></w:rPr><w:t>Acordamos seguir.</w:t></w:r></w:p></w:body></w:document>`,
  });
  const type = 'application/vnd.openxmlformats-officedocument';
  await openFile('acta.docx', `${type}.wordprocessingml.document`, word);
  await page.locator('strong').getByText('Acordamos seguir.').waitFor();

  const book = packed({
    'xl/workbook.xml': '<workbook><sheets><sheet name="Gastos" r:id="r0"/></sheets></workbook>',
    'xl/_rels/workbook.xml.rels': relations(['worksheet', 'worksheets/sheet1.xml']),
    'xl/worksheets/sheet1.xml':
      '<worksheet><sheetData><row r="2"><c r="B2"><v>42.5</v></c></row></sheetData></worksheet>',
  });
  await openFile('gastos.xlsx', `${type}.spreadsheetml.sheet`, book);
  await page.getByRole('cell', { name: '42,5' }).waitFor();

  await openFile('roto.docx', `${type}.wordprocessingml.document`, Buffer.from('no'));
  await page.getByText('Puede que esté dañado o sea demasiado grande.').waitFor();
});
