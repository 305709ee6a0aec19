import type { Locator, Page } from 'playwright-core';
import { beforeAll, expect, test } from 'vitest';
import { sql } from '../server/database/sql';
import { type Profile, stage } from './harness';
import { lines } from './openText';
import { signIn } from './people';
import { makeTwoColleagues } from './workspaceScreen';

const theStage = stage();
let ana: Profile;

const PHONE = {
  userAgent:
    'Mozilla/5.0 (iPhone; CPU iPhone OS 18_0 like Mac OS X) AppleWebKit/605.1.15 (KHTML, like Gecko) Version/18.0 Mobile/15E148 Safari/604.1',
  viewport: { width: 390, height: 844 },
  isMobile: true,
  hasTouch: true,
};

beforeAll(async () => {
  const workspace = await makeTwoColleagues(theStage);
  await theStage.server.services.db.run(sql`
    insert into documents (workspace_id, name, content, created_by)
    select ${workspace}, 'Plan de marzo', '<p>Vender más</p><p>Gastar menos</p><p>Ahorrar</p>', id from users
    where email = 'ana@example.com'`);
  ana = await theStage.profile(PHONE);
  await signIn(ana, 'ana@example.com');
}, 60_000);

test('on a phone the sections are under the thumb, and nothing scrolls sideways', async () => {
  const page = await ana.open('/workspace?tab=tasks');
  const isWide = () =>
    page.evaluate(() => document.documentElement.scrollWidth > window.innerWidth);
  const tabs = page.getByRole('navigation', { name: 'Quorvanelle' });
  await tabs.getByRole('button', { name: 'Docs' }).tap();
  await page.getByRole('button', { name: 'Recaps', exact: true }).tap();
  await expect.poll(() => new URL(page.url()).searchParams.get('tab')).toBe('transcriber');
  expect(await isWide()).toBe(false);
  for (const name of ['Diario', 'Tareas', 'Momentum', 'Calendario']) {
    await tabs.getByRole('button', { name }).tap();
    expect(await isWide()).toBe(false);
  }
});

test('what is open has the whole phone, until Back or its own button leads to the list', async () => {
  const page = await ana.open('/workspace?tab=docs');
  const tabs = page.getByRole('navigation', { name: 'Quorvanelle' });
  const item = page.getByRole('treeitem', { name: 'Plan de marzo' });
  for (const back of [
    () => page.goBack(),
    () => page.getByRole('button', { name: 'Expandir Docs' }).tap(),
  ]) {
    await item.tap();
    await page.getByText('Vender más').waitFor();
    await tabs.waitFor({ state: 'hidden' });
    await back();
    await tabs.waitFor();
    expect(await item.isVisible()).toBe(true);
  }
  // Nor is what was open the last time a step that Back would lead to.
  const steps = () => page.evaluate(() => history.length);
  const before = await steps();
  await page.reload();
  await item.waitFor();
  expect(await steps()).toBe(before);
  // Nor does anything new go into it.
  await page.getByRole('button', { name: 'Nuevo' }).tap();
  await page.getByRole('menuitem', { name: 'Documento' }).tap();
  await tabs.waitFor({ state: 'hidden' });
});

