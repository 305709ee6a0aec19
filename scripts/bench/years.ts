import type { Browser, BrowserContext, Page, Request } from 'playwright-core';
import { openPlace, PLACES } from './places';
import { report } from './report';
import { type ServerApart, type Setting, serverApart } from './setting';
import { signedIn } from './signedIn';

/** How long a page must ask for nothing to count as ready. */
const QUIET = 1000;
const TIMES = 5;
const SHOWN = 12;
/** Nobody notices that a section waits for it. */
const MOST = 200;
/** Two hundred documents with their pictures go, and others wait meanwhile. */
const MOST_OF_A_MOVE = 500;
/** Thousands of entities come to rest first. */
const MOST_OF_THE_GRAPH = 2000;
/** One whose documents show pictures. */
const FOLDER = 11;

interface Reading {
  /** Of the place that waits for it longest. */
  place: string;
  ms: number;
}

/** The slowest of all that the sections of a team of ten wait for after five years, and the same after a month. */
export async function afterFiveYears({ browser, buildDir }: Setting): Promise<void> {
  const { readings: month } = await waitsAfter(1, browser, buildDir);
  const { readings: years, graph } = await waitsAfter(60, browser, buildDir);
  const slowest = [...years].sort(([, one], [, other]) => other.ms - one.ms).slice(0, SHOWN);
  for (const [name, { place, ms }] of slowest) {
    const before = month.get(name)?.ms;
    const detail = before ? `${before.toFixed(0)} ms after a month` : '';
    const goal = name === 'move-to-workspace' ? MOST_OF_A_MOVE : MOST;
    report(`${name}, ${place}`, { value: ms, unit: 'ms', goal, detail });
  }
  for (const [index, what] of ['the graph of the atlas', '  on return'].entries()) {
    report(what, { value: graph[index] ?? Infinity, unit: 'ms', goal: MOST_OF_THE_GRAPH });
  }
}

async function waitsAfter(months: number, browser: Browser, buildDir: string) {
  const server = await serverApart({ buildDir, months });
  const [ana] = server.people;
  const context = await signedIn(browser, ana);
  const readings = await timeReadings(context, server);
  const graph = await timeGraph(context, server);
  await context.close();

  const { body } = await ana.call('create-workspace', { name: 'Archivo' });
  const started = performance.now();
  const folder = { tipo: 'document', id: FOLDER, workspace_id: body.data.id };
  await ana.call('move-to-workspace', folder);
  readings.set('move-to-workspace', { place: 'a folder', ms: performance.now() - started });
  await server.stop();
  return { readings, graph };
}

/** Until the atlas has been drawn, for whoever sees it first and whoever comes back to it. */
async function timeGraph(context: BrowserContext, server: ServerApart): Promise<number[]> {
  const page = await context.newPage();
  await openPlace(page, server, 'status');
  const times: number[] = [];
  for (let time = 0; time < 2; time++) {
    const started = performance.now();
    await page.getByRole('button', { name: 'Graph', exact: true }).click();
    const graph = page.getByRole('img', { name: 'Graph of the Atlas' });
    await graph.waitFor();
    await page.getByRole('status').filter({ hasText: 'Loading…' }).waitFor({ state: 'detached' });
    times.push(performance.now() - started);
    await page.getByRole('button', { name: 'Detail', exact: true }).click();
    await graph.waitFor({ state: 'detached' });
  }
  await page.close();
  return times;
}

/** Goes through all places of a workspace, and then asks the server alone for what they read. */
async function timeReadings(
  context: BrowserContext,
  server: ServerApart,
): Promise<Map<string, Reading>> {
  const readings = new Map<string, Reading>();
  const timed = new Map<string, number>();
  for (const place of Object.keys(PLACES)) {
    const page = await context.newPage();
    const asked = collectReadings(page);
    await openPlace(page, server, place);
    const requests = await asked();
    await page.close();
    for (const [key, request] of requests) {
      const name = new URL(request.url()).pathname.replace('/functions/v1/', '');
      const ms = timed.get(key) ?? (await timeOf(request));
      timed.set(key, ms);
      if (ms > (readings.get(name)?.ms ?? 0)) readings.set(name, { place, ms });
    }
  }
  return readings;
}

/** Pages also say where they run, and that their person has agreed to the terms. */
const NOT_READ = /^regist(er|rar)-/;

/** What a page reads until it has been quiet for a while. */
function collectReadings(page: Page): () => Promise<Map<string, Request>> {
  const found = new Map<string, Request>();
  let last = Date.now();
  page.on('request', (request) => {
    const [, name] = /\/functions\/v1\/([\w-]+)/.exec(request.url()) ?? [];
    if (!name) return;
    last = Date.now();
    if (!NOT_READ.test(name)) found.set(`${request.url()} ${request.postData()}`, request);
  });
  page.on('requestfinished', () => {
    last = Date.now();
  });
  return async () => {
    while (Date.now() - last < QUIET) await page.waitForTimeout(100);
    return found;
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
