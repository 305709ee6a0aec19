import { expect, it } from 'vitest';
import { countScripts } from '../scripts/bench/countScripts';
import { stage } from './harness';
import { confirmedAccount, signIn } from './people';
import { makeWorkspace, shows } from './workspaceScreen';

const theStage = stage({ googleClientId: 'quorvanelle' });
const { profile } = theStage;

it('the first frame already has the colours, size and language of the device', async () => {
  const ana = await profile();
  await ana.addInitScript(() => {
    localStorage.setItem('quorvanelle_language', 'en');
    localStorage.setItem('workspace_theme_mode', 'dark');
    localStorage.setItem('workspace_theme_dark', 'true');
    localStorage.setItem('workspace_ui_zoom', '1.2');
    const texts: string[] = [];
    Object.assign(window, { texts });
    new MutationObserver(() => {
      const text = document.getElementById('root')?.textContent;
      if (text) texts.push(text);
    }).observe(document, { childList: true, subtree: true });
  });

  const scripts = '**/assets/*.js';
  await ana.route(scripts, (route) => route.abort());
  const page = await ana.open('/login');
  const frame = await page.evaluate(() => {
    const { background, colorScheme, zoom } = getComputedStyle(document.documentElement);
    return { dark: background.includes('rgb(10, 10, 10)'), colorScheme, zoom };
  });
  expect(frame).toEqual({ dark: true, colorScheme: 'dark', zoom: '1.2' });

  await ana.unroute(scripts);
  await page.reload();
  await page.getByRole('heading', { name: 'Sign in' }).waitFor();
  const texts = await page.evaluate(() => (window as unknown as { texts: string[] }).texts);
  expect(texts[0]).toContain('Sign in');
});

it('a page says in which language it is to be read aloud', async () => {
  const page = await (await profile()).open('/login');
  await page.getByRole('heading', { name: 'Iniciar sesión' }).waitFor();
  expect(await page.getAttribute('html', 'lang')).toBe('es');
});

it('a page whose file is gone loads the new version, and gives up after two tries', async () => {
  const ana = await profile();
  const page = await ana.open('/login');
  let loads = 0;
  page.on('load', () => loads++);
  const signUp = '**/assets/SignupPage*.js';
  await ana.route(signUp, (route) => route.fulfill({ status: 404 }));

  await page.getByRole('link', { name: 'Creá una' }).click();
  await page.getByRole('heading', { name: 'No pudimos cargar la versión nueva' }).waitFor();
  expect(loads).toBe(2);

  await ana.unroute(signUp);
  await page.getByRole('button', { name: 'Actualizar' }).click();
  await page.getByRole('button', { name: 'Crear cuenta' }).waitFor();
});

it('a newer build on the server is offered, never forced', async () => {
  const ana = await profile();
  const version = '**/version.json*';
  await ana.route(version, (route) => route.fulfill({ json: { build: 'newer' } }));
  const page = await ana.open('/login');
  const notice = page.getByRole('status').filter({ hasText: 'Nueva versión disponible' });
  await notice.waitFor();

  await ana.unroute(version);
  await Promise.all([
    page.waitForEvent('load'),
    notice.getByRole('button', { name: 'Actualizar' }).click(),
  ]);
  await page.getByRole('heading', { name: 'Iniciar sesión' }).waitFor();
  expect(await notice.count()).toBe(0);
});

it('the desktop application sends a sign-in with Google to the system browser', async () => {
  const ana = await profile();
  await ana.addInitScript(() => sessionStorage.setItem('quorvanelle_desktop_standin', '1'));
  const page = await ana.open('/');
  await page.waitForURL('**/signup');
  await page.goto(new URL('/login', page.url()).href);
  await page.getByRole('button', { name: 'Google' }).click();
  const opened = await page.waitForFunction(
    () => window.quorvanelleStandIn?.state.openedAddresses[0],
  );
  expect(decodeURIComponent(String(await opened.jsonValue()))).toContain(
    '/auth/callback?app=escritorio',
  );
});

it('signing in and opening the workspace load little, whatever the sections weigh', async () => {
  await confirmedAccount(theStage, 'ana@example.com', { terms: true });
  const ana = await theStage.profile();
  const page = await ana.newPage();
  const loaded = countScripts(page);
  await page.goto(`${theStage.url}/login`);
  await page.getByLabel('Email').waitFor();
  expect(await loaded()).toBeLessThan(200);

  const there = await signIn(ana, 'ana@example.com');
  await makeWorkspace(theStage, 'ana@example.com', 'Norte');
  await there.close();
  const workspace = await ana.newPage();
  const loadedThere = countScripts(workspace);
  // The workspace is there before its section is.
  let isForSection = false;
  await workspace.route('**/assets/*.js', (route) => {
    isForSection ||= route.request().url().includes('/files-');
    return isForSection ? undefined : route.continue();
  });
  await workspace.goto(`${theStage.url}/workspace?tab=files`);
  await shows(workspace, 'Norte');
  expect(await loadedThere()).toBeLessThan(400);
});
