import { readFile } from 'node:fs/promises';
import type { Page } from 'playwright-core';
import { beforeAll, expect, test } from 'vitest';
import { type SqlText, sql } from '../server/database/sql';
import { call } from './calls';
import { stage } from './harness';
import { signIn } from './people';
import { makeTwoColleagues } from './workspaceScreen';

const theStage = stage();

beforeAll(async () => void (await makeTwoColleagues(theStage)));

const openBoard = async (page: Page, name: string) => {
  await page.goto(`${theStage.url}/workspace?tab=canvas`);
  await page.getByRole('complementary', { name: 'Canvas' }).getByText(name).click();
  await page.locator('.excalidraw canvas').first().waitFor();
};

const draw = async (page: Page, tool: string, [x, y]: [number, number]) => {
  const box = await page.locator('.qv-canvas-editor').boundingBox();
  if (!box) throw new Error('No board');
  await page.keyboard.press(tool);
  await page.mouse.move(box.x + x, box.y + y);
  await page.mouse.down();
  await page.mouse.move(box.x + x + 40, box.y + y + 20);
  await page.mouse.move(box.x + x + 120, box.y + y + 60);
  await page.mouse.up();
};

/** Whether there is ink around a place of the board. */
const isDrawnAt = (page: Page, [x, y]: [number, number]) =>
  page.evaluate(
    ([left = 0, top = 0]) => {
      const surface = document.querySelector<HTMLCanvasElement>('.excalidraw canvas.static');
      const { data } = surface?.getContext('2d')?.getImageData(left, top, 60, 60) ?? { data: [] };
      return data.some((value, index) => index % 4 === 0 && value < 60);
    },
    [x - 30, y - 30],
  );

const stored = async (id: number) => {
  const { db } = theStage.server.services;
  const { content } = await db.one<{ content: { elements: Record<string, unknown>[] } | null }>(
    sql`select content from canvases where id = ${id}`,
  );
  return content?.elements ?? [];
};
const kinds = async (id: number) => (await stored(id)).map(({ type }) => type).sort();

async function makeBoard(name: string): Promise<number> {
  const { id } = await theStage.server.services.db.one<{ id: number }>(
    sql`insert into canvases (workspace_id, name) select id, ${name} from workspaces returning id`,
  );
  return id;
}

test('two people draw on one board, one of them without a connection for a while', async () => {
  const id = await makeBoard('Mapa');
  const [ofAna, ofBeto] = [await theStage.profile(), await theStage.profile()];
  const [ana, beto] = [
    await signIn(ofAna, 'ana@example.com'),
    await signIn(ofBeto, 'beto@example.com'),
  ];
  for (const page of [ana, beto]) await openBoard(page, 'Mapa');
  await draw(ana, 'r', [350, 150]);
  await expect.poll(() => kinds(id)).toEqual(['rectangle']);

  await ofBeto.setOffline(true);
  await draw(ana, 'o', [550, 150]);
  await draw(beto, 'd', [350, 350]);
  await expect.poll(() => kinds(id)).toEqual(['ellipse', 'rectangle']);
  await ofBeto.setOffline(false);
  await expect.poll(() => kinds(id)).toEqual(['diamond', 'ellipse', 'rectangle']);
  await expect.poll(() => isDrawnAt(ana, [410, 350])).toBe(true);
  await expect.poll(() => isDrawnAt(beto, [610, 150])).toBe(true);
});

test('notes one after another by the keyboard, with the colour and size of notes', async () => {
  const id = await makeBoard('Ideas');
  const page = await signIn(await theStage.profile(), 'ana@example.com');
  await openBoard(page, 'Ideas');
  await page.getByRole('button', { name: /^Nota adhesiva/ }).click();
  const box = await page.locator('.qv-canvas-editor').boundingBox();
  await page.mouse.click((box?.x ?? 0) + 250, (box?.y ?? 0) + 200);
  await page.keyboard.type('uno');
  await page.keyboard.press('Tab');
  await page.keyboard.type('dos');
  await page.keyboard.press('Shift+Tab');
  await page.keyboard.type('tres');
  await page.keyboard.press('Escape');
  await page.locator('.excalidraw-container:focus').waitFor();
  await page.keyboard.press('Escape');
  // Now Tab leads on, to where Enter puts one without a pointer.
  await page.keyboard.press('Tab');
  await expect
    .poll(() => page.evaluate(() => document.activeElement?.getAttribute('aria-label')))
    .toBe('Menú del canvas');
  await page.getByRole('button', { name: /^Nota adhesiva/ }).press('Enter');
  await page.keyboard.press('Enter');
  await page.getByRole('textbox', { name: 'Texto', exact: true }).waitFor();
  await page.keyboard.type('cuatro');
  await page.keyboard.press('Escape');
  const texts = async () => (await stored(id)).filter(({ type }) => type === 'text');
  await expect
    .poll(async () => (await texts()).map(({ text }) => text))
    .toEqual(['uno', 'dos', 'tres', 'cuatro']);
  expect(await texts()).toMatchObject(Array(4).fill({ strokeColor: '#1a1a1a', fontSize: 20 }));
});

