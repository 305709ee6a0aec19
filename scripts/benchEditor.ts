import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import type { BrowserContext, CDPSession, Page } from 'playwright-core';
import { build } from 'vite';
import type { TestPerson } from '../server/testing/server';

const BLOCKS = 2_000;
const KEYS = 150;
const KEY_EVERY_MS = 30;
const SETTLED_MS = 1_500;

/** The editor component as its makers give it, on a page of its own. */
async function openBareEditor(context: BrowserContext): Promise<Page> {
  const outDir = await mkdtemp(join(tmpdir(), 'quorvanelle-bare-editor-'));
  await build({
    configFile: false,
    root: fileURLToPath(new URL('bareEditor', import.meta.url)),
    logLevel: 'error',
    build: { outDir, emptyOutDir: true },
  });
  const page = await context.newPage();
  const site = 'http://bare.localhost';
  await page.route(`${site}/**`, (route) =>
    route.fulfill({ path: join(outDir, new URL(route.request().url()).pathname) }),
  );
  await page.goto(`${site}/index.html`);
  await rm(outDir, { recursive: true });
  return page;
}

/**
 * A long document with names of the atlas in it, in the application and in the bare component. Counted is the
 * time that the page's thread works.
 */
export async function editorAgainstTheBareOne(
  context: BrowserContext,
  person: TestPerson,
  url: string,
) {
  await fillWorkspace(person);
  const app = await context.newPage();
  await app.goto(`${url}/workspace?doc=1`);
  await app.locator('.bn-editor').waitFor();
  await app.getByRole('button', { name: /Volver|Back/ }).click();
  const opened = await busy(app, async () => {
    await app.getByRole('button', { name: 'Largo' }).click();
    await app.getByText(lastLine).waitFor();
  });
  const typed = await keystroke(app);

  const bare = await openBareEditor(context);
  await show(bare, linesOf(3));
  const openedBare = await busy(bare, () => show(bare, linesOf(BLOCKS)));
  const typedBare = await keystroke(bare);

  const line = (what: string, ours: number, theirs: number) =>
    console.log(
      `${what.padEnd(24)} ${ours.toFixed(1)} ms, ${(ours / theirs).toFixed(2)} times the bare component's ${theirs.toFixed(1)}`,
    );
  line(`a key among ${BLOCKS} blocks`, typed, typedBare);
  line('  opening them', opened, openedBare);
}

const names = Array.from({ length: 60 }, (_, index) => `Proyecto ${index + 1}`);

const linesOf = (count: number) =>
  Array.from({ length: count }, (_, index) => {
    const text = `Línea ${index + 1}: hablamos de ${names[index % names.length]} y quedó para mañana.`;
    return { type: 'paragraph', content: [{ type: 'text', text, styles: {} }] };
  });
const lastLine = `Línea ${BLOCKS}:`;

async function fillWorkspace(person: TestPerson) {
  const terms = { documento: 'terminos', version: 'current' };
  await person.call('registrar-consentimiento', terms);
  const { body } = await person.call('get-user-workspaces', {}, 'GET');
  const [{ id: workspace_id }] = body.data;
  await person.call('update-workspace', { workspace_id, settings: { ws_type: 'work' } }, 'PUT');
  const entities = names.map((canonical_name) => ({ canonical_name, type: 'project' }));
  await person.call('upsert-knowledge', { workspace_id, entities });
  for (const [name, count] of [
    ['Breve', 3],
    ['Largo', BLOCKS],
  ] as const) {
    const content = JSON.stringify(linesOf(count));
    await person.call('create-document', { workspace_id, name, content });
  }
}

const show = (page: Page, blocks: object[]) =>
  page.evaluate(async (shown) => {
    (window as unknown as { show(blocks: object[]): void }).show(shown);
    await new Promise(requestAnimationFrame);
  }, blocks);

/** What one letter costs in the middle of the text, beyond what the page does anyway. */
async function keystroke(page: Page): Promise<number> {
  await page.getByText(`Línea ${BLOCKS / 2}:`).click();
  await page.keyboard.press('End');
  const idle = await busy(page, () => page.waitForTimeout(KEYS * KEY_EVERY_MS), 0);
  const typing = await busy(
    page,
    () => page.keyboard.type('a'.repeat(KEYS), { delay: KEY_EVERY_MS }),
    0,
  );
  return (typing - idle) / KEYS;
}

/** How long the page's thread worked, until it came to rest. */
async function busy(page: Page, action: () => Promise<unknown>, settle = SETTLED_MS) {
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
