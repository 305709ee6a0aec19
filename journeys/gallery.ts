import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type Browser, chromium, type Locator, type Page } from 'playwright-core';
import { build, type PreviewServer, preview } from 'vite';
import { afterAll, afterEach, beforeAll } from 'vitest';
import { findChromium } from '../scripts/chromium.mjs';

const PAGE = 'src/ui/gallery/index.html';
export const WINDOW = { width: 1280, height: 860 };

/**
 * The page that shows the whole kit, for what depends on a real layout: places, scrolling, focus,
 * the mouse. Returns how to open it at an interface zoom.
 */
export function gallery(): (zoom?: number) => Promise<Page> {
  let browser: Browser;
  let site: PreviewServer;
  let folder: string;

  beforeAll(async () => {
    folder = await mkdtemp(join(tmpdir(), 'quorvanelle-kit-'));
    await build({
      logLevel: 'error',
      build: { outDir: folder, rollupOptions: { input: PAGE } },
    });
    site = await preview({ logLevel: 'error', build: { outDir: folder }, preview: { port: 0 } });
    const executablePath = findChromium();
    browser = await chromium.launch(executablePath ? { executablePath } : {});
  });
  afterEach(() => Promise.all(browser.contexts().map((context) => context.close())));
  afterAll(async () => {
    await browser?.close();
    await site?.close();
    await rm(folder, { recursive: true, force: true });
  });

  return async (zoom = 1) => {
    const context = await browser.newContext({ viewport: WINDOW, locale: 'es-AR' });
    await context.addInitScript((value) => {
      localStorage.setItem('workspace_ui_zoom', String(value));
    }, zoom);
    const page = await context.newPage();
    await page.goto(`${site.resolvedUrls?.local[0]}${PAGE}`);
    return page;
  };
}

/** Where an element stands in the window, once it has come to rest. */
export async function boxOf(element: Locator) {
  await element.evaluate((box) => Promise.all(box.getAnimations().map(({ finished }) => finished)));
  const box = await element.boundingBox();
  if (!box) throw new Error('The element is not on the page.');
  return { ...box, right: box.x + box.width, bottom: box.y + box.height };
}