test('a board that is open in a tab of the documents opens in its own section, and a diagram lands where it is dropped', async () => {
  const { db } = theStage.server.services;
  const { id } = await db.one<{ id: number }>(sql`
    with folder as (
      insert into documents (workspace_id, name) select id, 'Casa' from workspaces returning *)
    insert into canvases (workspace_id, name, parent_document_id)
    select workspace_id, 'Plano', id from folder returning id`);
  const profile = await theStage.profile({ permissions: ['clipboard-read', 'clipboard-write'] });
  // So that it downloads what is exported, and asks for no place.
  await profile.addInitScript(() => Reflect.deleteProperty(window, 'showOpenFilePicker'));
  const page = await signIn(profile, 'ana@example.com');
  await page.goto(`${theStage.url}/workspace?tab=docs`);
  await page.getByRole('treeitem', { name: 'Casa' }).locator('[data-expander]').click();
  await page.getByRole('treeitem', { name: 'Plano' }).click();
  await page.locator('.excalidraw canvas').first().waitFor();
  await page.evaluate(() =>
    window.dispatchEvent(new CustomEvent('qv:ir-a-seccion', { detail: { seccion: 'canvas' } })),
  );
  await page.getByRole('complementary', { name: 'Canvas' }).getByText('Plano').click();
  const board = page.locator('.qv-canvas-editor').filter({ visible: true });
  await board.locator('.excalidraw canvas').first().waitFor();

  const dataTransfer = await page.evaluateHandle(() => {
    const transfer = new DataTransfer();
    const diagram = 'classDiagram\n  Casa <|-- Torre\n  Casa : +abrir()';
    transfer.items.add(new File([diagram], 'casas.mmd'));
    return transfer;
  });
  const box = await board.boundingBox();
  const at = { clientX: (box?.x ?? 0) + 350, clientY: (box?.y ?? 0) + 250 };
  await board.locator('.excalidraw').dispatchEvent('drop', { dataTransfer, ...at });
  await expect
    .poll(async () => (await stored(id))[0])
    .toMatchObject({ type: 'rectangle', x: 350, y: 250 });

  // The card of a stored file shows the file.
  const { workspace_id } = await db.one<{ workspace_id: string }>(
    sql`select workspace_id from canvases where id = ${id}`,
  );
  await page.evaluate(async (path) => {
    const headers = {
      authorization: `Bearer ${localStorage.getItem('authToken')}`,
      'content-type': 'text/plain',
    };
    const object = `/storage/v1/object/editor-assets/${path}`;
    await fetch(object, { method: 'POST', headers, body: 'Tres ladrillos' });
    const url = `${location.origin}/storage/v1/object/public/editor-assets/${path}`;
    const ref = { refType: 'file', id: url, title: 'lista.txt', url, mime: 'text/plain' };
    for (const board of document.querySelectorAll('.qv-canvas-editor')) {
      const isShown = board.getBoundingClientRect().width > 0;
      if (isShown)
        board.dispatchEvent(new CustomEvent('qv-canvas-insert-ref', { detail: { ref } }));
    }
  }, `${workspace_id}/${crypto.randomUUID()}.txt`);
  const opened = page.waitForEvent('popup');
  await board.getByRole('button', { name: 'Abrir', exact: true }).click();
  await (await opened).getByText('Tres ladrillos').waitFor();

  // In a picture of the board it has its name, and no address.
  for (const keys of ['Escape', 'Control+Shift+E']) {
    await board.locator('.excalidraw-container').press(keys);
  }
  const saved = page.waitForEvent('download');
  await page.getByRole('button', { name: 'Exportar a SVG' }).click();
  expect((await saved).suggestedFilename()).toBe('Plano.svg');
  const picture = await readFile(await (await saved).path(), 'utf8');
  expect(picture).toContain('lista.txt');
  expect(picture).not.toContain('.invalid');
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: 'Exportar a SVG' }).waitFor({ state: 'detached' });

  // Pressed in its middle it is still a shape, which has a menu and is dragged.
  const card = board.locator('.excalidraw__embeddable-container').first();
  const middle = async () => {
    const { x, y, width, height } = (await card.boundingBox()) ?? {
      x: 0,
      y: 0,
      width: 0,
      height: 0,
    };
    return [x + width / 2, y + height / 2] as const;
  };
  const [x, y] = await middle();
  await page.mouse.click(x, y);
  // The drawing component begins to use what is embedded a moment later.
  await page.waitForTimeout(200);
  await page.mouse.click(x, y, { button: 'right' });
  await page.getByText('Poner lo seleccionado en un marco').waitFor();
  await page.getByText('Copiar al portapapeles como SVG').click();
  const copied = () => page.evaluate(() => navigator.clipboard.readText());
  await expect.poll(copied).toContain('lista.txt');
  await page.mouse.move(x, y);
  await page.mouse.down();
  await page.mouse.move(x + 100, y + 50, { steps: 5 });
  await page.mouse.up();
  expect((await middle())[0]).toBeGreaterThan(x + 50);
});

