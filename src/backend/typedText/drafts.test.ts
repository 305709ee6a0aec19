// @vitest-environment jsdom
import { IDBFactory, IDBKeyRange } from 'fake-indexeddb';
import { beforeEach, expect, test, vi } from 'vitest';

/** The browser's, which knows what each page holds until that is gone. */
const held: { name: string; page: number }[] = [];
let pages = 0;

beforeEach(() => {
  localStorage.clear();
  signIn('ana');
  held.length = 0;
  vi.stubGlobal('indexedDB', new IDBFactory());
  vi.stubGlobal('IDBKeyRange', IDBKeyRange);
});

const signIn = (id: string) => localStorage.setItem('authUser', JSON.stringify({ id }));

const lines = (mine: string, base: string, theirs: string) => {
  const added = mine.split('\n').filter((line) => !base.includes(line) && !theirs.includes(line));
  return [theirs, ...added].join('\n');
};

async function openPage() {
  const page = ++pages;
  vi.resetModules();
  const locks = {
    async request(name: string, act: () => Promise<unknown>) {
      const lock = { name, page };
      held.push(lock);
      return act().finally(() => held.splice(held.indexOf(lock), 1));
    },
    query: async () => ({ held }),
  };
  vi.stubGlobal('navigator', { locks });
  const texts = await import('.');
  return {
    ...texts,
    open: (stored = 'uno') => texts.openTypedText('dia', stored, lines),
    crash() {
      for (const lock of held.filter((each) => each.page === page)) {
        held.splice(held.indexOf(lock), 1);
      }
    },
  };
}

const pause = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));

test('a crash takes half a second of typing along at most, and a page that is open nothing', async () => {
  const one = await openPage();
  one.open().type('uno\ndos', 60_000);
  const two = await openPage();
  two.open().type('uno\ntres', 60_000);
  await pause(500);
  const other = (await openPage()).open();
  await pause(100);
  expect(other.value).toBe('uno');

  one.crash();
  two.crash();
  const text = (await openPage()).open();
  await vi.waitFor(() => expect(text.value.split('\n').sort()).toEqual(['dos', 'tres', 'uno']));
});

test('what somebody left waits for them, whoever signs in meanwhile', async () => {
  const page = await openPage();
  page.open().type('uno\ndos', 60_000);
  localStorage.removeItem('authUser');
  page.leaveTypedTexts();
  signIn('beto');
  const save = vi.fn();
  const his = page.open();
  his.saveWith(save, 0);
  await pause(100);
  expect([his.value, save.mock.calls]).toEqual(['uno', []]);
  page.forgetTypedTexts();

  signIn('ana');
  const hers = page.open();
  await vi.waitFor(() => expect(hers.value).toBe('uno\ndos'));
  expect(await page.isAnyTextUnsaved()).toBe(true);
  page.forgetTypedTexts();
  expect(await page.isAnyTextUnsaved()).toBe(false);
});
