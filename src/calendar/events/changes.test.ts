import { expect, test } from 'vitest';
import type { CalendarEvent } from '../../records/calendar/event';
import { normalizeRecurrence } from '../dialog/recurrence';
import {
  changesOf,
  movedSeries,
  movedWhole,
  repetitionMoved,
  shownWhen,
  withoutOccurrence,
} from './changes';

const event: CalendarEvent = {
  id: '1',
  title: 'Reunión',
  start_date: '2027-03-01',
  end_date: '2027-03-01',
  all_day: false,
  start_time: '10:00',
  end_time: '11:00',
  recurrence: null,
  alerts: null,
};
const opened = { title: 'Reunión', description: null, alerts: null, start_time: '10:00' };
const when = { start_date: '2027-03-01', end_date: '2027-03-01', all_day: false };

test.each([
  ['nothing', {}, {}],
  ['a title', { title: 'Otra' }, { title: 'Otra' }],
  ['no alerts in place of the usual ones', { alerts: [] }, { alerts: [] }],
  [
    'an hour, with all that says when it is',
    { start_time: '09:00' },
    { ...when, start_time: '09:00', end_time: '11:00', recurrence: null },
  ],
])('sends %s', (_, typed, sent) => {
  const record = { ...opened, ...when, end_time: '11:00', recurrence: null, ...typed };
  expect(changesOf(event, record)).toEqual(sent);
});

test('a repetition leaves a series that came with its days by its name', () => {
  const day = (repetition: string, start_date: string) => ({
    repetition,
    start_date,
    end_date: start_date,
    start_time: '00:00',
    end_time: '01:00',
  });
  const days = [day('2027-03-01', '2027-03-02'), day('2027-03-08', '2027-03-09')];
  const left = withoutOccurrence({ ...event, days }, 'this', '2027-03-08');
  expect(left?.days).toEqual(days.slice(0, 1));
});

const weekly = normalizeRecurrence({ type: 'weekly' }, '2027-03-01');
const series = { ...event, recurrence: weekly };
const third = { ...series, _occDate: '2027-03-15', _repetition: '2027-03-15' };
const shown = { ...opened, ...shownWhen(third), recurrence: weekly };

test('a series keeps its beginning whatever is changed in the dialog of a later day', () => {
  expect(repetitionMoved(third, { ...shown, title: 'Otra' })).toBeNull();
  expect(changesOf(third, { ...shown, title: 'Otra' })).toEqual({ title: 'Otra' });
  const recurrence = normalizeRecurrence({ type: 'weekly', interval: 2 }, '2027-03-01');
  const { start_date } = when;
  expect(changesOf(third, { ...shown, recurrence })).toEqual({ start_date, recurrence });
});

test('another day of a repetition takes along what else was written, and all of a connected series', () => {
  const next = { start_date: '2027-03-16', end_date: '2027-03-17' };
  const move = repetitionMoved(third, { ...shown, ...next, title: 'Otra' });
  if (!move) throw new Error('Nothing moves');
  expect(move).toMatchObject({ alcance: 'this', otros: { title: 'Otra' } });
  const { stays, moved } = movedSeries(move);
  expect(stays).toMatchObject({ ...when, recurrence: { exdates: ['2027-03-15'] } });
  expect(moved).toMatchObject({ ...next, title: 'Otra', recurrence: null });
  expect(movedWhole(move)).toMatchObject({
    start_date: '2027-03-02',
    end_date: '2027-03-03',
    title: 'Otra',
    recurrence: { byweekday: [1] },
  });
});

test('a series that is to repeat no more asks what is meant, and keeps what was before that day', () => {
  const single = repetitionMoved(third, { ...shown, recurrence: null });
  if (!single) throw new Error('Nothing is asked');
  expect(single).toMatchObject({ modo: 'repetir', alcance: 'future' });
  const { stays, moved } = movedSeries(single);
  expect(stays).toMatchObject({ ...when, recurrence: { until: '2027-03-14' } });
  expect(moved).toMatchObject({ start_date: '2027-03-15', recurrence: null });
  // A connected one isn't parted: it ends there.
  expect(movedWhole(single)).toMatchObject({ ...when, recurrence: { until: '2027-03-15' } });

  // Nothing is before the first one that is left.
  const exdates = ['2027-03-01', '2027-03-08'];
  const left = { ...third, recurrence: weekly && { ...weekly, exdates } };
  expect(repetitionMoved(left, { ...shown, recurrence: null })).toBeNull();
  expect(changesOf(left, { ...shown, recurrence: null })).toMatchObject({
    start_date: '2027-03-15',
    recurrence: null,
  });
});

test.each([
  ['every day', { type: 'daily' }, 'repetir'],
  ['until another day', { type: 'weekly', until: '2027-04-12' }, undefined],
  ['ten times', { type: 'weekly', count: 10 }, undefined],
] as const)(
  'which repetitions are meant is asked of a new rule, and not of its end: %s',
  (...row) => {
    const [, rule, modo] = row;
    const recurrence = normalizeRecurrence(rule, '2027-03-15');
    expect(repetitionMoved(third, { ...shown, recurrence })?.modo).toBe(modo);
  },
);
