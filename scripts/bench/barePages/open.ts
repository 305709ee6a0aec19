import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import type { Browser, CDPSession, Page } from 'playwright-core';
import { build } from 'vite';
import type { Component } from './main';

/** A page that holds nothing but a bare component, built like the application. */
export async function openBarePage(browser: Browser, component: Component): Promise<Page> {
  const outDir = await mkdtemp(join(tmpdir(), 'quorvanelle-bare-'));
  await build({
    configFile: fileURLToPath(new URL('../../../vite.config.ts', import.meta.url)),
    root: fileURLToPath(new URL('.', import.meta.url)),
    logLevel: 'error',
    build: { outDir, emptyOutDir: true },
  });
  const page = await browser.newPage();
  const site = 'http://bare.localhost';
  await page.route(`${site}/**`, (route) =>
    route.fulfill({ path: join(outDir, new URL(route.request().url()).pathname) }),
  );
  await page.goto(`${site}/index.html?${component}`);
  await page.locator('body[data-ready]').waitFor({ state: 'attached' });
  page.once('close', () => void rm(outDir, { recursive: true, force: true }));
  return page;
}

/** How long the page's thread worked, in milliseconds: not while it waited for a processor that others had. */
export async function busy(page: Page, action: () => Promise<unknown>): Promise<number> {
  const client = await page.context().newCDPSession(page);
  await client.send('Performance.enable', { timeDomain: 'threadTicks' });
  const before = await taskTime(client);
  await action();
  const after = await taskTime(client);
  await client.detach();
  return (after - before) * 1000;
}

async function taskTime(client: CDPSession): Promise<number> {
  const { metrics } = await client.send('Performance.getMetrics');
  return metrics.find(({ name }) => name === 'TaskDuration')?.value ?? 0;
}