test('Back closes what is in front, and a board else stays open when its page is loaded anew', async () => {
  await theStage.server.services.db.run(
    sql`insert into canvases (workspace_id, name) select id, 'Mapa de marzo' from workspaces`,
  );
  const page = await ana.open('/workspace?tab=tasks');
  const tabs = page.getByRole('navigation', { name: 'Quorvanelle' });
  await tabs.getByRole('button', { name: 'Docs' }).tap();
  await page.getByRole('button', { name: 'Files', exact: true }).tap();
  const panel = page.getByRole('button', { name: 'Expandir Files' });
  await panel.tap();
  await panel.waitFor({ state: 'hidden' });
  await page.evaluate(() => history.back());
  await panel.waitFor();
  await page.getByRole('button', { name: 'Canvas', exact: true }).tap();
  const board = page.locator('.excalidraw canvas').last();
  const back = page.getByRole('button', { name: 'Volver al listado' });
  const item = page.getByRole('button', { name: 'Mapa de marzo' });
  await item.waitFor();
  // What opens at once came with its section, and leads back out of it.
  await page.waitForTimeout(1600);
  await item.tap();
  await board.waitFor();
  // Back is the phone's own way to close what is in front.
  await page.getByRole('button', { name: 'Eliminar canvas' }).tap();
  await page.getByRole('dialog').waitFor();
  await page.evaluate(() => history.back());
  await page.getByRole('dialog').waitFor({ state: 'hidden' });
  expect(await board.isVisible()).toBe(true);
  await page.evaluate(() => history.back());
  await item.tap();
  await board.waitFor();
  await page.reload();
  await board.waitFor();

  await page.route('**/get-canvas?*', (route) => route.fulfill({ status: 404, json: {} }));
  await page.reload();
  await page.getByText('No pudimos abrir este canvas').waitFor();
  await back.tap();
  await page.getByPlaceholder('Buscar canvas…').waitFor();
  await page.reload();
  await page.getByPlaceholder('Buscar canvas…').waitFor();
  expect(await back.isVisible()).toBe(false);
  await page.close();
});

test('Back closes a dialog on the first screen, too, and asks before what was written there is lost', async () => {
  const page = await ana.open('/workspace?tab=tasks');
  const newTask = page.getByRole('button', { name: 'Nueva tarea' }).first();
  await newTask.tap();
  const editor = page.getByRole('dialog', { name: 'Nueva tarea' });
  await editor.getByRole('textbox').first().fill('Pintar');
  await page.evaluate(() => history.back());
  await page.getByRole('button', { name: 'Descartarlo' }).tap();
  await editor.waitFor({ state: 'hidden' });
  await newTask.waitFor();
  // With nothing in front it leads out of there.
  await page.evaluate(() => history.back());
  await page.waitForURL('about:blank');
  await page.close();
});

test('Back closes the menus of a text, which stays open', async () => {
  const page = await ana.open('/workspace?tab=docs');
  await page.getByRole('treeitem', { name: 'Plan de marzo' }).tap();
  const line = page.getByText('Vender más');
  await line.tap();
  const back = () => page.evaluate(() => history.back());
  await page.getByRole('button', { name: 'Abrir menú de bloque' }).tap();
  await page.getByRole('menuitem', { name: 'Eliminar' }).waitFor();
  await back();
  await page.getByRole('menuitem', { name: 'Eliminar' }).waitFor({ state: 'hidden' });
  await line.tap();
  await page.keyboard.press('End');
  await page.keyboard.type(' /');
  await page.getByRole('listbox').waitFor();
  await back();
  await page.getByRole('listbox').waitFor({ state: 'hidden' });
  await page.keyboard.press('Backspace');
  await page.keyboard.press('Backspace');
  expect(await line.isVisible()).toBe(true);
  await page.close();
});

test('Back leads from one day to all, and closes what lies beside those of the calendar', async () => {
  const page = await ana.open('/workspace?tab=dailynotes');
  const alone = page.getByRole('button', { name: 'Ver sólo este día' }).first();
  await alone.tap();
  await alone.waitFor({ state: 'hidden' });
  await page.evaluate(() => history.back());
  await alone.waitFor();
  await page.getByRole('button', { name: 'Calendario', exact: true }).tap();
  const panel = page.getByRole('button', { name: 'Expandir Calendario' });
  for (const name of ['Expandir Calendario', 'Planificador']) {
    await page.getByRole('button', { name }).tap();
    await panel.waitFor({ state: 'hidden' });
    await page.evaluate(() => history.back());
    await panel.waitFor();
  }
  await page.close();
});

