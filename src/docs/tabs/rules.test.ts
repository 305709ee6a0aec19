import { expect, test } from 'vitest';
import { refOf } from '../items';
import { closeTabs, type DocTab, NO_TABS, type OpenTabs, openTab } from './rules';

const tab = (key: string): DocTab => ({ ...refOf(key), name: key });

/** Tabs as a person sees them: "document:1 [canvas:1]" shows the second one. */
const read = (text: string): OpenTabs => {
  const words = text.split(' ').filter(Boolean);
  const active = words.find((word) => word.startsWith('['))?.slice(1, -1) ?? null;
  return { tabs: words.map((word) => tab(word.replace(/[[\]]/g, ''))), active };
};
const written = ({ tabs, active }: OpenTabs) =>
  tabs.map(({ name }) => (name === active ? `[${name}]` : name)).join(' ');

test.each([
  ['', 'document:1', '[document:1]'],
  ['[document:1]', 'document:2', '[document:2]'],
  ['document:1 [document:2] canvas:1', 'document:3', 'document:1 [document:3] canvas:1'],
  ['document:1 [canvas:1]', 'document:2', 'document:1 canvas:1 [document:2]'],
  ['[document:1]', 'canvas:1', 'document:1 [canvas:1]'],
  ['[document:1] canvas:1', 'canvas:1', 'document:1 [canvas:1]'],
])('in "%s", a press on %s in the tree gives "%s"', (before, key, after) => {
  expect(written(openTab(read(before), tab(key), 'place'))).toBe(after);
});

test('whatever else opens a document leaves the shown one its tab', () => {
  expect(written(openTab(read('[document:1]'), tab('document:2')))).toBe('document:1 [document:2]');
});

test('a double click opens one new tab, and takes no other’s place', () => {
  const clicked = openTab(read('[document:1] document:2'), tab('document:3'), 'place');
  expect(written(openTab(clicked, tab('document:3'), 'own'))).toBe(
    'document:1 document:2 [document:3]',
  );
  const later = openTab(openTab(clicked, tab('document:2'), 'place'), tab('document:3'), 'own');
  expect(written(later)).toBe('[document:3] document:2');
});

test.each([
  ['document:1 [document:2] document:3', ['document:2'], 'document:1 [document:3]'],
  ['document:1 [document:2]', ['document:2'], '[document:1]'],
  ['[document:1] canvas:1', ['canvas:1'], '[document:1]'],
  [
    'document:1 document:2 [document:3] canvas:3',
    ['document:1', 'document:3'],
    'document:2 [canvas:3]',
  ],
  ['[document:1]', ['document:1'], ''],
])('of "%s", closing %s leaves "%s"', (before, closed, after) => {
  expect(written(closeTabs(read(before), ({ name }) => closed.includes(name)))).toBe(after);
});

test('where a document was deleted, the first one left is shown', () => {
  const isClosed = ({ name }: DocTab) => name === 'document:2';
  const left = closeTabs(read('canvas:1 [document:2] document:3'), isClosed, 'first');
  expect(written(left)).toBe('[canvas:1] document:3');
});

test('closing all of them shows none', () => {
  expect(closeTabs(read('[document:1] canvas:1'), () => true)).toEqual(NO_TABS);
});
