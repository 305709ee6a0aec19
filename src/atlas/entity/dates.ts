import { escribirFecha, fechaCorta } from '../../i18n';
import { isoDay } from '../../records/days';

/** How the sections of an entity's page write days and months; empty where there is none. */

type Fecha = string | null | undefined;

const ofThisYear = (date: Fecha) =>
  escribirFecha(date, { year: 'numeric' }) === escribirFecha(new Date(), { year: 'numeric' });

const withoutStop = (text: string | null) => text?.replace('.', '') ?? '';

/** "09 mar", of another year "mar 2026". Some regions write a line between the two. */
export const folderDateLabel = (date: Fecha): string =>
  ofThisYear(date)
    ? decisionDateLabel(date)
    : (escribirFecha(date, { month: 'short', year: 'numeric' }) ?? '');

/** "9 mar", of another year "9 mar 2026". */
export const meetingDateLabel = (meeting: { date?: Fecha; created_at?: Fecha }): string => {
  const date = meeting.date || meeting.created_at;
  return ofThisYear(date) ? dayMonthLabel(date) : fechaCorta(date, '');
};

/** "09 mar" */
export const decisionDateLabel = (date: Fecha): string =>
  escribirFecha(date, { day: '2-digit', month: 'short' })?.replace('-', ' ') ?? '';

/** "Marzo de 2027" */
export function monthYearLabel(day: Fecha): string {
  const text = escribirFecha(day, { month: 'long', year: 'numeric' }) ?? '';
  return text.charAt(0).toUpperCase() + text.slice(1);
}

/** "9 mar" */
export const dayMonthLabel = (day: Fecha): string =>
  withoutStop(escribirFecha(day, { day: 'numeric', month: 'short' })) || (day ?? '');

/** The first that there is. A moment belongs to the day that it is here. */
export function dayOf(...dates: (string | null | undefined)[]): string {
  const date = dates.find(Boolean) ?? '';
  if (date.length <= 10) return date;
  const moment = new Date(date);
  return Number.isNaN(moment.getTime()) ? date.slice(0, 10) : isoDay(moment);
}
