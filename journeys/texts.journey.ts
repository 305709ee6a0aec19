import { readFile } from 'node:fs/promises';
import { strFromU8, unzipSync } from 'fflate';
import type { Page } from 'playwright-core';
import { beforeAll, expect, it } from 'vitest';
import { sql } from '../server/database/sql';
import { call, writeNote } from './calls';
import { type Profile, stage } from './harness';
import { copy, dragLine, paste } from './openText';
import { settleAna } from './workspaceScreen';

const theStage = stage();
const today = new Date().toISOString().slice(0, 10);

let workspace: string;
let ana: Profile;
let home: Page;

beforeAll(async () => {
  ({ workspace, ana, home } = await settleAna(theStage));
});

/** Of several days, today's. */
const text = (page: Page) => page.locator('.bn-editor').first();

async function openNote(content?: string): Promise<Page> {
  if (content !== undefined) {
    await writeNote(home, { workspace_id: workspace, date: today }, content);
  }
  const page = await ana.open(`/workspace?tab=dailynotes&ws=${workspace}`);
  await text(page).waitFor();
  return page;
}

const storedNote = async () =>
  (
    await theStage.server.services.db.one<{ content: string }>(
      sql`select content from daily_notes where date = ${today}`,
    )
  ).content;

const storedBlocks = async () =>
  (JSON.parse(await storedNote()) as { type: string; content?: { text?: string }[] }[]).map(
    ({ type, content }) => `${type}: ${content?.map((item) => item.text ?? '⧉').join('')}`,
  );

it('a stored text is never written over by opening it, and keeps its lines', async () => {
  const html = '<p>Uno</p><p></p><p>dos</p>';
  let page = await openNote(html);
  await text(page).getByText('dos').click();
  await page.keyboard.press('Control+z');
  await page.waitForTimeout(2_500);
  expect(await storedNote()).toBe(html);

  for (const letter of ['a', 'b', 'c']) {
    await page.keyboard.press('End');
    await page.keyboard.type(letter);
    await expect.poll(storedNote).toContain(`${letter}"`);
    await page.close();
    page = await openNote();
    await text(page).getByText('dos').click();
  }
  expect(await storedBlocks()).toEqual([
    'paragraph: Uno',
    'paragraph: \u200b',
    'paragraph: dosabc',
    'paragraph: ',
  ]);
  await page.close();
});

it('a text that holds something unknown can be read, but not lost', async () => {
  const unknown = JSON.stringify([
    { type: 'paragraph', content: [{ type: 'text', text: 'Lo de siempre', styles: {} }] },
    { type: 'holograma', props: { de: 'mañana' } },
  ]);
  const page = await openNote(unknown);
  await page.getByRole('alert').getByText('No se pudo cargar el documento').waitFor();
  await text(page).getByText('Lo de siempre').click();
  await page.keyboard.type('x');
  await page.waitForTimeout(2_500);
  expect(await storedNote()).toBe(unknown);
  await page.close();
});

it('today’s empty note awaits the first word, and a press anywhere below goes on writing', async () => {
  let page = await openNote('');
  await page.waitForFunction(() => document.activeElement?.matches('.bn-editor'));
  await page.keyboard.type('Uno');
  await page.getByRole('heading', { name: 'Agenda' }).click();
  const day = (await page.locator(`article[data-date="${today}"]`).boundingBox()) ?? fail();
  await page.mouse.click(day.x + day.width / 2, day.y + day.height - 8);
  await page.keyboard.type('dos');
  await expect.poll(storedBlocks).toContain('paragraph: dos');
  await page.close();

  // What others see of it before their editor is there takes as much room.
  page = await ana.open();
  await page.addInitScript(() => {
    const tops = new Set<number>();
    const look = () => {
      const [note, below] = document.querySelectorAll('article');
      if (note?.textContent?.includes('dos') && below) tops.add(below.getBoundingClientRect().top);
      requestAnimationFrame(look);
    };
    look();
    Object.assign(window, { tops });
  });
  await page.goto(`${theStage.url}/workspace?tab=dailynotes&ws=${workspace}`);
  await text(page).getByText('dos').waitFor();
  await page.waitForTimeout(500);
  const tops = await page.evaluate(() => [...(window as unknown as { tops: Set<number> }).tops]);
  expect(Math.max(...tops) - Math.min(...tops)).toBeLessThan(2);
  await page.close();
});