test('a list says that it is searched, or of which folder it is, where its panel is out of sight', async () => {
  const page = await ana.open('/workspace?tab=transcriber');
  await page.getByRole('button', { name: 'Expandir Recaps' }).tap();
  await page.getByPlaceholder('Buscar recaps…').fill('ventas');
  await page.evaluate(() => history.back());
  const searched = page.getByText('Buscando «ventas»');
  await searched.waitFor();
  await page.getByRole('button', { name: 'Limpiar' }).tap();
  await searched.waitFor({ state: 'hidden' });
  await page.getByRole('button', { name: 'Files', exact: true }).tap();
  await page.getByRole('button', { name: 'Expandir Files' }).tap();
  await page.getByRole('button', { name: 'Plan de marzo', exact: true }).tap();
  await page.getByLabel('Ubicación').getByText('Plan de marzo').waitFor();
  await page.close();
});

async function fingerOn(page: Page) {
  const touch = await page.context().newCDPSession(page);
  return (type: string, ...touchPoints: { x: number; y: number }[]) =>
    touch.send('Input.dispatchTouchEvent', { type: `touch${type}` as 'touchStart', touchPoints });
}

test('a finger that stays opens menus, and presses nothing in them', async () => {
  const page = await ana.open('/workspace?tab=canvas');
  const finger = await fingerOn(page);
  const hold = async (item: Locator) => {
    const { x, y, width, height } = (await item.boundingBox()) ?? {
      x: 0,
      y: 0,
      width: 0,
      height: 0,
    };
    await finger('Start', { x: x + width / 2, y: y + height / 2 });
    await page.waitForTimeout(700);
    await finger('End');
  };
  await page.getByRole('button', { name: 'Nuevo', exact: true }).tap();
  const board = page.locator('.excalidraw canvas').last();
  await board.waitFor();
  await hold(board);
  // Back closes what is open over a board.
  await page.evaluate(() => history.back());
  await page.getByText('Seleccionar todo').waitFor({ state: 'hidden' });
  await page.getByRole('button', { name: 'Plantillas' }).tap();
  await page.getByRole('dialog', { name: 'Plantillas' }).waitFor();
  await page.evaluate(() => history.back());
  await page.getByRole('dialog', { name: 'Plantillas' }).waitFor({ state: 'hidden' });
  await hold(board);
  await page.getByText('Seleccionar todo').tap();
  await page.getByRole('button', { name: 'Volver' }).tap();
  await hold(page.getByRole('button', { name: 'Sin título' }));
  await page.getByRole('menuitem', { name: 'Renombrar' }).waitFor();
});

test('a finger moves a line of a text by its handle', async () => {
  const page = await ana.open('/workspace?tab=docs');
  await page.getByRole('treeitem', { name: 'Plan de marzo' }).tap();
  await page.getByText('Ahorrar').tap();
  const handle = await page.getByRole('button', { name: 'Abrir menú de bloque' }).boundingBox();
  const first = await page.getByText('Vender más').boundingBox();
  if (!handle || !first) throw new Error('Nothing to hold, or nowhere to go');
  expect(handle.x).toBeGreaterThanOrEqual(0);

  const finger = await fingerOn(page);
  await finger('Start', { x: handle.x + 8, y: handle.y + 8 });
  await page.waitForTimeout(600);
  for (const y of [handle.y, first.y + 16]) await finger('Move', { x: 200, y });
  await finger('End');
  await expect.poll(() => lines(page)).toEqual(['Vender más', 'Ahorrar', 'Gastar menos']);
});

