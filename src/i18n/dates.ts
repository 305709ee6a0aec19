import { traducir } from './translate';

/** "3 mar 2027" */
export function fechaCorta(date: string | number | Date | null | undefined, none = '—'): string {
  // A day alone would be read as midnight in London.
  const isDay = typeof date === 'string' && date.length === 10;
  const time = new Date((isDay ? `${date}T12:00:00` : date) || Number.NaN);
  if (Number.isNaN(time.getTime())) return none;
  return time.toLocaleDateString(traducir('es-AR'), {
    day: 'numeric',
    month: 'short',
    year: 'numeric',
  });
}
