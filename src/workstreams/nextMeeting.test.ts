import { expect, test } from 'vitest';
import type { CalendarEvent } from '../records/calendar/event';
import { nextMeeting } from './nextMeeting';

const today = '2027-01-04';
const meeting = (start_date: string, start_time: string, end_time: string) =>
  ({ title: 'Portal', start_date, start_time, end_time }) as CalendarEvent;
const events = [
  meeting(today, '09:00', '10:00'),
  meeting(today, '15:00', '16:00'),
  meeting('2027-01-05', '08:00', '09:00'),
];

test.each([
  ['08:00', '09:00'],
  ['09:30', '09:00'],
  ['10:00', '15:00'],
  ['18:00', '08:00'],
])('at %s the next meeting is the one at %s', (time, hora) => {
  const now = new Date(`${today}T${time}:00`);
  expect(nextMeeting({ id: 1, nombre: 'Portal' }, {}, events, { today, now })?.hora).toBe(hora);
});
