import { addDays, daysBetween } from '../../src/records/days';
import type { ActividadDeProyecto, TiempoSinProyecto } from '../../src/records/projectPanel';

/** Something that took time, and the projects that it was for. */
export interface Effort {
  kind: 'reuniones' | 'diario' | 'tareas';
  id: number | string;
  name: string;
  date: string;
  minutes: number;
  /** Lines of a day come together. */
  count?: number;
  projects: readonly number[];
  /** Everybody and everything that it was about, those projects among them. */
  about: readonly number[];
}

/** What was for several projects is shared out among them. */
function shareOf({ projects, about }: Effort, ids: ReadonlySet<number>): number {
  const own = projects.filter((id) => ids.has(id)).length;
  if (own > 0) return own / projects.length;
  return about.some((id) => ids.has(id)) ? 1 : 0;
}

const countOf = (efforts: readonly Effort[]) =>
  efforts.reduce((sum, { count = 1 }) => sum + count, 0);

export const minutesOf = (efforts: readonly Effort[]) =>
  efforts.reduce((sum, { minutes }) => sum + minutes, 0);

/** What one project, or whatever is followed together, got of the last 30 days; `all` are their minutes. */
export function activityOf(
  followed: { ids: ReadonlySet<number>; creado: string; last: string | null },
  efforts: readonly Effort[],
  { today, all }: { today: string; all: number },
): ActividadDeProyecto {
  const { ids, creado } = followed;
  const own = efforts.filter((effort) => shareOf(effort, ids) > 0);
  const minutes = (some: readonly Effort[]) =>
    Math.round(some.reduce((sum, effort) => sum + effort.minutes * shareOf(effort, ids), 0));
  const of = (kind: Effort['kind']) => own.filter((effort) => effort.kind === kind);
  const last = [followed.last ?? '', ...own.map(({ date }) => date)].sort().at(-1);
  const week = addDays(today, -6);
  return {
    creado,
    dias_quieto: last ? Math.max(0, daysBetween(last, today) ?? 0) : null,
    dedicacion_30d: minutes(own),
    parte_30d: all > 0 ? Math.round((100 * minutes(own)) / all) : 0,
    dedicacion_7d: minutes(own.filter(({ date }) => date >= week)),
    desglose_30d: {
      reuniones: minutes(of('reuniones')),
      diario: minutes(of('diario')),
      renglones: countOf(of('diario')),
      tareas: minutes(of('tareas')),
    },
  };
}

export function withoutProject(efforts: readonly Effort[]): TiempoSinProyecto {
  const loose = efforts.filter(({ projects }) => projects.length === 0);
  const of = (kind: Effort['kind']) => loose.filter((effort) => effort.kind === kind);
  return {
    parte: efforts.length > 0 ? Math.round((100 * minutesOf(loose)) / minutesOf(efforts)) : 0,
    reuniones: of('reuniones').length,
    renglones: countOf(of('diario')),
    tareas: of('tareas').length,
    ultimas_reuniones: of('reuniones')
      .sort((a, b) => b.date.localeCompare(a.date))
      .slice(0, 3)
      .map(({ id, date, name }) => ({ id, fecha: date, nombre: name })),
  };
}
