import { escribirFecha } from '../../i18n';

/** How the sections of an entity's page write days and months; empty where there is none. */

type Fecha = string | null | undefined;

const ofThisYear = (date: Fecha) =>
  escribirFecha(date, { year: 'numeric' }) === escribirFecha(new Date(), { year: 'numeric' });

const withoutStop = (text: string | null) => text?.replace('.', '') ?? '';

/** "09 mar", of another year "mar 2026". */
export const folderDateLabel = (date: Fecha): string =>
  escribirFecha(
    date,
    ofThisYear(date) ? { day: '2-digit', month: 'short' } : { month: 'short', year: 'numeric' },
  ) ?? '';

/** "9 mar", of another year with it. */
export const meetingDateLabel = (meeting: { date?: Fecha; created_at?: Fecha }): string => {
  const date = meeting.date || meeting.created_at;
  return withoutStop(
    escribirFecha(date, {
      day: 'numeric',
      month: 'short',
      ...(!ofThisYear(date) && { year: 'numeric' }),
    }),
  );
};

/** "09 mar" of a day, also where a time stands behind it. */
export const decisionDateLabel = (date: Fecha): string =>
  escribirFecha(date?.slice(0, 10), { day: '2-digit', month: 'short' }) ?? '';

/** "Marzo de 2027" */
export function monthYearLabel(day: Fecha): string {
  const text = escribirFecha(day, { month: 'long', year: 'numeric' }) ?? '';
  return text.charAt(0).toUpperCase() + text.slice(1);
}

/** "9 mar" */
export const dayMonthLabel = (day: Fecha): string =>
  withoutStop(escribirFecha(day, { day: 'numeric', month: 'short' })) || (day ?? '');
