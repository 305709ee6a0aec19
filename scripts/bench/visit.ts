import type { Browser, BrowserContext, CDPSession, Page } from 'playwright-core';
import { countScripts } from './countScripts';
import { middleOf, report } from './report';
import { type ServerApart, type Setting, serverApart } from './setting';
import { signedIn } from './signedIn';

/** A slow telephone, with the line that it has in the street. */
const PHONE = { viewport: { width: 390, height: 844 }, isMobile: true, hasTouch: true };
const LINE = {
  offline: false,
  latency: 150,
  downloadThroughput: 1_600_000 / 8,
  uploadThroughput: 750_000 / 8,
};
const TIMES_SLOWER = 4;
const VISITS = 5;
/** How long the team has been at work. */
const MONTHS = [6, 60];
const KEY_MS = 120;

/** What people wait for who have never been here on this device. */
export async function firstVisit(setting: Setting): Promise<void> {
  const { browser, buildDir } = setting;
  const server = await serverApart({ buildDir });
  const signIn = await browser.newPage();
  const beforeSignIn = countScripts(signIn);
  await signIn.goto(`${server.url}/login`);
  await signIn.locator('input[type=password]').waitFor();
  report('scripts before the sign-in page', { value: await beforeSignIn(), unit: 'kB' });
  await signIn.close();
  await server.stop();
  for (const months of MONTHS) await visitsAfter(months, setting);
}

async function visitsAfter(months: number, { browser, buildDir }: Setting): Promise<void> {
  const server = await serverApart({ buildDir, months });
  const visits: Visit[] = [];
  const signIns: number[] = [];
  while (visits.length < VISITS) {
    visits.push(await visitByPhone(browser, server));
    signIns.push(await signInByPhone(browser, server));
  }
  const middle = (what: keyof Visit) => middleOf(visits.map((visit) => visit[what]));
  report(`until one can write by phone, month ${months}`, {
    value: middle('seconds'),
    unit: 's',
    goal: 7,
  });
  report('  requests', { value: middle('requests'), unit: '', goal: 70 });
  report('  received', { value: middle('kB'), unit: 'kB', goal: 1000 });
  report('  after signing in there', { value: middleOf(signIns), unit: 's', goal: 4 });
  await server.stop();
}

interface Visit {
  seconds: number;
  requests: number;
  kB: number;
}

async function visitByPhone(
  browser: Browser,
  { url, people: [person] }: ServerApart,
): Promise<Visit> {
  const context = await signedIn(browser, person, PHONE);
  const [page, session] = await slowPage(context);
  let [requests, bytes] = [0, 0];
  session.on('Network.requestWillBeSent', ({ request }) => {
    if (request.url.startsWith('http')) requests++;
  });
  session.on('Network.dataReceived', (data) => {
    bytes += data.encodedDataLength;
  });
  await page.goto(`${url}/workspace`, { waitUntil: 'commit' });
  const visit = { seconds: (await readyAt(page)) / 1000, requests, kB: bytes / 1000 };
  await writeSomething(page);
  await context.close();
  return visit;
}

/** What the page needs can come while somebody writes who they are. */
async function signInByPhone(
  browser: Browser,
  { url, people: [{ id, email, token }] }: ServerApart,
): Promise<number> {
  const context = await browser.newContext(PHONE);
  const [page] = await slowPage(context);
  // They have no password.
  await page.route('**/functions/v1/auth-login', (route) =>
    route.fulfill({ json: { success: true, jwt: token, user_id: id, email } }),
  );
  await page.goto(`${url}/login`);
  await page.locator('input[type=email]').pressSequentially(email, { delay: KEY_MS });
  await page.locator('input[type=password]').pressSequentially('Una-clave-1', { delay: KEY_MS });
  const from = await page.evaluate(() => performance.now());
  await page.keyboard.press('Enter');
  const seconds = ((await readyAt(page)) - from) / 1000;
  await context.close();
  return seconds;
}

async function slowPage(context: BrowserContext): Promise<[Page, CDPSession]> {
  const page = await context.newPage();
  await page.addInitScript(NOTE_WHEN_READY);
  const session = await context.newCDPSession(page);
  await session.send('Network.enable');
  await session.send('Network.emulateNetworkConditions', LINE);
  await session.send('Emulation.setCPUThrottlingRate', { rate: TIMES_SLOWER });
  return [page, session];
}

interface Ready {
  readyAt: number;
}

async function readyAt(page: Page): Promise<number> {
  const ready = await page.waitForFunction(() => (window as unknown as Ready).readyAt);
  return ready.jsonValue();
}

/**
 * Today's note is on the screen, takes letters, and nothing covers it. A text, since the names that are compiled into a
 * function of ours aren't known in a page.
 */
const NOTE_WHEN_READY = `(function look() {
  const editor = document.querySelector('[data-tour=daily-today] [contenteditable=true]');
  const { left = 0, top = 0, width = 0 } = editor?.getBoundingClientRect() ?? {};
  if (editor?.contains(document.elementFromPoint(left + width / 2, top + 10))) {
    window.readyAt = performance.now();
  } else {
    requestAnimationFrame(look);
  }
})()`;

/** What looks ready has to be so. */
async function writeSomething(page: Page): Promise<void> {
  const editor = page.locator('[data-tour=daily-today] [contenteditable=true]');
  await editor.click();
  await page.keyboard.type('hola');
  await editor.getByText('hola').waitFor();
}
