import { escribirFecha, fechaCorta, traducir } from '../i18n';
import { addDays, daysBetween, isoDay } from '../records/days';
import { estaCerrada, type ScreenTask } from '../records/task';

/** The day of a task: when it is due, or else when it was closed, by the reader's calendar. */
export function diaDeTarea(task: ScreenTask): string | null {
  if (task.due_date) return task.due_date;
  if (!estaCerrada(task)) return null;
  return task.completed_at ? isoDay(new Date(task.completed_at)) : (task.date ?? null);
}

/** Beyond it, the year says more than the weekday. */
const HALF_A_YEAR = 180;

/** A due date as rows and cards show it: "hoy", "mar 3 mar", or "3 mar 2028" where that is far away. */
export function etiquetaDeVencimiento(
  date: string | null | undefined,
  today = isoDay(),
): string | null {
  const day = (date ?? '').slice(0, 10);
  const days = daysBetween(today, day);
  if (days === null) return null;
  const near = new Map([
    [-1, traducir('ayer')],
    [0, traducir('hoy')],
    [1, traducir('mañana')],
  ]).get(days);
  if (near) return near;
  if (Math.abs(days) > HALF_A_YEAR) return fechaCorta(day);
  const written = escribirFecha(day, { weekday: 'short', day: 'numeric', month: 'short' });
  return written?.replace(',', '') ?? null;
}

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;

/** How long a task has been in progress: "40 min", "3 h", "2 d". */
export function tiempoDesde(since: string | null | undefined, now = Date.now()): string | null {
  const passed = now - Date.parse(since ?? '');
  if (Number.isNaN(passed)) return null;
  if (passed < MINUTE) return traducir('recién');
  if (passed < HOUR) return `${Math.floor(passed / MINUTE)} min`;
  if (passed < DAY) return `${Math.floor(passed / HOUR)} h`;
  return `${Math.floor(passed / DAY)} d`;
}

type ConRecordatorio = Pick<Partial<ScreenTask>, 'remind_time' | 'due_date' | 'status' | 'hecha'>;

/** The hour at which a task reminds of itself, such as "09:30"; null where it doesn't. */
export const horaDeRecordatorio = ({ remind_time }: ConRecordatorio): string | null =>
  remind_time?.slice(0, 5) || null;

export function textoDeRecordatorio(task: ConRecordatorio): string | null {
  const hora = horaDeRecordatorio(task);
  if (!hora) return null;
  const dia = etiquetaDeVencimiento(task.due_date);
  return dia
    ? traducir('Te avisa {{dia}} a las {{hora}}', { dia, hora })
    : traducir('Te avisa a las {{hora}}', { hora });
}

/** Counted from today where the task was due before: it would still be late otherwise. */
export function posponerFecha(
  dueDate: string | null | undefined,
  dias: number,
  today = isoDay(),
): string {
  return addDays(dueDate && dueDate > today ? dueDate.slice(0, 10) : today, dias);
}
