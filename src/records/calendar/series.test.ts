import { expect, test } from 'vitest';
import { addDays } from '../days';
import {
  dayPartsOf,
  type EventRecurrence,
  expandOccurrences,
  firstRepetition,
  moveRepetition,
  type RepeatingEvent,
  repetitionsOf,
  withoutRepetition,
} from './series';

const repeats = (rule: Partial<EventRecurrence>): EventRecurrence => ({
  type: 'weekly',
  interval: 1,
  byweekday: [0],
  monthly_mode: 'dom',
  monthly_ordinal: 1,
  monthly_weekday: 0,
  count: null,
  until: null,
  exdates: [],
  ...rule,
});

/** 1 March 2027 is a Monday. */
const from = (start_date: string, rule: Partial<EventRecurrence>): RepeatingEvent => ({
  start_date,
  recurrence: repeats(rule),
});

const short = (days: string[]) => days.map((day) => day.slice(5)).join(' ');

test.each<[string, string, Partial<EventRecurrence>, string]>([
  ['begins with the first day that the rule names', '2027-03-02', {}, '03-08 03-15 03-22 03-29'],
  [
    'every second week counts weeks from Monday on',
    '2027-03-05',
    { interval: 2, byweekday: [0, 4] },
    '03-05 03-15 03-19 03-29',
  ],
  ['counts deleted ones', '2027-03-01', { count: 3, exdates: ['2027-03-08'] }, '03-01 03-15'],
  ['takes place on the last day, too', '2027-03-01', { until: '2027-03-15' }, '03-01 03-08 03-15'],
  ['leaves out months without the day', '2026-12-31', { type: 'monthly' }, '03-31'],
  [
    'the last Friday of every month',
    '2020-01-31',
    { type: 'monthly', monthly_mode: 'dow', monthly_ordinal: -1, monthly_weekday: 4 },
    '03-26',
  ],
  ['a count that ended long ago', '2020-01-01', { type: 'daily', count: 999 }, ''],
])('%s', (_, start, rule, days) =>
  expect(short(repetitionsOf(from(start, rule), '2027-03-01', '2027-03-31'))).toBe(days),
);

test('a series from another zone takes place on the days of the reader', () => {
  const shown = (repetition: string, day: string) => {
    return { repetition, start_date: day, end_date: day, start_time: '01:00', end_time: '02:00' };
  };
  const days = [shown('2027-03-01', '2027-03-02'), shown('2027-03-08', '2027-03-09')];
  const event = { ...from('2027-03-01', {}), days };
  expect(expandOccurrences(event, '2027-03-01', '2027-03-08')).toEqual(['2027-03-02']);
});

test('29 February comes every four years', () => {
  const birthday = from('1960-02-29', { type: 'yearly', exdates: ['1960-02-29'] });
  expect(firstRepetition(birthday)).toBe('1964-02-29');
});

test.each<[string, Omit<RepeatingEvent, 'start_date'>, string]>([
  ['over midnight', { start_time: '23:00', end_time: '01:00' }, '08 1380-1440, 09 0-60'],
  [
    'until midnight',
    { end_date: '2027-03-02', start_time: '22:00', end_time: '00:00' },
    '08 1320-1440',
  ],
  ['without an end', { start_time: '23:30' }, '08 1410-1440'],
  ['without length', { start_time: '10:00', end_time: '10:00' }, '08 600-600'],
  ['two whole days', { end_date: '2027-03-02', all_day: true }, '08 0-1440, 09 0-1440'],
])('the days of an event %s', (_, times, expected) => {
  const event = { ...from('2027-03-01', {}), ...times };
  const parts = dayPartsOf(event, '2027-03-03', '2027-03-10');
  expect(parts.map(({ day, start, end }) => `${day.slice(8)} ${start}-${end}`).join(', ')).toBe(
    expected,
  );
  expect(parts.every(({ repetition }) => repetition === '2027-03-08')).toBe(true);
});

