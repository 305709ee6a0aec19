import { addDays, daysBetween } from '../../src/records/days';
import type { ActividadDeProyecto, TiempoSinProyecto } from '../../src/records/projectPanel';

/** Something that took time, and the projects that it was for. */
export interface Effort {
  kind: 'reuniones' | 'diario' | 'tareas';
  id: number | string;
  name: string;
  date: string;
  minutes: number;
  projects: readonly number[];
}

/** What one project got of the last 30 days. What was for several is shared out among them. */
export function activityOf(
  project: { id: number; creado: string; last: string | null },
  efforts: readonly Effort[],
  today: string,
): ActividadDeProyecto {
  const own = efforts.filter(({ projects }) => projects.includes(project.id));
  const minutes = (some: readonly Effort[]) =>
    Math.round(some.reduce((sum, { minutes, projects }) => sum + minutes / projects.length, 0));
  const of = (kind: Effort['kind']) => own.filter((effort) => effort.kind === kind);
  const last = [project.last ?? '', ...own.map(({ date }) => date)].sort().at(-1);
  const week = addDays(today, -6);
  return {
    creado: project.creado,
    dias_quieto: last ? Math.max(0, daysBetween(last, today) ?? 0) : null,
    dedicacion_30d: minutes(own),
    dedicacion_7d: minutes(own.filter(({ date }) => date >= week)),
    desglose_30d: {
      reuniones: minutes(of('reuniones')),
      diario: minutes(of('diario')),
      renglones: of('diario').length,
      tareas: minutes(of('tareas')),
    },
  };
}

export function withoutProject(efforts: readonly Effort[]): TiempoSinProyecto {
  const loose = efforts.filter(({ projects }) => projects.length === 0);
  const total = (some: readonly Effort[]) => some.reduce((sum, { minutes }) => sum + minutes, 0);
  const of = (kind: Effort['kind']) => loose.filter((effort) => effort.kind === kind);
  return {
    parte: efforts.length > 0 ? Math.round((100 * total(loose)) / total(efforts)) : 0,
    reuniones: of('reuniones').length,
    renglones: of('diario').length,
    tareas: of('tareas').length,
    ultimas_reuniones: of('reuniones')
      .sort((a, b) => b.date.localeCompare(a.date))
      .slice(0, 3)
      .map(({ id, date, name }) => ({ id, fecha: date, nombre: name })),
  };
}
