/*
 * Checks the three helpers of the import that need no server: the order of pages, the rewriting of
 * links and the mark with the date. The pages are made up by a small helper, and the expected
 * values are written out in full.
 */
import { expect, test } from 'vitest';
import type { NotionPage } from '../../../records/notion';
import { conVinculos, marcaDeImportacion, ordenarPaginas } from './importing';

/**
 * The title repeats the id, and the parent's key is left out altogether when none is given, as for
 * a page at the top.
 */
const page = (notion_id: string, parent_notion_id?: string): NotionPage => ({
  notion_id,
  title: notion_id,
  is_database: false,
  ...(parent_notion_id ? { parent_notion_id } : {}),
});

test('each page comes once and after the one that it lies in, also where two lie in each other', () => {
  // 'c' comes first in the list but pulls 'b', and 'b' pulls 'a', ahead of itself. The parent of
  // 'd' isn't in the list, so 'd' counts as a page at the top.
  const pages = [page('c', 'b'), page('a'), page('b', 'a'), page('d', 'gone'), page('x', 'y')];
  const order = ordenarPaginas([...pages, page('y', 'x')]).map(({ notion_id }) => notion_id);
  expect(order.slice(0, 4)).toEqual(['a', 'b', 'c', 'd']);
  // Neither 'x' nor 'y' can rightly come first, so the test sorts them and asks only that both are
  // there once.
  expect(order.slice(4).sort()).toEqual(['x', 'y']);
});

test('links lead to the documents that were made, and others stay', () => {
  const documents = new Map([['ab12', 7]]);
  // Capitals in a link don't matter, an unknown id stays as it was, and 'ab1' isn't taken for the
  // start of 'ab12'.
  expect(conVinculos('"#nref-AB12" "#nref-ff" #nref-ab1', documents)).toBe(
    '"#qvdoc-7" "#nref-ff" #nref-ab1',
  );
});

test('the mark has the day, two digits each', () => {
  // Months count from 0 in a Date, so the 2 is March and appears as 03.
  expect(marcaDeImportacion(new Date(2026, 2, 5))).toBe('(Notion Import 05/03/26)');
});
