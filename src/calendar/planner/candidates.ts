import { CalendarX, CircleDashed, Hourglass } from 'lucide-react';
import { traducir } from '../../i18n';
import type { Task } from '../../records/task';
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