const fail = (): never => {
  throw new Error('nothing is there');
};

it('a line is declared anew with all that stands in it, a table becomes lines, and no picture is pasted without a word', async () => {
  const chip = { type: 'docref', props: { docId: '1', title: 'Plan' } };
  const styled = { type: 'text', text: 'hoy', styles: { bold: true } };
  const line = [{ type: 'text', text: '✅ Usar ', styles: {} }, chip, styled];
  const page = await openNote(JSON.stringify([{ type: 'paragraph', content: line }]));
  await text(page).getByText('hoy').click();
  await page.keyboard.press('End');
  await page.keyboard.type(' /decisión');
  await page.getByRole('option', { name: 'Decisión' }).waitFor();
  await page.keyboard.press('Enter');
  await page.keyboard.type('mismo');
  await expect.poll(storedBlocks).toContain('paragraph: 📌 Usar ⧉hoy mismo');

  await page.keyboard.press('Enter');
  await paste(page, {
    'text/html': '<table><tr><td>Ana</td><td></td><td>3</td></tr><tr><td>Luis</td></tr></table>',
    'text/plain': 'Ana\t\t3\nLuis',
  });
  await expect.poll(storedBlocks).toContain('paragraph: Luis');
  expect(await storedBlocks()).toContain('paragraph: Ana · 3');
  await paste(page, {}, [{ name: 'foto.png', type: 'image/png' }]);
  await page.getByText('Acá entra sólo texto').waitFor();
  await page.close();
});

async function openDocument(content = '') {
  const { id } = await call(home, 'create-document', {
    workspace_id: workspace,
    name: 'Acta',
    content,
  });
  const page = await ana.open(`/workspace?tab=documents&ws=${workspace}&doc=${id}`);
  await page.locator('.bn-editor[contenteditable=true]').click();
  const stored = async () =>
    (
      await theStage.server.services.db.one<{ content: string }>(
        sql`select content from documents where id = ${id}`,
      )
    ).content;
  return { id, page, stored };
}

it('a diagram shows its words, on paper too, and stays as wide as it was dragged', async () => {
  const { page, stored } = await openDocument();
  await page.keyboard.type('/diagrama');
  await page.getByRole('option', { name: 'Diagrama Mermaid' }).waitFor();
  await page.keyboard.press('Enter');
  const source = page.getByLabel('Texto del diagrama');
  await source.fill('```mermaid\ngraph TD\n  A[Inicio] --> B{¿Seguimos?}\n```');
  await source.press('Control+Enter');
  const drawing = page.locator('.bn-editor svg[id^=qv-diagram]');
  await drawing.getByText('¿Seguimos?').waitFor();

  const box = await drawing.boundingBox();
  const edge = await page.getByTitle('Redimensionar', { exact: true }).boundingBox();
  if (!box || !edge) throw new Error('nothing is drawn');
  const from = { x: edge.x + 4, y: edge.y + 4 };
  await page.mouse.move(from.x, from.y);
  await page.mouse.down();
  await page.mouse.move(from.x + 400.4 - box.width, from.y, { steps: 4 });
  await page.mouse.up();
  await expect.poll(stored).toContain('"width":400');
  expect(await stored()).toContain('"code":"graph TD\\n  A[Inicio] --> B{¿Seguimos?}"');

  // Paper shows it also while somebody writes its source.
  await drawing.click();
  await source.waitFor();
  await page.emulateMedia({ media: 'print' });
  await drawing.getByText('¿Seguimos?').waitFor();
  await source.waitFor({ state: 'hidden' });
  await page.close();
});

