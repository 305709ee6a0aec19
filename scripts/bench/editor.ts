import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import type { Browser, CDPSession, Page } from 'playwright-core';
import { build } from 'vite';
import type { Shown } from './editorPage/main';
import { middleOf, report } from './report';
import type { Setting } from './setting';

const BLOCKS = 2_000;
const KEYS = 100;
const KEY_EVERY_MS = 30;
const SETTLED_MS = 1_500;
/** They take turns, so that whatever else the machine does falls on both. */
const ROUNDS = 3;

/**
 * A long text with names of the atlas in it: our editor with all its tools, against the bare component that it
 * is built on. Counted is the time that the page's thread works.
 */
export async function longDocument({ browser }: Setting): Promise<void> {
  const page = await openEditorPage(browser);
  const taken = { ours: [] as Taken[], bare: [] as Taken[] };
  await measure(page, false);
  for (let round = 0; round < ROUNDS; round++) {
    taken.bare.push(await measure(page, true));
    taken.ours.push(await measure(page, false));
  }
  for (const [what, part] of [
    [`a key among ${BLOCKS} blocks`, 'key'],
    ['  opening them', 'opening'],
  ] as const) {
    const [ours = 0, bare = 1] = [taken.ours, taken.bare].map((all) =>
      middleOf(all.map((one) => one[part])),
    );
    report(what, { value: ours / bare, unit: "times the bare component's" });
  }
  await page.close();
}

interface Taken {
  opening: number;
  key: number;
}

async function measure(page: Page, bare: boolean): Promise<Taken> {
  const opening = await busy(page, () => show(page, { bare, blocks: lines, entities }), SETTLED_MS);
  await page.getByText(`Línea ${BLOCKS / 2}:`).click();
  await page.keyboard.press('End');
  // The side menu goes with the first one.
  await page.keyboard.type('a');
  const typing = await busy(page, () =>
    page.keyboard.type('b'.repeat(KEYS), { delay: KEY_EVERY_MS }),
  );
  return { opening, key: typing / KEYS };
}

const entities = Array.from({ length: 60 }, (_, index) => ({
  id: index + 1,
  type: 'project' as const,
  canonical_name: `Proyecto ${index + 1}`,
}));

const lines = Array.from({ length: BLOCKS }, (_, index) => {
  const name = entities[index % entities.length]?.canonical_name;
  const text = `Línea ${index + 1}: hablamos de ${name} y quedó para mañana.`;
  return { type: 'paragraph' as const, content: [{ type: 'text' as const, text, styles: {} }] };
});

const show = (page: Page, shown: Shown) =>
  page.evaluate(async (given) => {
    (window as unknown as { show(shown: Shown): void }).show(given);
    await new Promise(requestAnimationFrame);
  }, shown);

/** How long the page's thread worked. */
async function busy(page: Page, action: () => Promise<unknown>, settle = 0): Promise<number> {
  const client = await page.context().newCDPSession(page);
  await client.send('Performance.enable');
  const before = await taskTime(client);
  await action();
  await page.waitForTimeout(settle);
  const after = await taskTime(client);
  await client.detach();
  return (after - before) * 1000;
}

async function taskTime(client: CDPSession): Promise<number> {
  const { metrics } = await client.send('Performance.getMetrics');
  return metrics.find(({ name }) => name === 'TaskDuration')?.value ?? 0;
}

/** A page that holds nothing but an editor, built like the application. */
async function openEditorPage(browser: Browser): Promise<Page> {
  const outDir = await mkdtemp(join(tmpdir(), 'quorvanelle-editor-'));
  await build({
    configFile: fileURLToPath(new URL('../../vite.config.ts', import.meta.url)),
    root: fileURLToPath(new URL('editorPage', import.meta.url)),
    logLevel: 'error',
    build: { outDir, emptyOutDir: true },
  });
  const page = await browser.newPage();
  const site = 'http://editor.localhost';
  await page.route(`${site}/**`, (route) => {
    const { pathname } = new URL(route.request().url());
    // Nothing answers here but the page's own files.
    if (pathname.startsWith('/functions/')) return route.abort();
    return route.fulfill({ path: join(outDir, pathname) });
  });
  await page.goto(`${site}/index.html`);
  page.once('close', () => void rm(outDir, { recursive: true, force: true }));
  return page;
}
