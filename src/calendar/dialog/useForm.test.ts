import { expect, test } from 'vitest';
import { normalizeRecurrence } from './recurrence';
import { editedForm, formOf, lastsIntoNext } from './useForm';

const DAY = /^(\d\d) (\S+) – (\d\d) (\S+)$/;

/** A span of March, such as "10 09:00 – 10 10:00". */
function formFrom(span: string) {
  const [, start, startTime = '', end, endTime = ''] = DAY.exec(span) ?? [];
  const [start_date, end_date] = [`2027-03-${start}`, `2027-03-${end}`];
  return formOf({ start_date, end_date, start_time: startTime, end_time: endTime }, start_date);
}

test.each([
  ['10 09:00 – 10 10:00', { startTime: '15:00' }, '10 15:00 – 10 16:00'],
  ['10 09:00 – 10 10:30', { startDate: '2027-03-08' }, '08 09:00 – 08 10:30'],
  ['10 09:00 – 10 10:00', { startTime: '23:30' }, '10 23:30 – 10 00:30'],
  ['10 23:00 – 11 01:00', { startTime: '20:00' }, '10 20:00 – 10 22:00'],
  ['10 09:00 – 10 10:00', { endTime: '08:00' }, '10 09:00 – 10 08:00'],
  ['10 09:00 – 12 18:00', { startDate: '2027-03-09' }, '09 09:00 – 12 18:00'],
  ['10 09:00 – 12 18:00', { startDate: '2027-03-15' }, '15 09:00 – 15 18:00'],
])('%s with %j is %s', (span, change, expected) => {
  const { startDate, startTime, endDate, endTime } = editedForm(formFrom(span), change);
  const days = [startDate, endDate].map((day) => day.slice(8));
  expect(`${days[0]} ${startTime} – ${days[1]} ${endTime}`).toBe(expected);
});

test.each([
  ['10 07:00 – 31 08:00', true],
  ['10 07:00 – 11 08:00', true],
  ['10 07:00 – 11 07:00', false],
  ['10 23:00 – 10 01:00', false],
])('every day from %s goes on into the next: %s', (span, expected) => {
  const recurrence = normalizeRecurrence({ type: 'daily' }, '2027-03-10');
  expect(lastsIntoNext({ ...formFrom(span), recurrence })).toBe(expected);
});
