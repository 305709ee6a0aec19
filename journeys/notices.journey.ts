import type { Page } from 'playwright-core';
import { beforeAll, expect, it } from 'vitest';
import { sql } from '../server/database/sql';
import { reach } from '../server/reaching/reach';
import { call } from './calls';
import { type Profile, stage } from './harness';
import { openText, text } from './openText';
import { confirmedAccount, signIn } from './people';
import { makeWorkspace, shows } from './workspaceScreen';

const theStage = stage();
let ana: Page;
let device: Profile;
let zoe: Page;
let norte: string;
let sur: string;

beforeAll(async () => {
  for (const name of ['ana', 'zoe']) {
    await confirmedAccount(theStage, `${name}@example.com`, { terms: true });
  }
  norte = await makeWorkspace(theStage, 'ana@example.com', 'Norte');
  sur = await makeWorkspace(theStage, 'zoe@example.com', 'Sur');
  await makeWorkspace(theStage, 'zoe@example.com', 'Este');
  ana = await signIn(await theStage.profile(), 'ana@example.com');
  device = await theStage.profile();
  await device.grantPermissions(['notifications'], { origin: theStage.url });
  zoe = await signIn(device, 'zoe@example.com');
  await shows(zoe, 'Sur');
});

async function idOf(name: string): Promise<string> {
  const person = await theStage.server.services.db.one<{ id: string }>(
    sql`select id from users where email = ${`${name}@example.com`}`,
  );
  return person.id;
}

it('what somebody shares is told at once, and put where one wants it', async () => {
  const doc = await call(ana, 'create-document', {
    workspace_id: norte,
    name: 'Plan de mayo',
    content: '',
  });
  const share = {
    recurso: 'document',
    recurso_id: doc.id,
    email: 'zoe@example.com',
    permission: 'edit',
  };
  await call(ana, 'manage-shares', { action: 'share', ...share });
  const card = zoe.getByRole('article').filter({ hasText: 'Plan de mayo' });
  await card.getByText('Podés editarlo con quien te lo compartió').waitFor();
  await card.getByRole('button', { name: 'Este' }).click();
  await card.getByText('Guardado en «Este»').waitFor();
  await card.waitFor({ state: 'detached' });
});

it('whoever has one workspace finds there what they have opened, with what lies in it', async () => {
  const make = (name: string, parent?: number) =>
    call(zoe, 'create-document', { workspace_id: sur, name, parent_document_id: parent });
  const folder = await make('Obra');
  await make('Plano', folder.id);
  const fields = { recurso: 'document', recurso_id: folder.id, email: 'ana@example.com' };
  await call(zoe, 'manage-shares', { action: 'share', ...fields, include_tree: true });
  const card = ana.getByRole('article').filter({ hasText: 'Obra' });
  await card.getByRole('button', { name: 'Abrir' }).click();
  const row = ana.getByRole('treeitem', { name: /Obra/ });
  await row.locator('[data-expander]').click();
  await ana.getByRole('treeitem', { name: /Plano/ }).waitFor();
});

it('a notice leaves the button free that closes a dialog', async () => {
  await zoe.setViewportSize({ width: 1280, height: 900 });
  await zoe.getByRole('button', { name: 'Ana', exact: true }).click();
  await zoe.getByRole('button', { name: 'Configuración de cuenta' }).click();
  const doc = await call(ana, 'create-document', {
    workspace_id: norte,
    name: 'Plan de junio',
    content: '',
  });
  const share = { recurso: 'document', recurso_id: doc.id, email: 'zoe@example.com' };
  await call(ana, 'manage-shares', { action: 'share', ...share, permission: 'edit' });
  const card = zoe.getByRole('article').filter({ hasText: 'Plan de junio' });
  await card.waitFor();
  const settings = zoe.getByRole('dialog', { name: 'Configuración de cuenta' });
  await settings.getByRole('button', { name: 'Cerrar' }).click({ timeout: 5_000 });
  await settings.waitFor({ state: 'detached' });
  await card.getByRole('button', { name: 'Cerrar' }).click();
});