test('two write in one note, and move it meanwhile, and each word stays', async () => {
  const id = await makeBoard('Retro');
  const open = async (email: string) => {
    const page = await signIn(await theStage.profile(), email);
    await openBoard(page, 'Retro');
    return page;
  };
  const [ana, beto] = [await open('ana@example.com'), await open('beto@example.com')];
  const box = await ana.locator('.qv-canvas-editor').boundingBox();
  const at = (x: number, y: number) => [(box?.x ?? 0) + x, (box?.y ?? 0) + y] as const;
  await ana.getByRole('button', { name: /^Nota adhesiva/ }).click();
  await ana.mouse.click(...at(300, 200));
  await ana.keyboard.type('lunes');
  await expect.poll(() => isDrawnAt(beto, [300, 200])).toBe(true);

  await beto.mouse.move(...at(230, 130));
  await beto.mouse.down();
  for (let step = 1; step <= 5; step++) {
    await beto.mouse.move(...at(230 + 40 * step, 130 + 10 * step), { steps: 10 });
    await ana.keyboard.type(` a${step}`);
  }
  await ana.keyboard.press('Escape');
  await beto.mouse.move(...at(440, 190));
  await beto.mouse.up();
  const words = async () => {
    const there = (await stored(id)).filter(({ isDeleted }) => !isDeleted);
    return there.length === 2 && String(there.find(({ type }) => type === 'text')?.originalText);
  };
  const ofAna = 'lunes a1 a2 a3 a4 a5';
  await expect.poll(words).toBe(ofAna);

  const field = (page: Page) => page.getByRole('textbox', { name: 'Texto', exact: true });
  for (const page of [ana, beto]) {
    await page.mouse.dblclick(...at(510, 260));
    await field(page).press(page === ana ? 'Control+Home' : 'Control+End');
  }
  for (let step = 1; step <= 5; step++) {
    await Promise.all([ana.keyboard.type(`${step} `), beto.keyboard.type(` b${step}`)]);
  }
  const all = `1 2 3 4 5 ${ofAna} b1 b2 b3 b4 b5`;
  for (const page of [ana, beto]) await expect.poll(() => field(page).inputValue()).toBe(all);
  for (const page of [ana, beto]) await page.keyboard.press('Escape');
  await expect.poll(words).toBe(all);
  await ana.keyboard.press('Control+z');
  await expect.poll(words).toBe(all.replace('1 2 3 4 5 ', ''));
  await ana.keyboard.press('Control+Shift+z');
  await expect.poll(words).toBe(all);

  // Whoever writes in a note keeps it, though a colleague deletes it.
  await ana.mouse.dblclick(...at(510, 260));
  await field(ana).press('Control+Home');
  await beto.mouse.click(...at(430, 180));
  await beto.keyboard.press('Delete');
  await ana.keyboard.type('0 ');
  await ana.keyboard.press('Escape');
  await expect.poll(words).toBe(`0 ${all}`);

  // The first words of a shape that a colleague drags on and on stand in it.
  await ana.keyboard.press('Escape');
  await draw(ana, 'r', [250, 400]);
  await expect.poll(() => isDrawnAt(beto, [250, 430])).toBe(true);
  await beto.mouse.move(...at(270, 410));
  await beto.mouse.down();
  const write = async () => {
    await ana.mouse.dblclick(...at(330, 430));
    await ana.keyboard.type('martes', { delay: 50 });
    await ana.keyboard.press('Escape');
  };
  const [isWritten] = [write().then(() => true)];
  for (let step = 1; !(await Promise.race([isWritten, false])); step++) {
    await beto.mouse.move(...at(270 + step, 410));
  }
  await beto.mouse.move(...at(530, 410), { steps: 10 });
  await beto.mouse.up();
  const apart = async () => {
    const there = await stored(id);
    const text = there.find(({ originalText }) => originalText === 'martes');
    const shape = there.find((one) => text && one.id === text.containerId);
    const middle = ({ x, width }: Record<string, unknown>) => Number(x) + Number(width) / 2;
    return text && shape && [middle(text) - middle(shape), Number(shape.x) > 450];
  };
  await expect.poll(apart).toEqual([expect.closeTo(0, 0), true]);
});

