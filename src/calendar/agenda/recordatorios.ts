import { traducir } from '../../i18n';

interface ReminderOption {
  /** Before the event begins. */
  minutos: number;
  etiqueta: string;
}

const TIMED: readonly ReminderOption[] = [
  { minutos: 0, etiqueta: traducir('Cuando empieza') },
  { minutos: 5, etiqueta: traducir('5 minutos antes') },
  { minutos: 10, etiqueta: traducir('10 minutos antes') },
  { minutos: 15, etiqueta: traducir('15 minutos antes') },
  { minutos: 30, etiqueta: traducir('30 minutos antes') },
  { minutos: 60, etiqueta: traducir('1 hora antes') },
  { minutos: 24 * 60, etiqueta: traducir('1 día antes') },
];

const MORNING = 9 * 60;
/** A whole day begins at midnight, when nobody wants to be told. */
const ALL_DAY: readonly ReminderOption[] = [
  { minutos: -MORNING, etiqueta: traducir('Ese día a las 9') },
  { minutos: 24 * 60 - MORNING, etiqueta: traducir('El día anterior a las 9') },
  { minutos: 2 * 24 * 60 - MORNING, etiqueta: traducir('2 días antes a las 9') },
  { minutos: 7 * 24 * 60 - MORNING, etiqueta: traducir('Una semana antes a las 9') },
];

/** When an event can remind of itself. */
export const reminderOptions = (allDay = false): readonly ReminderOption[] =>
  allDay ? ALL_DAY : TIMED;

/** The reminders of an event, the earliest first: "1 hora antes, 10 minutos antes". */
export const describeReminders = (minutes: readonly number[], allDay = false): string =>
  minutes.length === 0
    ? traducir('Sin aviso')
    : [...minutes]
        .sort((a, b) => b - a)
        .map(
          (each) =>
            reminderOptions(allDay).find(({ minutos }) => minutos === each)?.etiqueta ??
            traducir('{{n}} minutos antes', { n: each }),
        )
        .join(', ');

/** What an event shows as long as nobody has chosen anything for it. */
export const recordatoriosHeredados = (allDay: boolean): readonly number[] => (allDay ? [] : [10]);

/** The reminders of an event with one more, or without one that it had. */
export function toggleReminder(
  value: readonly number[] | null,
  minutes: number,
  { todoElDia }: { todoElDia: boolean },
): number[] {
  const chosen = value ?? recordatoriosHeredados(todoElDia);
  const others = chosen.filter((each) => each !== minutes);
  return others.length < chosen.length ? others : [...others, minutes].sort((a, b) => a - b);
}