it('on a small screen a notice keeps off the line that somebody writes, and off the next ones', async () => {
  await zoe.setViewportSize({ width: 390, height: 520 });
  const [sur] = await call<{ id: string }[]>(zoe, 'get-user-workspaces', {}, 'GET');
  const own = await call(zoe, 'create-document', {
    workspace_id: sur?.id,
    name: 'Apuntes',
    content: Array.from({ length: 9 }, (_, index) => `<p>Punto ${index}</p>`).join(''),
  });
  const page = await openText(device, sur?.id ?? '', own.id);
  await page.setViewportSize({ width: 390, height: 520 });
  await text(page).getByText('Punto 0').click();
  const doc = await call(ana, 'create-document', { workspace_id: norte, name: 'Plan de agosto' });
  const share = { recurso: 'document', recurso_id: doc.id, email: 'zoe@example.com' };
  await call(ana, 'manage-shares', { action: 'share', ...share, permission: 'edit' });
  const card = page.getByRole('article').filter({ hasText: 'Plan de agosto' });
  await card.waitFor();
  for (let line = 0; line < 9; line++) {
    const covers = async () => {
      const [notice, written] = await Promise.all([
        card.boundingBox(),
        text(page).getByText(`Punto ${line}`).boundingBox(),
      ]);
      if (!notice || !written) return 'gone';
      return notice.y < written.y + written.height && notice.y + notice.height > written.y;
    };
    await expect.poll(covers).toBe(false);
    await page.keyboard.press('ArrowDown');
  }
  await page.close();
});

it('a click on a push message leads the open page on, without loading it anew', async () => {
  await zoe.evaluate(() => Object.assign(window, { stillHere: true }));
  const cdp = await device.newCDPSession(zoe);
  const registration = new Promise<string>((resolve) => {
    cdp.on('ServiceWorker.workerRegistrationUpdated', ({ registrations }) => {
      if (registrations[0]) resolve(registrations[0].registrationId);
    });
  });
  await cdp.send('ServiceWorker.enable');
  const deliver = async (data: string) =>
    cdp.send('ServiceWorker.deliverPushMessage', {
      origin: theStage.url,
      registrationId: await registration,
      data,
    });
  const shown = () =>
    zoe.evaluate(async () => {
      const registration = await navigator.serviceWorker.ready;
      return (await registration.getNotifications()).map(({ title, body }) => [title, body]);
    });
  await deliver('no JSON');
  await deliver(
    JSON.stringify({
      title: 'Recordatorio',
      body: 'Llamar',
      tag: 'x',
      url: '/workspace?tab=tasks',
    }),
  );
  await expect.poll(shown).toEqual([
    ['Quorvanelle', ''],
    ['Recordatorio', 'Llamar'],
  ]);

  const [worker] = device.serviceWorkers();
  await worker?.evaluate(`registration.getNotifications({ tag: 'x' }).then(([notification]) => {
    dispatchEvent(new NotificationEvent('notificationclick', { notification }));
  })`);
  await zoe.waitForURL('**/workspace?tab=tasks**');
  expect(await zoe.evaluate(() => 'stillHere' in window)).toBe(true);
  expect(device.pages()).toHaveLength(1);
});

it('a reminder shows in the page where no push message can, and leads to its place', async () => {
  const { services } = theStage.server;
  const say = () => ({ title: 'Llamar a Beto', body: '15:30' });
  expect(
    await reach(services, await idOf('zoe'), { kind: 'reminder', say, query: 'tab=docs' }),
  ).toBe('page');
  const card = zoe.getByRole('article').filter({ hasText: 'Llamar a Beto' });
  await card.getByRole('button', { name: 'Abrir' }).click();
  await zoe.waitForURL('**/workspace?tab=docs**');
});

it('what may be done with an open document changes under the hands of whoever has it', async () => {
  const doc = await call(ana, 'create-document', {
    workspace_id: norte,
    name: 'Presupuesto',
    content: '<p>Hola</p>',
  });
  const share = (fields: object) =>
    call(ana, 'manage-shares', {
      recurso: 'document',
      recurso_id: doc.id,
      email: 'zoe@example.com',
      ...fields,
    });
  await share({ action: 'share', permission: 'view' });
  const page = await device.open(`/workspace?tab=docs&doc=${doc.id}`);
  const text = (canWrite: boolean) =>
    page.locator(`.bn-editor[contenteditable=${canWrite}]`).getByText('Hola');
  await text(false).waitFor();
  // Its list hears of changes before the document does.
  const here = { recurso: 'document', recurso_id: doc.id, workspace_id: sur };
  await call(page, 'manage-shares', { action: 'place', ...here });
  await page.getByRole('treeitem', { name: /Presupuesto/ }).waitFor();
  await share({ action: 'share', permission: 'edit' });
  await text(true).waitFor();
  const notice = page.getByText('Ahora podés leer «Presupuesto», pero no cambiarlo.');
  const unreadable = page.getByText('No pudimos abrir este documento');
  await share({ action: 'unshare', user_id: await idOf('zoe') });
  await unreadable.waitFor();
  expect(await notice.count()).toBe(0);

  await share({ action: 'share', permission: 'edit' });
  await text(true).waitFor();
  await share({ action: 'share', permission: 'view' });
  await notice.waitFor();
  await text(false).waitFor();
  await share({ action: 'unshare', user_id: await idOf('zoe') });
  await page.getByText('No pudimos abrir este documento').waitFor();
});