test('what a phone is taken out for is one touch away', async () => {
  const page = await ana.open('/workspace?tab=dailynotes');
  await page.getByRole('button', { name: 'Acciones rápidas' }).tap();
  await page.getByRole('menuitem', { name: 'Nueva tarea' }).tap();
  const title = 'Mandar a la imprenta la versión corregida del folleto';
  const editor = page.getByRole('dialog', { name: 'Nueva tarea' });
  await editor.getByPlaceholder('Título de la tarea…').fill(title);
  await editor.getByRole('button', { name: 'Crear tarea' }).tap();

  // Also while something is told below it, and at its lower edge.
  await page.getByRole('button', { name: `Marcar como hecho: ${title}` }).tap();
  await page.getByRole('button', { name: 'Deshacer' }).waitFor();
  await page
    .getByRole('button', { name: 'Acciones rápidas' })
    .tap({ position: { x: 30, y: 55 }, timeout: 3000 });
  await page.getByRole('menuitem', { name: 'Grabar reunión' }).waitFor();
});

test('what is told in a dialog leaves its buttons free', async () => {
  const page = await ana.open('/workspace?tab=tasks');
  await page.getByRole('banner').getByRole('button', { name: 'Norte' }).tap();
  await page.getByRole('button', { name: 'Editar workspace' }).tap();
  const settings = page.getByRole('dialog', { name: 'Editar Workspace' });
  await settings.getByRole('button', { name: 'Digest', exact: true }).tap();
  await settings.getByRole('button', { name: 'Guardar' }).tap();
  await page.getByText('Guardado', { exact: true }).waitFor();
  await settings.getByRole('button', { name: 'Guardar' }).tap({ timeout: 2000 });
});

test('a keyboard that comes or goes closes nothing, and covers nothing one writes in', async () => {
  const page = await ana.open('/workspace?tab=tasks');
  const keyboard = (isOpen: boolean) =>
    page.setViewportSize({ ...PHONE.viewport, height: isOpen ? 470 : 844 });
  const isSeen = (item: Locator) =>
    expect
      .poll(async () => {
        const { y = -1, height = 0 } = (await item.boundingBox()) ?? {};
        return y >= 0 && y + height <= (page.viewportSize()?.height ?? 0);
      })
      .toBe(true);
  await page.getByRole('button', { name: 'Nueva tarea' }).first().tap();
  const editor = page.getByRole('dialog', { name: 'Nueva tarea' });
  await editor.getByRole('textbox').first().fill('Pintar');
  await editor.getByRole('button', { name: 'persona' }).tap();
  await keyboard(true);
  const self = page.getByRole('option', { name: 'Ana Paz' });
  await isSeen(self);
  await self.tap();
  await editor.getByText('Ana Paz').waitFor();
  await editor.getByRole('button', { name: 'Crear tarea' }).tap();

  await page.getByRole('button', { name: 'Opciones de la tarea: Pintar' }).tap();
  await keyboard(false);
  await isSeen(page.getByRole('menu'));
  await page.keyboard.press('Escape');

  await page.getByRole('button', { name: 'Calendario' }).tap();
  await page.getByRole('button', { name: 'Nuevo evento' }).first().waitFor();
  await page.touchscreen.tap(230, 640);
  await keyboard(true);
  await isSeen(page.getByRole('textbox', { name: 'Nombre del evento' }));
});

test('a photo becomes a document also where nothing can read its words', async () => {
  const page = await ana.open('/workspace?tab=tasks');
  const buffer = await page.screenshot();
  await page
    .locator('input[capture]')
    .setInputFiles({ name: 'Pizarra.png', mimeType: 'image/png', buffer });
  await page.getByText(/^Documento listo, sin el texto de la foto · Este servidor/).waitFor();
  await page.getByRole('button', { name: 'Ver →' }).tap();
  await page.getByRole('textbox').getByRole('img').waitFor();
});

