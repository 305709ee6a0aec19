import { dosCifras } from './durations';

/** A day of the calendar as the device sees it, such as "2026-03-09". */
export function isoDay(date = new Date()): string {
  const year = String(date.getFullYear()).padStart(4, '0');
  return `${year}-${dosCifras(date.getMonth() + 1)}-${dosCifras(date.getDate())}`;
}

/** The clock time of a moment as the device sees it, such as "09:05", or the empty text when it is none. */
export function horaDeFecha(moment: string | number | Date | null | undefined): string {
  const date = new Date(moment ?? Number.NaN);
  if (Number.isNaN(date.getTime())) return '';
  return [date.getHours(), date.getMinutes()].map(dosCifras).join(':');
}

/** Calendar days from one day to another; null where one of them is no day. */
export function daysBetween(from: string, to: string): number | null {
  const days = (dayNumber(to) ?? Number.NaN) - (dayNumber(from) ?? Number.NaN);
  return Number.isNaN(days) ? null : days;
}

/** The day that lies so many calendar days after another one. */
export const addDays = (day: string, days: number): string =>
  dayAt((dayNumber(day) ?? Number.NaN) + days);

const DAY = 86_400_000;

export const dayAt = (number: number): string => new Date(number * DAY).toISOString().slice(0, 10);

/** Its place in the calendar, on which no time zone has a say; null for what is no day. */
export function dayNumber(day: string): number | null {
  const time = Date.parse(`${day}T00:00:00Z`);
  const exists = !Number.isNaN(time) && new Date(time).toISOString().startsWith(day);
  return exists ? time / DAY : null;
}

/** 0 is a Monday, as 1 January 1970 was a Thursday. */
export const weekdayOf = (day: string): number => ((((dayNumber(day) ?? 0) + 3) % 7) + 7) % 7;

/** "09/03/2027" */
export const diaConBarras = (day: string): string => day.split('-').reverse().join('/');

const inEnglish = (year?: 'numeric') =>
  new Intl.DateTimeFormat('en-US', { month: 'short', day: 'numeric', year, timeZone: 'UTC' });
const ENGLISH = { short: inEnglish(), whole: inEnglish('numeric') };

/** "09/03", or "Mar 9": in English nobody could tell 09/03 from 03/09. With its year "09/03/2027" and "Mar 9, 2027". */
export function diaEscrito(
  day: string,
  language: 'es' | 'en',
  { conAnio = false }: { conAnio?: boolean } = {},
): string {
  if (language === 'en') return ENGLISH[conAnio ? 'whole' : 'short'].format(new Date(day));
  return conAnio ? diaConBarras(day) : diaConBarras(day).slice(0, 5);
}
