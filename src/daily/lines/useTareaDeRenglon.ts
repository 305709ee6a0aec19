import { updateTaskDueDate, updateTaskStatus } from '../../backend/calls/tasks';
import { eventBus } from '../../backend/events';
import { resolverSegmentoDeNota } from '../../backend/provisional';
import { useAuth } from '../../backend/session';
import { sendWindowEvent } from '../../backend/windowEvents';
import { traducir } from '../../i18n';
import type { LineState } from '../../records/lines/types';
import { posponerFecha } from '../../taskPieces/dates';
import { useDailyScreen } from '../screen/context';

type Estado = 'pending' | 'completed' | 'cancelled';

/** What can be done with the task, or provisional task, that a line of a day is. Each fails by throwing. */
export function useTareaDeRenglon() {
  const { workspaceId } = useDailyScreen();
  const { getToken } = useAuth();

  async function cambiarEstado(taskId: number, status: Estado) {
    await updateTaskStatus(workspaceId, taskId, status, getToken());
    eventBus.emit('task:status-changed', { workspaceId, taskId, status });
  }

  async function cambiarFecha(taskId: number, date: string | null) {
    await updateTaskDueDate(workspaceId, taskId, date, getToken());
    eventBus.emit('tasks:updated', { workspaceId });
  }

  async function resolver(date: string, segmentId: number, action: 'done' | 'undone' | 'dismiss') {
    const line = [workspaceId, date, segmentId, action] as const;
    if (!(await resolverSegmentoDeNota(...line, {}, getToken()))) {
      throw new Error(`The note refused "${action}"`);
    }
    sendWindowEvent('qv:ghost-tasks-changed');
  }

  return {
    cambiarEstado,
    cambiarFecha,
    posponer: (taskId: number, days: number) => cambiarFecha(taskId, posponerFecha(null, days)),
    resolver,
    /** Ticks a line off, or opens it again, whichever kind of task it is. */
    marcarHecha: async (date: string, { taskId, segmentId }: LineState, isDone: boolean) => {
      if (taskId !== null) await cambiarEstado(taskId, isDone ? 'completed' : 'pending');
      else if (segmentId !== null) await resolver(date, segmentId, isDone ? 'done' : 'undone');
    },
  };
}

export const abrirEnTareas = (id: number | string, { editar = false } = {}): void =>
  sendWindowEvent('qv:goto-task', { id, ...(editar && { editar }) });

export const NO_SE_PUDO = {
  tarea: traducir('No se pudo cambiar la tarea.'),
  fecha: traducir('No se pudo cambiar la fecha.'),
  marcar: traducir('No se pudo marcar el renglón.'),
  descartar: traducir('No se pudo descartar el renglón.'),
};