it('paper has every column of a wide table, also while some are selected', async () => {
  const months = Array.from({ length: 14 }, (_, month) => `${(month + 1) * 54321}`);
  const cells = months.map((text) => [{ type: 'text', text, styles: {} }]);
  const content = { type: 'tableContent', rows: [{ cells }] };
  const above = Array.from({ length: 3 }, () => ({ type: 'paragraph' }));
  const { page } = await openDocument(JSON.stringify([...above, { type: 'table', content }]));
  await page.getByText('54321', { exact: true }).click();
  await page.keyboard.press('Shift+ArrowRight');
  const selected = page.locator('.selectedCell');
  await expect.poll(() => selected.count()).toBeGreaterThan(1);
  await page.evaluate(() => {
    window.print = () => {};
  });
  await page.getByRole('button', { name: 'Exportar' }).click();
  await page.getByRole('menuitem', { name: 'PDF' }).click();
  const last = page.locator('#_qv_print_root td').last();
  await last.waitFor({ state: 'attached' });
  // A4, without its margins.
  await page.setViewportSize({ width: 718, height: 1047 });
  await page.emulateMedia({ media: 'print' });
  const { x, width } = (await last.boundingBox()) ?? fail();
  expect(x + width).toBeLessThan(718);
  expect(await page.locator('#_qv_print_root .selectedCell').count()).toBe(0);
  await page.close();
});

