// @vitest-environment jsdom
import { act, useState } from 'react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { render } from '../../ui/testing';
import { saveClosedText, saveLeftTexts } from './left';
import { forgetTypedTexts, openTypedText } from './open';
import { THIS_PAGE } from './pages';
import { United } from './typedText';
import { useAutosave } from './useAutosave';

type Saving = { key: string; value: string; done(): void; fail(): void };
let savings: Saving[];
let type: (text: string) => void;
let state: string;

function Field({ id, text }: { id: string; text: string }) {
  const [value, setValue] = useState(text);
  type = (next) => act(() => setValue(next));
  const { saveState } = useAutosave(
    id,
    value,
    (saved) =>
      new Promise<void>((done, reject) => {
        savings.push({ key: id, value: saved, done, fail: () => reject(new Error('No')) });
      }),
    800,
    { onNewer: setValue, merge: (mine, _, theirs) => `${theirs}+${mine}` },
  );
  state = saveState;
  return <>{value}</>;
}

const pass = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));
const answer = async (index: number, how: 'done' | 'fail' = 'done') => {
  savings[index]?.[how]();
  await pass(0);
};
const open = (id: string, text: string) => render(<Field key={id} id={id} text={text} />);
const sent = () => savings.map(({ key, value }) => `${key}: ${value}`);
/** The page is gone with all that it had in memory; the device keeps what was stored. */
const closePage = () => {
  window.dispatchEvent(new Event('pagehide'));
  const stored = Object.entries({ ...localStorage });
  forgetTypedTexts();
  for (const [key, text] of stored) {
    localStorage.setItem(key, String(text).replace(THIS_PAGE, 'gone'));
  }
};
/** What earlier pages left is read while the page goes on. */
const reopen = async (id: string, text: string) => {
  const page = open(id, text);
  await pass(1);
  return page.container;
};

beforeEach(() => {
  vi.useFakeTimers();
  savings = [];
});
afterEach(() => {
  forgetTypedTexts();
  vi.useRealTimers();
});

it('saves after a quiet moment, one save at a time and the newest text next', async () => {
  open('a', 'uno');
  await pass(5_000);
  expect(sent()).toEqual([]);
  type('dos');
  await pass(500);
  type('tres');
  await pass(800);
  expect(sent()).toEqual(['a: tres']);
  type('cuatro');
  type('cinco');
  await pass(5_000);
  expect(sent()).toEqual(['a: tres']);
  await answer(0);
  expect(sent()).toEqual(['a: tres', 'a: cinco']);
  await answer(1);
  expect(state).toBe('saved');
  await pass(2_000);
  expect(state).toBe('idle');
  for (let letters = 0; letters < 25; letters++) {
    type(`seis${letters}`);
    await pass(500);
  }
  expect(sent().slice(2)).toEqual(['a: seis19']);
});

it('finishes the save of an item that was left, and shows the newest text when it is opened again', async () => {
  const first = open('a', 'uno');
  type('dos');
  first.unmount();
  const other = open('b', 'otro');
  type('otro más');
  other.unmount();
  expect(sent()).toEqual(['a: dos', 'b: otro más']);
  // The list still has the old text.
  expect(open('a', 'uno').container.textContent).toBe('dos');
  await answer(0, 'fail');
  await pass(1_000);
  expect(sent().at(-1)).toBe('a: dos');
});

it('says that saving failed, and goes on trying', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  open('a', 'uno');
  type('dos');
  await pass(800);
  for (const [index, wait] of [1_000, 2_000, 4_000, 0].entries()) {
    await answer(index, 'fail');
    await pass(wait);
  }
  expect(state).toBe('error');
  await act(async () => window.dispatchEvent(new Event('online')));
  await answer(4);
  expect(state).toBe('saved');
  expect(localStorage).toHaveLength(0);
});

it('finds what a closed page could not save', async () => {
  const page = open('a', 'uno');
  type('dos');
  closePage();
  page.unmount();
  savings = [];
  expect((await reopen('a', 'uno')).textContent).toBe('dos');
  await pass(800);
  expect(sent()).toEqual(['a: dos']);
  await answer(0);
  expect(localStorage).toHaveLength(0);
});

it('saves it at the next start, unless a screen has it open by then', async () => {
  const page = open('recap_1', 'uno');
  type('dos');
  closePage();
  page.unmount();
  const saved = vi.fn();
  const owner = {
    saveLeftText: (key: string) =>
      saveClosedText(key, {
        stored: 'tres',
        save: saved,
        merge: (mine, _, theirs) => theirs + mine,
      }),
  };
  const start = () => saveLeftTexts({ recap: async () => owner });
  expect(await start()).toBe(false);
  expect(saved.mock.calls).toEqual([['tresdos', 'tres']]);
  expect(localStorage).toHaveLength(0);

  open('recap_2', 'uno');
  type('dos');
  window.dispatchEvent(new Event('pagehide'));
  await start();
  expect(saved).toHaveBeenCalledTimes(1);
});

it('forgets a text that arrived after its page was closed', async () => {
  const page = open('a', 'uno');
  type('dos');
  closePage();
  page.unmount();
  await reopen('a', 'dos');
  expect(localStorage).toHaveLength(0);
});

it('unites it with what others wrote meanwhile', async () => {
  const page = open('a', 'uno');
  type('dos');
  closePage();
  page.unmount();
  expect((await reopen('a', 'tres')).textContent).toBe('tres+dos');
});

it('takes in what the server united with a save, also under newer typing', async () => {
  const saves: string[][] = [];
  const text = openTypedText(
    'a',
    'uno',
    (mine, base, theirs) => `${theirs}${mine.slice(base.length)}`,
  );
  text.saveWith((value, confirmed) => {
    saves.push([confirmed, value]);
    return Promise.resolve(saves.length === 1 ? new United(`suyo, ${value}`) : undefined);
  }, 0);
  const seen: string[] = [];
  text.subscribe(() => seen.push(text.value));
  text.type('uno, dos', 100);
  await pass(99);
  const saving = text.flush();
  text.type('uno, dos, tres', 100);
  await saving;
  expect(saves).toEqual([
    ['uno', 'uno, dos'],
    ['suyo, uno, dos', 'suyo, uno, dos, tres'],
  ]);
  expect(seen.at(-1)).toBe('suyo, uno, dos, tres');
});

it('leaves saving to whoever wrote, unless own words wait too or they are gone', async () => {
  const saved: string[] = [];
  const text = openTypedText('shared', '');
  text.saveWith((value) => saved.push(value), 800);
  text.hear('Hola');
  await pass(20_000);
  expect(saved).toEqual([]);
  text.type('Hola a', 800);
  text.hear('Hola a todos');
  await pass(20_000);
  expect(saved).toEqual(['Hola a todos']);
  text.hear('Hola a todos!');
  text.type('Hola a todos!', 800);
  await pass(20_000);
  expect(saved).toEqual(['Hola a todos', 'Hola a todos!']);
});
