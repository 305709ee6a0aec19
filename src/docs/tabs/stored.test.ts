// @vitest-environment jsdom
import { beforeEach, expect, test } from 'vitest';
import { keyOf } from '../items';
import { NO_TABS } from './rules';
import { readTabs, writeTabs } from './stored';

beforeEach(() => localStorage.clear());

const store = (tabs: unknown, active: unknown) => {
  localStorage.setItem('qv_doc_tabs_w', JSON.stringify(tabs));
  localStorage.setItem('qv_doc_active_tab_w', JSON.stringify(active));
};

test.each([
  [3, 'document:3'],
  ['file-9', 'file:9'],
  ['document:3', 'document:3'],
  ['canvas:3', 'canvas:3'],
  [44, null],
])('tabs of the older form are read, with %s active', (active, shown) => {
  const file = { id: 'file-9', name: 'a.pdf', type: 'file', fileUrl: '/a.pdf', documentId: 3 };
  store([{ id: 3, name: 'Acta' }, { id: 3, name: 'Mapa', type: 'canvas' }, file], active);
  const read = readTabs('w');
  expect(read.tabs.map(keyOf)).toEqual(['document:3', 'canvas:3', 'file:9']);
  expect(read.tabs[2]?.file).toMatchObject({ id: '9', file_url: '/a.pdf', document_id: 3 });
  expect(read.active).toBe(shown);

  writeTabs('w', read);
  expect(readTabs('w')).toEqual(read);
});

test.each([{}, null, [null, 'x', { type: 'holograma', id: 1 }]])('%j gives no tabs', (stored) => {
  store(stored, 1);
  expect(readTabs('w')).toEqual(NO_TABS);
});
