import { expect, test } from 'vitest';
import {
  digestDayShift,
  digestDueAt,
  fromStoredDigestTime,
  shiftDigestSchedule,
  toStoredDigestTime,
} from './digestSchedule';

test.each([
  // Buenos Aires, UTC, Delhi
  ['22:30', 180, '01:30', 1],
  ['08:00', 0, '08:00', 0],
  ['04:00', -330, '22:30', -1],
])('%s at %i minutes is stored as %s, %i days on', (local, offset, stored, days) => {
  expect(toStoredDigestTime(local, offset)).toBe(stored);
  expect(fromStoredDigestTime(stored, offset)).toBe(local);
  expect(digestDayShift(local, offset)).toBe(days);
});

test('weekdays go around the week and back', () => {
  const plan = { '0': 'daily', '6': 'weekly' } as const;
  expect(shiftDigestSchedule(plan, 1)).toEqual({ '1': 'daily', '0': 'weekly' });
  expect(shiftDigestSchedule(shiftDigestSchedule(plan, 1), -1)).toEqual(plan);
});

const on = { momentum_email_enabled: true, momentum_email_time: '11:00' };

test.each([
  [on, '2026-03-11T11:00Z', 3, 'daily'],
  [on, '2026-03-11T11:30Z', 3, null],
  [{ ...on, momentum_email_enabled: false }, '2026-03-11T11:00Z', 3, null],
  [{ ...on, momentum_report_type: 'weekly' as const }, '2026-03-11T11:00Z', 3, 'weekly'],
  [{ ...on, momentum_skip_weekends: true }, '2026-03-14T11:00Z', 6, null],
  [{ ...on, momentum_skip_weekends: true }, '2026-03-14T11:00Z', 5, 'daily'],
  [
    { ...on, momentum_report_schedule: { '3': 'biweekly' as const } },
    '2026-03-11T11:00Z',
    3,
    'biweekly',
  ],
  [{ ...on, momentum_report_schedule: { '4': 'daily' as const } }, '2026-03-11T11:00Z', 3, null],
  [
    { ...on, momentum_report_schedule: {}, momentum_report_type: null },
    '2026-03-11T11:00Z',
    3,
    null,
  ],
])('%j at %s', (settings, moment, weekday, period) =>
  expect(digestDueAt(settings, new Date(moment), weekday)).toBe(period),
);