test('a day that is cut at midnight shows what began the day before', () => {
  const event = { ...from('2027-03-01', {}), start_time: '23:00', end_time: '01:00' };
  expect(dayPartsOf(event, '2027-03-09', '2027-03-09')).toEqual([
    { day: '2027-03-09', repetition: '2027-03-08', first: '2027-03-08', start: 0, end: 60 },
  ]);
});

test('the days of an event that lasts for ever are only those that are asked for', () => {
  const always = { start_date: '0001-01-01', end_date: '9999-12-31', all_day: true };
  const begin = performance.now();
  const parts = dayPartsOf(always, '2027-03-01', '2027-03-02');
  expect(parts.map(({ day }) => day)).toEqual(['2027-03-01', '2027-03-02']);
  expect(performance.now() - begin).toBeLessThan(500);
});

test('repetitions that came with their days are shown as they came', () => {
  const night = { ...from('2027-03-01', {}), start_time: '22:00', end_time: '23:30' };
  const days = [
    {
      repetition: '2027-03-08',
      start_date: '2027-03-09',
      end_date: '2027-03-09',
      start_time: '00:00',
      end_time: '01:30',
    },
  ];
  expect(dayPartsOf({ ...night, days }, '2027-03-01', '2027-03-31')).toEqual([
    { day: '2027-03-09', repetition: '2027-03-08', first: '2027-03-09', start: 0, end: 90 },
  ]);
});

const five = from('2027-03-01', { count: 5, exdates: ['2027-03-08'] });
const allOf = (event: RepeatingEvent | null) =>
  event && short(repetitionsOf(event, '2027-01-01', '2027-12-31'));

test.each([
  ['this', '2027-03-15', '03-01 03-22 03-29'],
  ['future', '2027-03-22', '03-01 03-15'],
  ['future', '2027-03-01', null],
  ['all', '2027-03-15', null],
] as const)('deleting %s on %s leaves %s', (scope, day, left) =>
  expect(allOf(withoutRepetition(five, scope, day))).toBe(left),
);

test('the last repetition takes the event along, and an end by day replaces the count', () => {
  const last = from('2027-03-01', { count: 2, exdates: ['2027-03-01'] });
  expect(withoutRepetition(last, 'this', '2027-03-08')).toBeNull();
  const shorter = withoutRepetition(five, 'future', '2027-03-22')?.recurrence;
  expect(shorter).toMatchObject({ count: null, until: '2027-03-21' });
});

const twice = { interval: 2, byweekday: [0, 4], exdates: ['2027-03-19'], until: '2027-04-02' };
const secondTuesday = { type: 'monthly', monthly_mode: 'dow', monthly_ordinal: 2 } as const;

test.each<
  [string, RepeatingEvent, 'this' | 'future' | 'all', string, string, string | null, string]
>([
  ['one', five, 'this', '2027-03-15', '2027-03-17', '03-01 03-22 03-29', '03-17'],
  ['the rest', five, 'future', '2027-03-22', '2027-03-23', '03-01 03-15', '03-23 03-30'],
  ['all', five, 'all', '2027-03-15', '2027-03-14', null, '02-28 03-14 03-21 03-28'],
  [
    'two days a week beyond the weekend',
    from('2027-03-01', twice),
    'all',
    '2027-03-01',
    '2027-03-04',
    null,
    '03-04 03-08 03-18 04-01 04-05',
  ],
  [
    // In September the second Wednesday comes before the second Tuesday.
    'a weekday of the month, with a deleted one and an end',
    from('2027-07-13', {
      ...secondTuesday,
      monthly_weekday: 1,
      exdates: ['2027-09-14'],
      until: '2027-10-12',
    }),
    'all',
    '2027-07-13',
    '2027-07-14',
    null,
    '07-14 08-11 10-13',
  ],
])('moves %s', (_, event, scope, day, to, stays, moved) => {
  const result = moveRepetition(event, scope, day, to);
  expect([allOf(result.stays), allOf(result.moved)]).toEqual([stays, moved]);
});

/** Mondays, Wednesdays and Fridays. */
const thrice = (rule: Partial<EventRecurrence>) =>
  from('2027-03-01', { byweekday: [0, 2, 4], until: '2027-03-19', ...rule });

