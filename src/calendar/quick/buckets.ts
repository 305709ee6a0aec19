import { traducir } from '../../i18n';
import { addDays, daysBetween, isoDay, weekdayOf } from '../../records/days';
import type { Urgencia } from '../../records/task';

export type DueBucket = Exclude<Urgencia, 'vencidas'>;

/** When a new task is due, in a word. */
export const DUE_BUCKET_CHIPS: readonly { key: DueBucket; label: string; color: string }[] = [
  { key: 'hoy', label: traducir('Hoy'), color: '#ef4444' },
  { key: 'manana', label: traducir('Mañana'), color: '#f97316' },
  { key: 'esta_semana', label: traducir('Esta semana'), color: '#eab308' },
  { key: 'proxima_semana', label: traducir('Próxima'), color: '#1C82FF' },
  { key: 'sin_fecha', label: traducir('Sin fecha'), color: '#6b7280' },
];

/** The coming Saturday for this week, and the Monday after next for the next one. */
export function dueBucketToDate(
  bucket: DueBucket | null | undefined,
  today = isoDay(),
): string | null {
  // From Sunday on.
  const weekday = (weekdayOf(today) + 1) % 7;
  switch (bucket) {
    case 'hoy':
      return today;
    case 'manana':
      return addDays(today, 1);
    case 'esta_semana':
      return addDays(today, 6 - weekday || 6);
    case 'proxima_semana':
      return addDays(today, 7 + ((8 - weekday) % 7 || 7));
    default:
      return null;
  }
}

/** What a new task on a day begins with. */
export function bucketOfDay(day: string | null, today = isoDay()): DueBucket {
  const days = day ? daysBetween(today, day) : null;
  if (days === 0) return 'hoy';
  return days === 1 ? 'manana' : 'sin_fecha';
}
