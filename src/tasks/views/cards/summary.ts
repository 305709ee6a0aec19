import type { Dimension } from '../../../records/board';
import { estaCerrada, type ScreenTask, type Urgencia } from '../../../records/task';
import { type Relacionada, relacionadas } from '../../../records/taskRelations';

interface Avance {
  total: number;
  cerradas: number;
  pendientes: number;
  /** A whole number, of a hundred. */
  porciento: number;
}

/** How far a group is. `ocultas` are closed tasks of it that the screen leaves out. */
export function avanceDe(tasks: readonly ScreenTask[], ocultas: number): Avance {
  const total = tasks.length + ocultas;
  const cerradas = tasks.filter(estaCerrada).length + ocultas;
  const porciento = total === 0 ? 0 : Math.round((cerradas / total) * 100);
  return { total, cerradas, pendientes: total - cerradas, porciento };
}

/** How many of the tasks that nobody has begun press, and how much. */
export function urgenciasDe(tasks: readonly ScreenTask[]): Partial<Record<Urgencia, number>> {
  const counts: Partial<Record<Urgencia, number>> = {};
  for (const task of tasks) {
    if (estaCerrada(task) || task.status === 'wip') continue;
    const { urgency = 'sin_fecha' } = task;
    counts[urgency] = (counts[urgency] ?? 0) + 1;
  }
  return counts;
}

/** The first of those that the tasks are about, each once. */
export function primeras(
  tasks: readonly ScreenTask[],
  dimension: Dimension,
  most: number,
): { visibles: Relacionada[]; resto: number } {
  const found = new Map<string, Relacionada>();
  for (const task of tasks) {
    for (const entity of relacionadas(task, dimension)) found.set(String(entity.id), entity);
  }
  const all = [...found.values()];
  return { visibles: all.slice(0, most), resto: Math.max(0, all.length - most) };
}

/** "Ana María Paz" is "AM". */
export const inicialesDe = (name: string): string =>
  name
    .split(/\s+/)
    .map(([first = '']) => first)
    .join('')
    .slice(0, 2)
    .toUpperCase();
