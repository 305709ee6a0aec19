import { expect, test } from 'vitest';
import type { CalendarEvent } from '../../records/calendar/event';
import { changesOf, withoutOccurrence } from './changes';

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
