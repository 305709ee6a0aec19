import { CalendarX, CircleDashed, Hourglass } from 'lucide-react';
import { traducir } from '../../i18n';
import { esProvisoria, estaCerrada, type ScreenTask, type Task } from '../../records/task';
import { esSoloLectura } from '../../records/taskReadOnly';
import { type ConUrgencia, isTaskUrgent } from '../../records/taskUrgency';
import type { ThemePalette } from '../../ui/theme';

/** The groups in which the tasks that could enter the week are offered. */
export const CUBETAS_DEL_PLANIFICADOR = [
  {
    key: 'vencidas',
    icon: CalendarX,
    label: traducir('Vencidas'),
    hint: traducir('La fecha ya pasó y siguen abiertas'),
  },
  {
    key: 'semana',
    icon: Hourglass,
    label: traducir('Vencen esta semana'),
    hint: traducir('No se proponen después de su fecha'),
  },
  {
    key: 'sueltas',
    icon: CircleDashed,
    label: traducir('Sueltas'),
    hint: traducir('Sin fecha'),
  },
] as const;

type Cubeta = (typeof CUBETAS_DEL_PLANIFICADOR)[number]['key'];

interface Semana {
  /** The tasks that an event holds already. */
  agendadas: { has(id: string): boolean };
  hoyISO: string;
  finSemanaISO: string;
}

/** The open tasks that could enter a week, each once. What is due later, or can't be changed, isn't offered. */
export function tareasParaPlanificar(
  tareas: readonly ScreenTask[],
  { agendadas, hoyISO, finSemanaISO }: Semana,
): Record<Cubeta, ScreenTask[]> {
  const grupos: Record<Cubeta, ScreenTask[]> = { vencidas: [], semana: [], sueltas: [] };
  const known = new Set<string>();
  for (const task of tareas) {
    const id = String(task.id);
    const isFixed = esSoloLectura(task) && !esProvisoria(task);
    const isOffered = !known.has(id) && !isFixed && !estaCerrada(task) && !agendadas.has(id);
    known.add(id);
    if (!isOffered) continue;
    const due = task.due_date?.slice(0, 10);
    if (!due)
      grupos[(task.urgency ?? 'sin_fecha') === 'sin_fecha' ? 'sueltas' : 'semana'].push(task);
    else if (due < hoyISO) grupos.vencidas.push(task);
    else if (due <= finSemanaISO) grupos.semana.push(task);
  }
  const due = ({ due_date }: ScreenTask) => due_date ?? '9999';
  for (const list of [grupos.vencidas, grupos.semana]) {
    list.sort((a, b) => due(a).localeCompare(due(b)));
  }
  return grupos;
}

/** How the planner sets a task apart that is under way or urgent; the first of both wins. */
export function bordeDeTarea(
  task: Partial<Pick<Task, 'status' | 'wip_since'>> & ConUrgencia,
  dark: boolean,
  theme?: Pick<ThemePalette, 'functional'>,
): { borde: string; fondo?: string } {
  if (task.status === 'wip' || task.wip_since) {
    const fondo = `rgba(245,158,11,${dark ? 0.06 : 0.05})`;
    return { borde: theme?.functional.orange ?? '#f59e0b', fondo };
  }
  if (isTaskUrgent(task)) {
    const fondo = `rgba(239,68,68,${dark ? 0.07 : 0.05})`;
    return { borde: theme?.functional.red ?? '#ef4444', fondo };
  }
  return { borde: 'transparent' };
}
