// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { fakeBackend, tokenFor } from '../testing/fakeBackend';
import { storeTokens } from '../tokens';
import {
  getClosedDayDates,
  getDaysToAutoClose,
  guardarOcultosDelDia,
  writeDailyNote,
} from './days';

beforeEach(() => {
  vi.useFakeTimers({ now: new Date(2027, 2, 10, 12), toFake: ['Date'] });
  storeTokens(tokenFor(3600));
});
afterEach(() => vi.useRealTimers());

/** The addresses asked for; a column may be named twice in them. */
function addresses(rows: unknown, status = 200) {
  const asked: URLSearchParams[] = [];
  vi.stubGlobal('fetch', async (address: string) => {
    asked.push(new URL(address).searchParams);
    return new Response(JSON.stringify(rows), { status });
  });
  return asked;
}

test.each([
  [2028, 2, '2028-02-01', '2028-02-29'],
  [2027, 4, '2027-04-01', '2027-04-30'],
  [2027, 12, '2027-12-01', '2027-12-31'],
])('the closed days of %i-%i', async (year, month, first, last) => {
  const asked = addresses([{ date: first }]);
  expect(await getClosedDayDates('w', year, month)).toEqual([first]);
  expect(asked[0]?.getAll('date')).toEqual([`gte.${first}`, `lte.${last}`]);
});

test('days to close by themselves: the eight before today; none when they cannot be read', async () => {
  const asked = addresses([{ date: '2027-03-09' }, { date: null }]);
  expect(await getDaysToAutoClose('w')).toEqual(['2027-03-09']);
  const query = asked[0];
  expect(query?.getAll('date')).toEqual(['lt.2027-03-10', 'gte.2027-03-02']);
  const anHourAgo = new Date(2027, 2, 10, 11).toISOString();
  expect(query?.get('or')).toBe(
    `(auto_close_attempted_at.is.null,and(auto_close_attempts.lt.3,auto_close_attempted_at.lt.${anHourAgo}))`,
  );
  addresses({ error: 'no' }, 500);
  expect(await getDaysToAutoClose('w')).toEqual([]);
});

test('what is hidden on a day is always sent as a list', async () => {
  const { calls } = fakeBackend({ '*': () => ({ body: {} }) });
  await guardarOcultosDelDia('w', '2027-03-10', 'task_x');
  await guardarOcultosDelDia('w', '', ['task_x']);
  expect(calls.map(({ body }) => body)).toEqual([
    { p_workspace_id: 'w', p_date: '2027-03-10', p_ocultos: [] },
  ]);
});

test('a note that somebody else changed meanwhile keeps the words of both', async () => {
  const written = (...words: string[]) =>
    JSON.stringify(words.map((id) => ({ id, type: 'paragraph', content: id })));
  const note = { content: written('ayer', 'suya'), content_hash: 'h2' };
  const refused = { status: 409, body: { error: 'no', code: 'note_changed', note } };
  const { calls } = fakeBackend({
    '*': ({ body }) =>
      body?.base_hash === 'h2' ? { body: { data: { id: 1, content_hash: 'h3' } } } : refused,
  });
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const base = { content: written('ayer'), content_hash: 'h1' };
  const saved = await writeDailyNote('2027-03-10', 'w', written('ayer', 'mía'), null, base);
  expect(saved).toEqual({ id: 1, content_hash: 'h3', content: written('ayer', 'suya', 'mía') });
  expect(calls).toHaveLength(2);
  // Closed days and the like are refused as ever.
  await expect(writeDailyNote('2027-03-10', 'w', 'x')).rejects.toThrow('no');
});
