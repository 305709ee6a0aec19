import { daysBetween, isoDay } from './days';
import { estaCerrada, type TaskStatus } from './task';

/** A task, or anything written like one. */
export type ConUrgencia = {
  status?: TaskStatus;
  hecha?: boolean;
  /** What somebody decided by hand; it wins over the date. */
  urgent?: boolean | null;
  due_date?: string | null;
  title?: string;
  text?: string;
};

/** What makes a task press: a date within two days, its own words, or a date that has passed. */
export type SenalDeUrgencia =
  | { kind: 'urgent'; dias: number }
  | { kind: 'urgent'; palabra: string; atraso: number }
  | { kind: 'late'; atraso: number };

export function senalDeUrgencia(task: ConUrgencia, today = isoDay()): SenalDeUrgencia | null {
  if (estaCerrada(task)) return null;
  const days = daysBetween(today, (task.due_date ?? '').slice(0, 10));
  if (days !== null && days >= 0 && days <= 2) return { kind: 'urgent', dias: days };
  const atraso = Math.max(0, -(days ?? 0));
  const palabra = palabraDeUrgencia(task.title || task.text);
  if (palabra) return { kind: 'urgent', palabra, atraso };
  return atraso > 0 ? { kind: 'late', atraso } : null;
}

export function isTaskUrgent(task: ConUrgencia, today = isoDay()): boolean {
  if (estaCerrada(task)) return false;
  return task.urgent ?? senalDeUrgencia(task, today)?.kind === 'urgent';
}

/** What is kept of somebody's choice: only where it differs from what the date and the title say. */
export function urgenciaElegida(task: ConUrgencia, wanted: boolean): boolean | null {
  const isUrgent = senalDeUrgencia(task)?.kind === 'urgent';
  return wanted === isUrgent ? null : wanted;
}

/** The word of a text that says that it presses: "hoy", "mañana" or "pasado mañana". Not as a part of an address. */
export function palabraDeUrgencia(text: string | null | undefined): string | null {
  const word = /(?<![\p{L}\p{N}/@#_=&])(?:hoy|(?:pasado\s+)?ma[ñn]ana)(?![\p{L}\p{N}/@#_=&])/iu;
  return word.exec((text ?? '').normalize())?.[0].toLowerCase() ?? null;
}
