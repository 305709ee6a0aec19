import type { Browser, BrowserContext, Page, Request } from 'playwright-core';
import { SECCIONES } from '../../src/workspace/navigation/state';
import { type ServerApart, type Setting, serverApart } from './setting';
import { signedIn } from './signedIn';

/** How long a page must ask for nothing to count as ready. */
const QUIET = 1500;
const TIMES = 5;
const SHOWN = 5;
/** One whose documents show pictures. */
const FOLDER = 11;

/** The sections, and one thing of each kind that opens in them. */
const PLACES = {
  ...Object.fromEntries(SECCIONES.map((section) => [section, `tab=${section}`])),
  'the graph': 'tab=status&sub=grafo',
  'one document': 'doc=60',
  'one recap': 'recap=60',
};

/** Milliseconds that each reading takes by itself, for each place. */
type Readings = Record<string, Map<string, number>>;

/** What the sections of a team of ten wait for after five years, against the first month. */
export async function afterFiveYears({ browser, buildDir }: Setting): Promise<void> {
  const [month, years] = [
    await readingsAfter(1, browser, buildDir),
    await readingsAfter(60, browser, buildDir),
  ];
  console.log('the slowest readings, after five years and after a month, in ms');
  for (const [place, times] of Object.entries(years)) {
    console.log(place);
    const slowest = [...times].sort(([, a], [, b]) => b - a).slice(0, SHOWN);
    for (const [name, time] of slowest) {
      const [now, before] = [time, month[place]?.get(name)].map((ms) => ms?.toFixed(0) ?? '');
      console.log(`  ${name.padEnd(34)} ${now?.padStart(5)} ${before?.padStart(5)}`);
    }
  }
}

async function readingsAfter(months: number, browser: Browser, buildDir: string) {
  const server = await serverApart({ buildDir, months });
  const [ana] = server.people;
  const context = await signedIn(browser, ana);
  const readings = await timeReadings(context, server);
  await context.close();

  const { body } = await ana.call('create-workspace', { name: 'Archivo' });
  const started = performance.now();
  const folder = { tipo: 'document', id: FOLDER, workspace_id: body.data.id };
  await ana.call('move-to-workspace', folder);
  readings['a folder moves, while others wait'] = new Map([
    ['move-to-workspace', performance.now() - started],
  ]);
  await server.stop();
  return readings;
}

/** Goes through the sections of a workspace, and then asks the server alone for what each of them reads. */
async function timeReadings(
  context: BrowserContext,
  { url, workspaceId }: ServerApart,
): Promise<Readings> {
  const readings: Readings = {};
  for (const [place, query] of Object.entries(PLACES)) {
    const page = await context.newPage();
    const asked = collectReadings(page);
    await page.goto(`${url}/workspace?ws=${workspaceId}&${query}`);
    const requests = await asked();
    await page.close();
    const times = new Map<string, number>();
    for (const request of requests) {
      const name = new URL(request.url()).pathname.replace('/functions/v1/', '');
      times.set(name, Math.max(times.get(name) ?? 0, await timeOf(request)));
    }
    readings[place] = times;
  }
  return readings;
}

/** What a page reads until it has been quiet for a while. */
function collectReadings(page: Page): () => Promise<Request[]> {
  const found = new Map<string, Request>();
  let last = Date.now();
  page.on('request', (request) => {
    const [, name] = /\/functions\/v1\/([\w-]+)/.exec(request.url()) ?? [];
    if (!name) return;
    last = Date.now();
    if (request.method() !== 'GET' && !/^(get|process|find)-/.test(name)) return;
    found.set(`${request.url()} ${request.postData()}`, request);
  });
  page.on('requestfinished', () => {
    last = Date.now();
  });
  return async () => {
    while (Date.now() - last < QUIET) await page.waitForTimeout(100);
    return [...found.values()];
  };
}

/** The quickest of several: something else may use the machine. */
async function timeOf(request: Request): Promise<number> {
  const body = request.postData();
  const asked = { method: request.method(), headers: request.headers(), ...(body ? { body } : {}) };
  const times: number[] = [];
  for (let time = 0; time < TIMES; time++) {
    const started = performance.now();
    const response = await fetch(request.url(), asked);
    await response.arrayBuffer();
    times.push(performance.now() - started);
  }
  return Math.min(...times);
}
