import { sendWindowEvent } from '../../backend/windowEvents';
import { traducir } from '../../i18n';
import { readText, writeText } from '../../platform/storage';
import type { ScreenTask } from '../../records/task';

/** How far back a column of closed tasks looks. */
export const CORTES_DE_CERRADAS = [
  { id: '25', n: 25, label: traducir('Últimas 25') },
  { id: '50', n: 50, label: traducir('Últimas 50') },
  { id: 'd15', dias: 15, label: traducir('Últimos 15 días') },
  { id: 'd30', dias: 30, label: traducir('Últimos 30 días') },
  { id: 'd90', dias: 90, label: traducir('Últimos 90 días') },
  { id: 'todo', label: traducir('Todas') },
] as const satisfies readonly { id: string; label: string; n?: number; dias?: number }[];

type Corte = { id: string; label: string; n?: number; dias?: number };

export type ColumnaCerrada = 'done' | 'cancelled';

const opcionDeTope = (id: string | null): Corte =>
  CORTES_DE_CERRADAS.find((corte) => corte.id === id) ?? CORTES_DE_CERRADAS[0];

export const leerTopeDeCierre = (columna: ColumnaCerrada): string =>
  opcionDeTope(readText(`qv_cierre_tope_${columna}`)).id;

/** One choice for every workspace, which every tasks screen of the page adopts. */
export function guardarTopeDeCierre(columna: ColumnaCerrada, id: string): void {
  const kept = opcionDeTope(id).id;
  writeText(`qv_cierre_tope_${columna}`, kept);
  sendWindowEvent('qv:cierre-tope', { col: columna, id: kept });
}

const DAY_MS = 86_400_000;

const fechaDeCierre = ({ completed_at, date, updated_at }: ScreenTask): number =>
  Date.parse(completed_at ?? date ?? updated_at ?? '');

/** The part of the closed tasks that a column shows, the latest first; those without a date come last. */
export function aplicarTopeDeCierre(
  tasks: readonly ScreenTask[],
  id: string,
  now = Date.now(),
): ScreenTask[] {
  const { n, dias } = opcionDeTope(id);
  const time = (task: ScreenTask) => fechaDeCierre(task) || 0;
  const latestFirst = [...tasks].sort((a, b) => time(b) - time(a));
  if (n !== undefined) return latestFirst.slice(0, n);
  if (dias === undefined) return latestFirst;
  return latestFirst.filter((task) => !time(task) || time(task) >= now - dias * DAY_MS);
}
