// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { fakeBrowser } from '../testing/fakeBrowser';

let browser: ReturnType<typeof fakeBrowser>;

beforeEach(() => {
  browser = fakeBrowser();
  signIn('ana');
});

const signIn = (id: string) => localStorage.setItem('authUser', JSON.stringify({ id }));

const lines = (mine: string, base: string, theirs: string) => {
  const added = mine.split('\n').filter((line) => !base.includes(line) && !theirs.includes(line));
  return [theirs, ...added].join('\n');
};

const openPage = () =>
  browser.open(async () => {
    const texts = await import('.');
    return {
      ...texts,
      open: (stored = 'uno') => texts.openTypedText('dia', stored, lines),
    };
  });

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

test('the last words count, also where the clock was put back before them', async () => {
  const page = await openPage();
  const text = page.open();
  text.type('uno\ndos', 60_000);
  await pause(500);
  const now = vi.spyOn(Date, 'now').mockReturnValue(Date.now() - 3_600_000);
  text.type('uno\ndos\ntres', 60_000);
  text.keepOnDevice();
  now.mockRestore();
  page.crash();
  const next = (await openPage()).open();
  await vi.waitFor(() => expect(next.value).toBe('uno\ndos\ntres'));
});
