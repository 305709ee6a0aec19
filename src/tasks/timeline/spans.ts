import { escribirFecha, traducir } from '../../i18n';
import { addDays, dayNumber } from '../../records/days';
import { esProvisoria, type ScreenTask } from '../../records/task';
import { diaDeTarea } from '../../taskPieces/dates';

/** The days that something takes, both ends included. */
export interface TaskSpan {
  desde: string;
  hasta: string;
  /** A due date alone. */
  punto: boolean;
}

export type Lado = 'izq' | 'der';

export const puntoEn = (dia: string): TaskSpan => ({ desde: dia, hasta: dia, punto: true });

/** Also of a timestamp, whatever the reader's time zone. */
export function diaDe(date: string | null | undefined): string | null {
  const day = (date ?? '').slice(0, 10);
  return dayNumber(day) === null ? null : day;
}

export function tramoDeTarea(task: ScreenTask): TaskSpan | null {
  const [start, end] = [diaDe(task.start_date), diaDe(task.end_date)];
  if (start && end) {
    return start <= end
      ? { desde: start, hasta: end, punto: false }
      : { desde: end, hasta: start, punto: false };
  }
  const due = diaDe(diaDeTarea(task)) ?? (esProvisoria(task) ? diaDe(task.ghostDate) : null);
  return due ? puntoEn(due) : null;
}

export function primerDia(a: string, b: string): string {
  if (a < b) return a;
  return b;
}

export function ultimoDia(a: string, b: string): string {
  if (a > b) return a;
  return b;
}

/** From the first day of all to the last one. */
export function unirTramos(tramos: Iterable<TaskSpan | null | undefined>): TaskSpan | null {
  let joined: TaskSpan | null = null;
  for (const tramo of tramos) {
    if (!tramo) continue;
    if (!joined) {
      joined = tramo;
      continue;
    }
    const desde = primerDia(tramo.desde, joined.desde);
    const hasta = ultimoDia(tramo.hasta, joined.hasta);
    joined = { desde, hasta, punto: joined.punto && tramo.punto && desde === hasta };
  }
  return joined;
}

export const sonIguales = (a: TaskSpan | null, b: TaskSpan | null): boolean =>
  a?.desde === b?.desde && a?.hasta === b?.hasta && a?.punto === b?.punto;

/** Both ends counted. */
export const diasDe = ({ desde, hasta }: Pick<TaskSpan, 'desde' | 'hasta'>): number =>
  (dayNumber(hasta) ?? 0) - (dayNumber(desde) ?? 0) + 1;

export const moverTramo = (tramo: TaskSpan, dias: number): TaskSpan =>
  dias === 0
    ? tramo
    : { ...tramo, desde: addDays(tramo.desde, dias), hasta: addDays(tramo.hasta, dias) };

/** One end never passes the other. */
export function estirarTramo(tramo: TaskSpan, lado: Lado, dias: number): TaskSpan {
  if (dias === 0) return tramo;
  const { desde, hasta } = tramo;
  if (lado === 'izq') {
    const start = addDays(desde, dias);
    return { desde: primerDia(start, hasta), hasta, punto: false };
  }
  const end = addDays(hasta, dias);
  return { desde, hasta: ultimoDia(end, desde), punto: false };
}

/** What is drawn on an empty lane, from the day on which it was begun. */
export function tramoNuevo(ancla: string, dias: number): TaskSpan {
  const other = addDays(ancla, dias);
  if (dias === 0) return puntoEn(ancla);
  return dias > 0
    ? { desde: ancla, hasta: other, punto: false }
    : { desde: other, hasta: ancla, punto: false };
}

/** "5 mar", "5 mar → 9 mar · 5 días" */
export function textoDeTramo(tramo: TaskSpan): string {
  const first = diaCorto(tramo.desde);
  return tramo.punto
    ? first
    : `${first} → ${diaCorto(tramo.hasta)} · ${textoDeDias(diasDe(tramo))}`;
}

export const diaCorto = (dia: string): string =>
  (escribirFecha(dia, { day: 'numeric', month: 'short' }) ?? '').replace('.', '');

export const textoDeDias = (n: number): string =>
  n === 1 ? traducir('1 día') : traducir('{{n}} días', { n });
