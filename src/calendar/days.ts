import { addDays, weekdayOf } from '../records/days';
import { dosCifras } from '../records/durations';

/** Days are texts such as "2027-03-01"; a month goes by its first one, a week by its Monday. */

export const mondayOf = (day: string): string => addDays(day, -weekdayOf(day));

export const monthOf = (day: string): string => `${day.slice(0, 7)}-01`;

export function addMonths(month: string, months: number): string {
  const [year = 0, number = 1] = month.split('-').map(Number);
  const count = year * 12 + number - 1 + months;
  return `${Math.floor(count / 12)}-${dosCifras((count % 12) + 1)}-01`;
}

export const lastDayOf = (month: string): string => addDays(addMonths(month, 1), -1);

export const weekOf = (monday: string): string[] =>
  Array.from({ length: 7 }, (_, day) => addDays(monday, day));

export interface Span {
  from: string;
  to: string;
}

const monthsAround = (month: string, before: number, after: number): Span => ({
  from: addMonths(month, -before),
  to: lastDayOf(addMonths(month, after)),
});

/** What is read when a month is shown. */
export const loadedSpan = (month: string): Span => monthsAround(month, 1, 2);

/** What is laid out of what has been read: repetitions are known further ahead. */
export const shownSpan = (month: string): Span => monthsAround(month, 2, 4);
