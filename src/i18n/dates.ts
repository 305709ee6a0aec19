import { traducir } from './translate';

type Fecha = string | number | Date | null | undefined;

/** A moment; a day alone, such as "2027-03-09", is that day wherever the reader is. */
export function momentoDe(date: Fecha): Date | null {
  // A day alone would be read as midnight in London.
  const isDay = typeof date === 'string' && date.length === 10;
  const moment = new Date((isDay ? `${date}T12:00:00` : date) || Number.NaN);
  return Number.isNaN(moment.getTime()) ? null : moment;
}

/** The date in the reader's language, with the parts that are asked for; null where there is none. */
export function escribirFecha(date: Fecha, parts: Intl.DateTimeFormatOptions): string | null {
  const moment = momentoDe(date);
  return moment && formato(parts).format(moment);
}

/** The same, with its year where that isn't the present one. */
export function escribirDia(date: Fecha, parts: Intl.DateTimeFormatOptions): string | null {
  const year = momentoDe(date)?.getFullYear();
  const isThisYear = year === new Date().getFullYear();
  return escribirFecha(date, isThisYear ? parts : { ...parts, year: 'numeric' });
}

/** "3 mar 2027" */
export const fechaCorta = (date: Fecha, none = '—'): string =>
  escribirFecha(date, { day: 'numeric', month: 'short', year: 'numeric' })?.replaceAll(
    ' de ',
    ' ',
  ) ?? none;

const formatos = new Map<string, Intl.DateTimeFormat>();

/**
 * Making one takes far longer than using it, and lists show many dates. The clock has 24 hours everywhere. In English
 * 2/3 is another day in Chicago than in London, and so its months are words, beside which no day begins with a zero.
 */
function formato(wanted: Intl.DateTimeFormatOptions): Intl.DateTimeFormat {
  const locale = traducir('es-AR');
  const parts = { ...wanted };
  if (locale.startsWith('en')) {
    if (parts.month === 'numeric' || parts.month === '2-digit') parts.month = 'short';
    if (parts.month && parts.day) parts.day = 'numeric';
  }
  const key = locale + JSON.stringify(parts);
  const known =
    formatos.get(key) ?? new Intl.DateTimeFormat(locale, { hourCycle: 'h23', ...parts });
  formatos.set(key, known);
  return known;
}