test('nobody draws on in the trash, and what was drawn since is there once the board is back', async () => {
  const { db } = theStage.server.services;
  const id = await makeBoard('Viejo');
  const page = await signIn(await theStage.profile(), 'ana@example.com');
  await openBoard(page, 'Viejo');
  const putAway = (deleted_at: SqlText) =>
    db.run(sql`update canvases set deleted_at = ${deleted_at} where id = ${id}`);
  await putAway(sql`now()`);
  await draw(page, 'o', [350, 350]);
  const notice = page.getByText('Este canvas ya no está');
  await notice.waitFor();
  // What was drawn before is sent again and again.
  const refused = page.waitForResponse('**/update-canvas');
  await page.evaluate(() => window.dispatchEvent(new Event('online')));
  await refused;
  await draw(page, 'r', [500, 350]);
  await putAway(sql`null`);
  await page.evaluate(() => window.dispatchEvent(new Event('online')));
  await expect.poll(() => kinds(id)).toEqual(['ellipse']);
  await notice.waitFor({ state: 'detached' });
});

test('who draws on a board that goes to a workspace of others is told, and stops', async () => {
  const { db } = theStage.server.services;
  const ana = await signIn(await theStage.profile(), 'ana@example.com');
  const { id: own } = await call<{ id: string }>(ana, 'create-workspace', { name: 'Casa' });
  const { id: workspace_id } = await db.one<{ id: string }>(
    sql`select id from workspaces where name = 'Norte'`,
  );
  const { id: folder } = await call(ana, 'create-document', { workspace_id, name: 'Obra' });
  const inside = { workspace_id, name: 'Planta', parent_document_id: folder };
  const { id } = await call(ana, 'create-canvas', inside);

  const beto = await signIn(await theStage.profile(), 'beto@example.com');
  await openBoard(beto, 'Planta');
  await draw(beto, 'r', [350, 150]);
  await expect.poll(() => kinds(id)).toEqual(['rectangle']);
  await draw(beto, 'r', [500, 150]);
  await call(ana, 'move-to-workspace', { tipo: 'document', id: folder, workspace_id: own });
  const notice = beto.getByText('Este canvas ya no está');
  await notice.waitFor();
  expect(await kinds(id)).toEqual(['rectangle']);
});

test('the palette opens over a board, too', async () => {
  await makeBoard('Atajos');
  const page = await signIn(await theStage.profile(), 'ana@example.com');
  await openBoard(page, 'Atajos');
  await draw(page, 'r', [350, 150]);
  await page.keyboard.press('Control+k');
  await page.getByRole('dialog').getByRole('combobox').waitFor();
});