test('the phone app shows nothing to whoever picks it up later', async () => {
  const page = await ana.newPage();
  await page.addInitScript(() => {
    const stored = new Map(Object.entries({ 'qv.appLock.enabled': '1' }));
    const told: ((state: { isActive: boolean }) => void)[] = [];
    const device = { isKnown: false, told };
    Object.assign(window, {
      device,
      quorvanelleShell: {
        platform: 'ios',
        plugins: {
          App: {
            addListener: async (name: string, handler: (typeof told)[number]) => {
              if (name === 'appStateChange') told.push(handler);
              return { remove() {} };
            },
          },
          Preferences: {
            get: async ({ key }: { key: string }) => ({ value: stored.get(key) ?? null }),
            set: async ({ key, value }: { key: string; value: string }) => stored.set(key, value),
          },
          BiometricAuth: {
            authenticate: async () => {
              if (!device.isKnown) throw new Error('cancelled');
            },
          },
        },
      },
    });
  });
  await page.goto(`${theStage.url}/workspace?tab=tasks`);
  const unlock = page.getByRole('button', { name: 'Desbloquear' });
  await unlock.waitFor();
  await page.keyboard.press('Escape');
  await page.keyboard.press('Control+k');
  expect(await unlock.isVisible()).toBe(true);
  await page.evaluate(() =>
    Object.assign((window as unknown as { device: object }).device, { isKnown: true }),
  );
  await unlock.tap();
  await unlock.waitFor({ state: 'hidden' });
  expect(await page.getByRole('dialog').count()).toBe(0);

  // Its picture in the app switcher shows nothing, and a short look elsewhere asks for nothing.
  const turn = (isActive: boolean) =>
    page.evaluate((isActive) => {
      const { device } = window as unknown as { device: { told: ((state: object) => void)[] } };
      for (const tell of device.told) tell({ isActive });
    }, isActive);
  await turn(false);
  await page.getByRole('dialog', { name: 'Desbloqueá Quorvanelle' }).waitFor();
  await turn(true);
  await page.getByRole('dialog', { name: 'Desbloqueá Quorvanelle' }).waitFor({ state: 'hidden' });
});

test('a reminder that has rung can be told to ring again later', async () => {
  const { db } = theStage.server.services;
  const { id } = await db.one<{ id: number }>(sql`
    insert into tasks (workspace_id, title, due_date, remind_time, created_by)
    select workspace_id, 'Llamar a Eva', '2020-01-01', '08:00', created_by from documents limit 1
    returning id`);
  const page = await ana.newPage();
  await page.addInitScript((reminder) => {
    const message = { body: 'Llamar a Eva', data: { reminder_id: reminder } };
    const push = {
      async addListener(name: string, handler: (event: object) => void) {
        if (name === 'notificationActionPerformed') handler({ notification: message });
        return { remove() {} };
      },
    };
    const plugins = { FirebaseMessaging: push };
    Object.assign(window, { quorvanelleShell: { platform: 'ios', plugins } });
  }, id);
  await page.goto(`${theStage.url}/workspace?tab=tasks`);
  await page.getByRole('menuitem', { name: /^Mañana/ }).tap();
  const reminder = () =>
    db.one(sql`select due_date > now()::date as is_later, remind_time from tasks where id = ${id}`);
  await expect.poll(reminder).toEqual({ is_later: true, remind_time: '09:00' });
});

test('the buttons of the guided tour are free, whatever the panel that it explains has at its foot', async () => {
  const page = await ana.open('/workspace?tour=1');
  const step = (name: string) => page.getByRole('dialog', { name });
  const goOn = { name: /^(Ya la escribí|Lo vi|Siguiente)$/ };
  await step('Escribí en tu Daily Note').getByRole('button', goOn).tap();
  await step('El panel de Inteligencia').waitFor();
  // The panel unfolds, and what floats there gives way to its foot.
  await page.waitForTimeout(2_000);
  await step('El panel de Inteligencia').getByRole('button', goOn).tap();
  await step('Sumá la persona al Atlas').waitFor();
  // Back is a step back in it, too.
  await page.evaluate(() => history.back());
  await step('El panel de Inteligencia').getByRole('button', { name: 'Saltar tour' }).tap();
});
