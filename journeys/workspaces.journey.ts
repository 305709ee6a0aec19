import type { Page, Route } from 'playwright-core';
import { beforeAll, expect, it } from 'vitest';
import { stage } from './harness';
import { confirmedAccount, signIn } from './people';
import { makeWorkspace, shows, switchWorkspace } from './workspaceScreen';

const theStage = stage();
const EMAIL = 'ana@example.com';
let norte: string;
let casa: string;

beforeAll(async () => {
  await confirmedAccount(theStage, EMAIL, { terms: true });
  norte = await makeWorkspace(theStage, EMAIL, 'Norte');
  casa = await makeWorkspace(theStage, EMAIL, 'Casa');
});

/** Holds requests back until it is opened. */
function gate() {
  let open = () => {};
  const opened = new Promise<void>((resolve) => {
    open = resolve;
  });
  return { open, hold: (route: Route) => opened.then(() => route.continue()) };
}

it('a list of workspaces that comes late or not at all never looks like an empty one', async () => {
  const ana = await theStage.profile();
  await ana.addInitScript(() => {
    const headings = new Set<string>();
    Object.assign(window, { headings });
    new MutationObserver(() => {
      for (const each of document.querySelectorAll('h1')) headings.add(each.textContent);
    }).observe(document, { childList: true, subtree: true });
  });
  const lists = '**/get-user-workspaces*';
  let answer: (route: Route) => Promise<void> = async () => {};
  const asked = new Promise<Route>((resolve) => {
    answer = async (route) => resolve(route);
  });
  await ana.route(lists, (route) => answer(route));

  const page = await signIn(ana, EMAIL);
  const first = await asked;
  await page.getByRole('status').filter({ hasText: 'Cargando workspace' }).waitFor();
  answer = (route) => route.fulfill({ status: 500, json: { success: false, error: 'No anda.' } });
  await answer(first);
  const again = page.getByRole('button', { name: 'Reintentar' });
  await again.waitFor();

  await ana.unroute(lists);
  await again.click();
  await shows(page, 'Norte');
  const headings: string[] = await page.evaluate(() => [...Reflect.get(window, 'headings')]);
  // That of the workspace itself may be there by now.
  expect(headings.filter((heading) => heading !== 'Agenda')).toEqual([
    'Iniciar sesión',
    'No pudimos leer tus workspaces',
  ]);
});

it('a page comes back to the workspace that it was left in, and to one just created', async () => {
  const page = await signIn(await theStage.profile(), EMAIL);
  await shows(page, 'Norte');
  await switchWorkspace(page, 'Norte', 'Casa');
  await page.reload();
  await shows(page, 'Casa');

  await page.getByRole('banner').getByRole('button', { name: 'Casa' }).click();
  await page.getByRole('button', { name: 'Nuevo workspace' }).click();
  const loseAnswer = async (route: Route) => {
    await route.fetch();
    await route.abort();
  };
  await page.route('**/create-workspace', loseAnswer, { times: 1 });
  await page.getByLabel('Nombre del workspace').fill('Taler');
  await page.getByRole('button', { name: 'Crear y seguir' }).click();
  await page.getByText('No se pudo completar').waitFor();
  await page.getByLabel('Nombre del workspace').fill('Taller');
  await page.getByRole('button', { name: 'Crear y seguir' }).click();
  await page.getByRole('dialog', { name: 'Configurar Taller' }).waitFor();
  await page.getByRole('button', { name: 'Atrás' }).click();
  await page.getByLabel('Nombre del workspace').fill('Taller sur');
  await page.getByRole('button', { name: 'Siguiente' }).click();
  await page.getByRole('button', { name: 'Omitir' }).click();
  await page.getByRole('button', { name: 'Empezar' }).click();
  await shows(page, 'Taller sur');
  await page.reload();
  await shows(page, 'Taller sur');
  await page.getByRole('banner').getByRole('button', { name: 'Taller sur' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Casa' }).waitFor();
  expect(await page.getByRole('dialog').getByRole('button', { name: 'Taler' }).count()).toBe(0);
});

it('what a workspace answers late does not disturb the next one, nor does a part that fails', async () => {
  const ana = await theStage.profile();
  const page = await signIn(ana, EMAIL);
  await shows(page, 'Norte');
  await switchWorkspace(page, 'Norte', 'Casa');
  await shows(page, 'Casa');

  const late = gate();
  const ofNorte = (url: URL) => url.searchParams.get('workspace_id') === norte;
  await ana.route(ofNorte, late.hold);
  await ana.route('**/get-canvases*', (route) => route.fulfill({ status: 500, json: {} }));
  const reading = page.waitForRequest((request) => ofNorte(new URL(request.url())));
  await switchWorkspace(page, 'Casa', 'Norte');
  const held = await reading;
  await openSection(page, casa);
  await shows(page, 'Casa');

  late.open();
  await (await held.response())?.finished();
  await page.getByRole('navigation').getByRole('button', { name: 'Recaps' }).click();
  await shows(page, 'Casa');
});

/** As an event of the calendar or a notice does it, also while the workspace before is loading. */
const openSection = (page: Page, workspaceId: string) =>
  page.evaluate((ws) => {
    const detail = { ws, evento: 'qv:ir-a-seccion', detail: { seccion: 'tasks' } };
    window.dispatchEvent(new CustomEvent('qv:abrir-en-workspace', { detail }));
  }, workspaceId);

it('a link leads to the tasks of a workspace that this device has never heard of', async () => {
  const ana = await theStage.profile();
  const page = await signIn(ana, EMAIL);
  await page.locator('#qv-main-content').waitFor();
  const nueva = await makeWorkspace(theStage, EMAIL, 'Nueva');
  const { open, hold } = gate();
  await page.route('**/get-user-workspaces*', hold);
  await page.goto(`${theStage.url}/workspace?tab=tasks&ws=${nueva}`);
  await page.getByRole('heading', { name: 'Tasks' }).waitFor();
  open();
  await shows(page, 'Nueva');
});