test('connectors hold on to shapes, pictures lie side by side, and keys go on after a press on a control', async () => {
  const id = await makeBoard('Flujo');
  const page = await signIn(await theStage.profile(), 'ana@example.com');
  await openBoard(page, 'Flujo');
  const box = await page.locator('.qv-canvas-editor').boundingBox();
  const at = (x: number, y: number) => [(box?.x ?? 0) + x, (box?.y ?? 0) + y] as const;
  const drag = async (from: [number, number], to: [number, number]) => {
    await page.mouse.move(...at(...from));
    await page.mouse.down();
    await page.mouse.move(...at(...to), { steps: 8 });
    await page.mouse.up();
  };
  const connectors = async () => (await stored(id)).filter(({ type }) => type === 'arrow');
  await draw(page, 'r', [200, 150]);
  await draw(page, 'r', [500, 300]);
  // Into the open, and from there to the upper edge of the other shape.
  await page.keyboard.press('a');
  await drag([322, 180], [440, 260]);
  await drag([440, 260], [560, 304]);
  const ends = (start: number[], end: number[]) => [
    { startBinding: { fixedPoint: start }, endBinding: { fixedPoint: end } },
  ];
  await expect.poll(connectors).toMatchObject(ends([1, 0.5], [0.5, 0]));
  await page.keyboard.press('Delete');
  // From one middle to the other.
  await page.keyboard.press('a');
  await drag([260, 180], [560, 330]);
  await expect
    .poll(async () => (await connectors()).filter(({ isDeleted }) => !isDeleted))
    .toMatchObject([{ ...ends([1, 0.5], [0, 0.5])[0], width: 180 }]);

  // Straight, and with right angles again.
  await page.getByRole('button', { name: 'Tipo de conector' }).click();
  for (const [kind, points] of [
    ['Recto', 2],
    ['Ortogonal (90°)', 4],
  ] as const) {
    await page.getByRole('button', { name: kind }).click();
    await page.waitForTimeout(100);
    // Saves what is drawn.
    await page.evaluate(() => window.dispatchEvent(new Event('online')));
    await expect
      .poll(async () => (await connectors()).find(({ isDeleted }) => !isDeleted)?.points)
      .toHaveLength(points);
  }

  await page.getByRole('button', { name: 'Puntas de flecha' }).click();
  await page.keyboard.press('Delete');
  await page.getByRole('button', { name: 'Puntas de flecha' }).waitFor({ state: 'detached' });

  // The menu of the right button is whole, and nothing lies over it.
  for (const entry of ['Enviar atrás', 'Borrar']) {
    await page.mouse.click(...at(505, 355), { button: 'right' });
    await page.getByRole('button', { name: entry }).click();
  }
  await expect
    .poll(async () => (await stored(id)).filter(({ isDeleted }) => !isDeleted).length)
    .toBe(1);

  const dataTransfer = await page.evaluateHandle(async () => {
    const transfer = new DataTransfer();
    const canvas = document.createElement('canvas');
    [canvas.width, canvas.height] = [100, 50];
    for (const type of ['image/png', 'image/jpeg']) {
      const picture = await new Promise<Blob | null>((done) => canvas.toBlob(done, type));
      transfer.items.add(new File([picture ?? ''], 'foto', { type }));
    }
    return transfer;
  });
  const [clientX, clientY] = at(300, 400);
  await page
    .locator('.qv-canvas-editor .excalidraw')
    .dispatchEvent('drop', { dataTransfer, clientX, clientY });
  await expect
    .poll(async () => (await stored(id)).flatMap(({ type, x }) => (type === 'image' ? [x] : [])))
    .toEqual([250, 370]);
});

test('what is copied from a web page is pasted with its pictures, which follow where the board is opened next', async () => {
  const id = await makeBoard('Recortes');
  const page = await signIn(await theStage.profile(), 'ana@example.com');
  await openBoard(page, 'Recortes');
  await page.mouse.move(900, 300);
  await page.evaluate(() => {
    const canvas = document.createElement('canvas');
    [canvas.width, canvas.height] = [60, 40];
    const clipboardData = new DataTransfer();
    clipboardData.setData('text/plain', 'El puente\n\n![foto](https://a.b/foto.png)');
    clipboardData.setData('text/html', `<p>El puente <img src="${canvas.toDataURL()}"></p>`);
    const paste = new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true });
    document.querySelector('.excalidraw-container')?.dispatchEvent(paste);
  });
  const pasted = async () => {
    const there = await stored(id);
    const words = there.find(({ originalText }) => originalText === 'El puente');
    const picture = there.find(({ type, width }) => type === 'image' && width === 60);
    return words && picture && [picture.x === words.x, Number(picture.y) > Number(words.y)];
  };
  await expect.poll(pasted).toEqual([true, true]);

  // Elsewhere the pictures follow once the board is open.
  const beto = await signIn(await theStage.profile(), 'beto@example.com');
  const followed = beto.waitForResponse(/get-canvas\?.*pictures=\w/);
  await openBoard(beto, 'Recortes');
  const { data } = await (await followed).json();
  expect(Object.keys(data.content.files)).toHaveLength(1);
});
