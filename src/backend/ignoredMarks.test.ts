// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { fakeBackend, tokenFor } from './testing/fakeBackend';
import { storeTokens } from './tokens';

beforeEach(() => {
  localStorage.clear();
  storeTokens(tokenFor(3600));
  vi.useFakeTimers({ now: new Date(2027, 2, 10, 12), toFake: ['Date'] });
});
afterEach(() => vi.useRealTimers());

/** As a page that has just been loaded. */
async function visit() {
  vi.resetModules();
  return import('./ignoredMarks');
}

test('only what the server missed is sent again, an emptied list too', async () => {
  let status = 200;
  const { calls } = fakeBackend({ '*': () => ({ status }) });
  const sent = () =>
    calls.splice(0).map(({ body }) => [String(body.p_date).slice(-2), body.p_ocultos]);

  const first = await visit();
  const task = first.ignoreKey('task', 'Llamar a José');
  first.setIgnoredMarks('w', '2027-03-10', new Set([task]));
  first.setIgnoredMarks('w', '2027-03-10', new Set([task, 'def_x']));
  await vi.waitFor(() => expect(calls.length).toBeGreaterThan(0));
  expect(sent().at(-1)).toEqual(['10', ['task_llamar a jose', 'def_x']]);
  status = 500;
  first.setIgnoredMarks('w', '2027-03-09', new Set());
  await vi.waitFor(() => expect(calls).toHaveLength(1));
  expect(sent()).toEqual([['09', []]]);

  status = 200;
  const second = await visit();
  second.resyncIgnoredMarks('w');
  second.resyncIgnoredMarks('w');
  await vi.waitFor(() => expect(calls).toHaveLength(1));
  expect(sent()).toEqual([['09', []]]);
  expect([...second.getIgnoredMarks('w', '2027-03-10')]).toHaveLength(2);

  const third = await visit();
  third.resyncIgnoredMarks('w');
  third.setIgnoredMarks(null, '2027-03-10', new Set(['task_y']));
  await new Promise((resolve) => setTimeout(resolve, 20));
  expect(sent()).toEqual([]);
});

test('what was hidden on another device is hidden here, too, unless this one knows better', async () => {
  const rows = [{ date: '2027-03-10', ocultos: ['task_x'] }];
  fakeBackend({ daily_notes: () => ({ body: rows }), '*': () => ({ status: 500 }) });
  const { getIgnoredMarks, refreshIgnoredMarks, setIgnoredMarks } = await visit();
  await refreshIgnoredMarks('w', '2027-03-10');
  expect([...getIgnoredMarks('w', '2027-03-10')]).toEqual(['task_x']);

  setIgnoredMarks('w', '2027-03-10', new Set());
  await refreshIgnoredMarks('w', '2027-03-10');
  expect([...getIgnoredMarks('w', '2027-03-10')]).toEqual([]);
});
