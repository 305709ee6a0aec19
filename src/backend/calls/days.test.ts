// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { fakeBackend, tokenFor } from '../testing/fakeBackend';
import { storeTokens } from '../tokens';
import { getClosedDayDates, getDaysToAutoClose, guardarOcultosDelDia } from './days';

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
