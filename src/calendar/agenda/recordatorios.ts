import { traducir } from '../../i18n';

/** When an event with a time can remind of itself: so many minutes before. */
export const reminderOptions: readonly { minutos: number; etiqueta: string }[] = [
  { minutos: 0, etiqueta: traducir('Cuando empieza') },
  { minutos: 5, etiqueta: traducir('5 minutos antes') },
  { minutos: 10, etiqueta: traducir('10 minutos antes') },
  { minutos: 15, etiqueta: traducir('15 minutos antes') },
  { minutos: 30, etiqueta: traducir('30 minutos antes') },
  { minutos: 60, etiqueta: traducir('1 hora antes') },
  { minutos: 24 * 60, etiqueta: traducir('1 día antes') },
];

/** The reminders of an event, the earliest first: "1 hora antes, 10 minutos antes". */
export const describeReminders = (minutes: readonly number[]): string =>
  [...minutes]
    .sort((a, b) => b - a)
    .map(
      (each) =>
        reminderOptions.find(({ minutos }) => minutos === each)?.etiqueta ??
        traducir('{{n}} minutos antes', { n: each }),
    )
    .join(', ');
