import type { PDFDocumentProxy } from 'pdfjs-dist';
import { beforeEach, expect, test, vi } from 'vitest';

let cache: typeof import('./documentCache');
let destroyed: string[];

beforeEach(async () => {
  vi.resetModules();
  cache = await import('./documentCache');
  destroyed = [];
});

const take = (key: string, promesa = Promise.resolve({} as PDFDocumentProxy)) =>
  cache.acquirePdfDocument(key, () => ({ promesa, destroy: () => destroyed.push(key) }));

test('keeps three closed documents, and drops the one that was closed longest ago', () => {
  for (const key of ['a', 'b', 'c']) cache.releasePdfDocument(take(key));
  cache.pdfViewState('a').page = 7;
  cache.pdfViewState('b').page = 8;
  const fourth = take('d');
  expect(destroyed).toEqual([]);
  cache.releasePdfDocument(fourth);
  expect(destroyed).toEqual(['a']);
  expect([cache.pdfViewState('a').page, cache.pdfViewState('b').page]).toEqual([1, 8]);
});

test('never drops what is on the screen', () => {
  const open = ['a', 'b', 'c', 'd'].map((key) => take(key));
  expect(destroyed).toEqual([]);
  cache.releasePdfDocument(open[1] as (typeof open)[number]);
  expect(destroyed).toEqual(['b']);
});

test('a view that failed gives back nothing of the one that came after it', async () => {
  const failed = take('a', Promise.reject(new Error('403')));
  await failed.promesa.catch(() => {});
  const shown = take('a');
  cache.releasePdfDocument(failed);
  for (const key of ['b', 'c', 'd']) cache.releasePdfDocument(take(key));
  expect(shown.usos).toBe(1);
  expect(destroyed).toEqual(['b']);
});
