import { gzipSync } from 'node:zlib';
import type { Page } from 'playwright-core';

/** Counts the JavaScript that a page loads from now on, in kB gzipped. */
export function countScripts(page: Page): () => Promise<number> {
  const sizes: Promise<number>[] = [];
  page.on('response', (response) => {
    if (response.request().resourceType() !== 'script') return;
    const size = response.body().then((body) => gzipSync(body).length);
    // Scripts that come after the count, while the page is closed already, interest nobody.
    size.catch(() => {});
    sizes.push(size);
  });
  return async () => {
    const all = await Promise.all(sizes);
    return Math.round(all.reduce((sum, size) => sum + size, 0) / 1000);
  };
}