test.each<[string, Partial<EventRecurrence>, string, string, string]>([
  ['Wednesday to Thursday', {}, '10', '11', '03-11 03-12 03-15 03-18 03-19'],
  [
    'a day of which some are deleted, beside another',
    { exdates: ['2027-03-15', '2027-03-17'] },
    ...(['10', '11', '03-11 03-12 03-19'] as const),
  ],
  ['Friday to before Wednesday', {}, '12', '09', '03-09 03-15 03-16 03-17'],
  ['Wednesday to the next week', {}, '10', '16', '03-12 03-15 03-16 03-19 03-23'],
  ['the last but one to after the last', { count: 6 }, '10', '13', '03-12 03-13'],
  ['Wednesday to Friday, which there is', {}, '10', '12', '03-12 03-15 03-19'],
  ['every second Wednesday', { interval: 2 }, '17', '18', '03-18 03-19'],
])('from a day on %s goes, and the other weekdays stay', (_, rule, day, to, moved) => {
  const [at, there] = [day, to].map((each) => `2027-03-${each}`) as [string, string];
  const series = moveRepetition(thrice(rule), 'future', at, there).moved;
  expect(allOf(series)).toBe(moved);
  expect(series).toMatchObject({ start_date: `2027-${moved.slice(0, 5)}` });
  expect(series.recurrence?.until).toBe(`2027-${moved.slice(-5)}`);
});

test.each([
  ['Friday', '03-19', '03-22', '03-01 03-03 03-05 03-17', '03-29 03-31 04-12', '03-22 04-05'],
  [
    'the first Monday',
    '03-01',
    '03-09',
    null,
    '03-03 03-05 03-17 03-19 03-31 04-02',
    '03-09 04-06 04-20',
  ],
  [
    'Friday to before',
    '03-19',
    '03-12',
    '03-01 03-03 03-05 03-17',
    '03-29 03-31 04-12',
    '03-12 03-26',
  ],
])('of every second week %s goes to another week alone', (_, day, to, stays, others, moved) => {
  const series = thrice({
    interval: 2,
    until: '2027-04-14',
    exdates: ['2027-03-15', '2027-04-14'],
  });
  const parted = moveRepetition(series, 'future', `2027-${day}`, `2027-${to}`);
  expect([parted.stays, parted.others ?? null, parted.moved].map(allOf)).toEqual([
    stays,
    others,
    moved,
  ]);
});

test.each<[string, Partial<EventRecurrence>, string]>([
  ['every day', { type: 'daily' }, '9999-12-31'],
  ['every month until the end of time', { type: 'monthly', until: '9999-12-30' }, '9999-12-02'],
])('a series that takes place %s moves at once, whatever is deleted', (_, rule, last) => {
  const deleted = Array.from({ length: 5000 }, (_, day) => addDays('2027-03-01', day));
  const begin = performance.now();
  const { moved } = moveRepetition(
    from('2027-03-01', { ...rule, exdates: deleted }),
    'all',
    '2027-03-01',
    '2027-03-02',
  );
  expect(performance.now() - begin).toBeLessThan(2000);
  expect(repetitionsOf(moved, '2027-03-01', '2040-11-01')).toEqual([]);
  expect(repetitionsOf(moved, '9999-11-30', '9999-12-31').at(-1)).toBe(last);
});

test('another rule from a day on goes on counting, unless it says how often', () => {
  const rule = (count: number) => repeats({ byweekday: [0, 2], count });
  const moved = (count: number) =>
    allOf(moveRepetition(five, 'future', '2027-03-22', '2027-03-22', rule(count)).moved);
  expect([moved(5), moved(3)]).toEqual(['03-22 03-24', '03-22 03-24 03-29']);
});

test('what moves keeps its length and all else', () => {
  const event = { ...five, end_date: '2027-03-02', title: 'Guardia' };
  const { moved } = moveRepetition(event, 'this', '2027-03-15', '2027-03-31');
  expect(moved).toEqual({
    title: 'Guardia',
    start_date: '2027-03-31',
    end_date: '2027-04-01',
    recurrence: null,
  });
});
