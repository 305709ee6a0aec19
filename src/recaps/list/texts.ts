import { escribirFecha, traducir } from '../../i18n';
import type { Meeting } from '../../records/meeting';
import { seriesTimeRange } from './groups';

const capital = (text: string) => text.charAt(0).toUpperCase() + text.slice(1);

/** "Mié" */
export const weekdayOf = (moment: number | string): string =>
  capital(escribirFecha(moment, { weekday: 'short' }) ?? '—');

/** "Martes, 9 de marzo" */
export const dayLabel = (day: string | null): string =>
  day
    ? capital(escribirFecha(day, { weekday: 'long', day: 'numeric', month: 'long' }) ?? day)
    : traducir('Sin fecha');

/** The first of them was a Monday. */
const weekdayName = (index: number) => weekdayOf(`2024-01-0${index + 1}`);

/** "Lun–Mié" for days in a row, else each of them. */
function weekdaysLabel(weekdays: readonly number[]): string {
  const [first = 0] = weekdays;
  const last = weekdays.at(-1) ?? first;
  const isRun = weekdays.length > 1 && last - first === weekdays.length - 1;
  return isRun
    ? `${weekdayName(first)}–${weekdayName(last)}`
    : weekdays.map(weekdayName).join(', ');
}

/** "Serie recurrente · Lun–Mié · 10:00" */
export function seriesSubline(recaps: readonly Meeting[]): string {
  const { weekdays, hour } = seriesTimeRange(recaps);
  return [
    recaps.length > 1 ? traducir('Serie recurrente') : traducir('Serie'),
    weekdaysLabel(weekdays),
    hour === null ? '' : `${String(hour).padStart(2, '0')}:00`,
  ]
    .filter(Boolean)
    .join(' · ');
}