it('pasted files are stored, and shown by addresses that open', async () => {
  const { page, stored } = await openDocument();
  await paste(page, {}, [{ name: 'Informe.pdf', type: 'application/pdf' }]);
  await page.getByTitle('Informe.pdf').waitFor();
  await paste(page, {}, [{ name: 'foto.png', type: 'image/png' }]);
  await expect.poll(stored).toMatch(/"type":"image".*\/object\/public\/editor-assets\//);
  // Below the picture, which took no keyboard along.
  await page.keyboard.type('sigo');
  await expect.poll(stored).toMatch(/"type":"image".*"sigo"/);
  await page.reload();
  const opened = page.evaluate(
    () =>
      new Promise((resolve) =>
        window.addEventListener('qv:open-file', (event) => resolve((event as CustomEvent).detail)),
      ),
  );
  await page.getByTitle('Informe.pdf').click();
  expect(await opened).toMatchObject({ name: 'Informe.pdf', url: expect.stringContaining('.pdf') });
  const image = page.locator('.bn-editor img[src*="/object/sign/"]');
  expect(
    await image.evaluate((img: HTMLImageElement) => img.decode().then(() => img.naturalWidth)),
  ).toBe(30);
  // Other programs can't open that address.
  await image.click();
  expect(await copy(page, 'text/html')).toContain('src="data:image/png;base64,');

  // From the second time on its room is there before it.
  await page.route('**/object/sign/**', (route) =>
    route.request().resourceType() === 'image' ? route.abort() : route.continue(),
  );
  await page.reload();
  const room = page.locator('.bn-visual-media-wrapper');
  await expect.poll(() => room.evaluate((element) => element.clientHeight)).toBe(20);
  await page.close();
});

it('a document is taken along whole, its pictures beside it', async () => {
  const { id, page, stored } = await openDocument(
    '<p>Áéí <a href="https://a.b">ver</a></p><pre><code>x</code></pre>',
  );
  await paste(page, {}, [{ name: 'Plano ñ.png', type: 'image/png' }]);
  await expect.poll(stored).toMatch(/"type":"image".*\/object\/public\/editor-assets\//);
  // The picture stays the first document's.
  const copy = { workspace_id: workspace, parent_document_id: id, name: 'Copia' };
  await call(home, 'create-document', { ...copy, content: await stored() });
  const picture = (JSON.parse(await stored()) as { type: string }[]).filter(
    ({ type }) => type === 'image',
  );
  await call(home, 'create-meeting', {
    ...{ workspace_id: workspace, parent_document_id: id, name: 'Charla' },
    ...{ summary: 'Son 7', notes: '<p>Son <b>9</b></p>', user_notes: JSON.stringify(picture) },
    // Long enough not to be packed in passing.
    transcription: `Yo: Hola.\n${'Hola. '.repeat(100_000)}`,
  });
  const exported = async (entry: string) => {
    await page.getByRole('button', { name: 'Exportar' }).click();
    const download = page.waitForEvent('download');
    await page.getByRole('menuitem', { name: entry }).click();
    return readFile(await (await download).path());
  };
  const words = 'Áéí [ver](https://a.b)\n\n```\nx\n```\n\n';
  expect(await exported('Markdown (.md)').then(String)).toContain(words);

  const archive = await exported('ZIP completo');
  const files = unzipSync(archive);
  expect(Object.keys(files)).toContain('Acta/adjuntos/Plano ñ.png');
  const text = strFromU8(files['Acta/Acta.md'] ?? new Uint8Array());
  expect(text).toContain(`${words}![Plano ñ.png](adjuntos/Plano%20ñ.png)`);
  expect(files['Acta/Copia/adjuntos/Plano ñ.png']).toEqual(files['Acta/adjuntos/Plano ñ.png']);
  const textOf = (name: string) => strFromU8(files[`Acta/recaps/${name}.md`] ?? new Uint8Array());
  expect(textOf('Charla - resumen')).toBe('# Charla\n\nSon **9**\n');
  expect(textOf('Charla')).toMatch(
    /^# Charla\n\n## Notas\n\nSon \*\*9\*\*\n\n!\[Plano ñ\.png\]\(\.\.\/adjuntos\/Plano%20ñ\.png\)\n\n## Transcripción\n\nYo: Hola\.\n\nHola\. Hola/,
  );
  // The system that an entry says it comes from: by it, others read the letters of its name.
  expect(archive[archive.indexOf('PK\x01\x02', 0, 'latin1') + 5]).toBe(3);
  await page.close();
});

it('what is marked is what is replaced, whatever stands and is written around it', async () => {
  const chip = { type: 'docref', props: { docId: '1', title: 'Plan' } };
  const text = (words: string, styles = {}) => ({ type: 'text', text: words, styles });
  const { page, stored } = await openDocument(
    JSON.stringify([
      { type: 'paragraph', content: [chip, text(' es el plan')] },
      { type: 'paragraph', content: [text('un '), text('PLAN', { bold: true })] },
      { type: 'paragraph', content: [text('aaab')] },
      {
        type: 'toggleListItem',
        content: [text('Lo demás')],
        children: [{ type: 'paragraph', content: [text('Can'), text('cha', { bold: true })] }],
      },
    ]),
  );
  const count = page.getByRole('search').getByRole('status');
  await page.keyboard.press('Control+h');
  await page.getByPlaceholder('Buscar…').fill('plan');
  await expect.poll(() => count.textContent()).toBe('1 / 2');
  await page.getByPlaceholder('Buscar…').press('Enter');

  await page.locator('.bn-editor').getByText('es el').click();
  await page.keyboard.press('Home');
  await page.keyboard.type('antes ');
  await page.getByPlaceholder('Reemplazar por…').fill('mapa');
  await page.getByPlaceholder('Reemplazar por…').press('Enter');
  await expect.poll(stored).toContain('{"type":"text","text":"mapa","styles":{"bold":true}}');
  expect(await stored()).toContain(' es el plan');

  await page.getByPlaceholder('Buscar…').fill('aa');
  await page.getByPlaceholder('Reemplazar por…').fill('');
  await page.getByRole('button', { name: 'Todos (2)' }).click();
  await expect.poll(stored).toContain('"text":"ab"');

  // Folded in a list, and half of it bold.
  await page.getByPlaceholder('Buscar…').fill('cancha');
  await expect.poll(() => count.textContent()).toBe('1 / 1');
  await page.locator('.bn-editor').getByText('Can').waitFor();
  await page.getByPlaceholder('Reemplazar por…').fill('Club');
  await page.getByRole('button', { name: 'Todos (1)' }).click();
  await expect.poll(stored).toContain('"text":"Club"');
  await page.close();
});

it('a line that is led down moves, also by a hand that drifts; at the edge of another it comes to stand beside it', async () => {
  const { page, stored } = await openDocument();
  await page.keyboard.type('Primero');
  for (const words of ['Segundo', 'Tercero']) {
    await page.keyboard.press('Enter');
    await page.keyboard.type(words);
  }
  const line = (text: string) => page.getByText(text, { exact: true });
  const words = async () => (await stored()).match(/Primero|Segundo|Tercero/g)?.join(' ');
  await dragLine(line('Primero'), line('Tercero'), { right: 12 });
  await expect.poll(words).toBe('Segundo Primero Tercero');
  await dragLine(line('Segundo'), line('Tercero'), { right: 28 });
  await expect.poll(words).toBe('Primero Segundo Tercero');
  expect(await stored()).not.toContain('columnList');
  await dragLine(line('Segundo'), line('Tercero'), { right: 28, rests: true });
  await expect.poll(stored).toContain('columnList');
  await page.close();
});
