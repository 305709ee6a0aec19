import { sendWindowEvent } from '../backend/windowEvents';
import { escribirFecha, momentoDe } from '../i18n';

const title = (date: string, length: 'long' | 'short'): string => {
  const text = escribirFecha(date, { weekday: length, day: 'numeric', month: length }) ?? date;
  return text.charAt(0).toUpperCase() + text.slice(1);
};

/** "Lunes, 9 de marzo" */
export const formatDayLong = (date: string): string => title(date, 'long');

/** "Lun, 9 mar", where there is little room. */
export const formatDayTight = (date: string): string => title(date, 'short');

/** "lun, 9 mar 2026" */
export const formatDayShort = (date: string): string =>
  escribirFecha(date, { weekday: 'short', day: 'numeric', month: 'short', year: 'numeric' }) ??
  date;

export const isWeekend = (date: string): boolean =>
  [0, 6].includes(momentoDe(date)?.getDay() ?? -1);

export const isFriday = (date: string): boolean => momentoDe(date)?.getDay() === 5;

/** The calendar shows it at noon, which lies in that day wherever the reader is. */
export const openDayInCalendar = (date: string): void =>
  sendWindowEvent('qv:goto-calendar', { ts: momentoDe(date)?.getTime() ?? Date.now() });
