// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { type Answer, fakeBackend, tokenFor } from '../../backend/testing/fakeBackend';
import { storeTokens } from '../../backend/tokens';
import { forgetTypedTexts } from '../../backend/typedText';
import type { DailyNote } from '../../records/dailyNote';
import { DailyStore } from './DailyStore';

const TODAY = '2026-03-11';

/** What the server has, and whether it answers at all. */
let notes: Record<string, DailyNote>;
let isDown: boolean;
/** Why it saves nothing. */
let refusal: string;
let asked: string[];
let close: () => void;

function put(date: string, content: string, more: Partial<DailyNote> = {}) {
  notes[date] = { ...notes[date], id: date, date, content, content_hash: `#${content}`, ...more };
  return notes[date];
}

function write({ date, content, base_hash }: Record<string, unknown>): Answer {
  if (refusal) return { status: 400, body: { error: refusal } };
  const note = notes[String(date)];
  if (note?.closed_at) return { status: 409, body: { code: 'day_closed' } };
  const isOther = note && note.content_hash !== (base_hash ?? '#');
  if (isOther) return { status: 409, body: { code: 'note_changed', note } };
  return { body: { data: put(String(date), String(content)) } };
}

async function open(): Promise<DailyStore> {
  const store = new DailyStore({ workspaceId: 'w', getToken: () => tokenFor(3600) });
  close = store.open();
  await pass(10);
  return store;
}

const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);
const dates = (store: DailyStore) => store.getView().days.map(({ date }) => date);
const textOf = (store: DailyStore, date = TODAY) => store.day(date)?.getView().content;

beforeEach(() => {
  vi.useFakeTimers({ now: new Date(`${TODAY}T12:00:00`) });
  for (const method of ['error', 'warn'] as const) vi.spyOn(console, method).mockReturnValue();
  localStorage.clear();
  storeTokens(tokenFor(3600));
  notes = {};
  isDown = false;
  refusal = '';
  asked = [];
  const answer =
    (how: (body: Record<string, unknown>) => Answer) =>
    ({ body, name }: { body: Record<string, unknown>; name: string }) => {
      asked.push(name);
      return isDown ? { status: 500 } : how(body);
    };
  fakeBackend({
    'get-daily-notes': answer(({ dates }) => ({
      body: { data: (dates as string[]).flatMap((date) => notes[date] ?? []) },
    })),
    'write-daily-note': answer(write),
    daily_notes: answer(() => ({ body: Object.values(notes) })),
  });
});
afterEach(() => {
  close();
  forgetTypedTexts();
  vi.useRealTimers();
});

test('a day that cannot be read is no empty one: it is asked for again, and older ones wait', async () => {
  put(TODAY, 'hoy');
  isDown = true;
  const store = await open();
  expect(store.getView()).toMatchObject({ days: [], isLoading: false, error: expect.anything() });
  asked = [];
  await store.loadMoreDays();
  expect(asked).toEqual([]);
  store.showError(null);
  await pass(10_000);
  expect(store.getView().error).toBeNull();
  isDown = false;
  await pass(10_000);
  expect(store.getView()).toMatchObject({ error: null, days: { length: 7 } });
  await store.loadMoreDays();
  expect(dates(store).at(-1)).toBe('2026-02-28');
});

test('a new day comes on top, and what was typed the evening before stays', async () => {
  const store = await open();
  isDown = true;
  store.day(TODAY)?.type('a última hora');
  await pass(12 * 3_600_000);
  isDown = false;
  await store.catchUp();
  expect(dates(store).slice(0, 2)).toEqual(['2026-03-12', TODAY]);
  expect(textOf(store)).toBe('a última hora');
  await pass(30_000);
  expect(notes[TODAY]?.content).toBe('a última hora');
});

test('the device shows at once what it had, and asks only for what is new', async () => {
  put(TODAY, 'uno');
  put('2026-03-10', 'ayer');
  await open();
  close();
  put(TODAY, 'dos', { ignored_at: 'sí' });
  asked = [];
  const store = new DailyStore({ workspaceId: 'w', getToken: () => tokenFor(3600) });
  close = store.open();
  expect(textOf(store)).toBe('uno');
  await pass(10);
  expect(store.day(TODAY)?.getView()).toMatchObject({ content: 'dos', ignored_at: 'sí' });
  expect(asked).toEqual(['daily_notes', 'get-daily-notes']);
});

test("today's note is there as soon as the workspace has brought it, unless the device knows better", async () => {
  put(TODAY, 'dos');
  const brought = { id: TODAY, date: TODAY, content: 'uno', content_hash: '#uno' };
  const bringTo = (store: DailyStore) => {
    close = store.open();
    store.bring(brought);
    return textOf(store);
  };
  const first = new DailyStore({ workspaceId: 'w', getToken: () => tokenFor(3600) });
  expect(bringTo(first)).toBe('uno');
  await pass(10);
  expect(textOf(first)).toBe('dos');
  expect(first.getView().days).toHaveLength(7);
  close();
  expect(bringTo(new DailyStore({ workspaceId: 'w', getToken: () => tokenFor(3600) }))).toBe('dos');
});

test('an answer that was under way before a save says nothing about the text', async () => {
  put(TODAY, 'viejo');
  const store = await open();
  const day = store.day(TODAY);
  const reading = day?.refresh();
  day?.type('nuevo');
  await Promise.all([reading, day?.saveNow()]);
  expect(textOf(store)).toBe('nuevo');
});

test('words that came too late for the closing wait until the day is open again', async () => {
  put(TODAY, 'uno');
  const store = await open();
  put(TODAY, 'uno', { closed_at: 'ya' });
  store.day(TODAY)?.type('uno y medio');
  const saving = expect(store.day(TODAY)?.saveNow()).rejects.toThrow();
  await pass(10_000);
  await saving;
  expect(store.day(TODAY)?.getView()).toMatchObject({ closed_at: 'ya', content: 'uno y medio' });
  put(TODAY, 'uno', { closed_at: null });
  await store.catchUp();
  await pass(0);
  expect(notes[TODAY]?.content).toBe('uno y medio');
});

test('a day that was closed anew elsewhere is read again, though its text is the same', async () => {
  put(TODAY, 'uno', { closed_at: 'antes', closure_id: 1 });
  const store = await open();
  put(TODAY, 'uno', { closed_at: 'ahora', closure_id: 2 });
  await store.catchUp();
  await pass(0);
  expect(store.day(TODAY)?.getView().closure_id).toBe(2);
});

test('why a note is refused is said for as long as it is', async () => {
  put(TODAY, 'hoy');
  const store = await open();
  refusal = 'La nota es demasiado larga.';
  store.day(TODAY)?.type('hoy y más');
  await pass(3_000);
  expect(store.getView().error?.text).toContain(refusal);
  refusal = '';
  await pass(10_000);
  expect(store.getView().error).toBeNull();
  expect(notes[TODAY]?.content).toBe('hoy y más');
});
