import type { ServerReply } from '../../backend/caller';
import {
  deleteCompletedTask,
  updateTaskBacklog,
  updateTaskDueDate,
  updateTaskStatus,
  updateTaskUrgent,
} from '../../backend/calls/tasks';
import { urgenciaElegida } from '../../records/taskUrgency';
import { posponerFecha } from '../../taskPieces/dates';
import type { FilaDeTarea } from './filas';

/** One change of a task, as the palette's menu offers it. */
export type CambioDeTarea =
  | { que: 'hecha' | 'wip' | 'descartar' | 'backlog' | 'urgente'; on: boolean }
  | { que: 'posponer'; dias: number }
  | { que: 'fecha'; fecha: string | null }
  | { que: 'eliminar' };

/** A refusal may also come as an answer like any other. */
export async function cambiarTarea(...pedido: Parameters<typeof pedirCambio>): Promise<void> {
  const reply = (await pedirCambio(...pedido)) as ServerReply | undefined;
  if (reply?.success === false) throw new Error(reply.error);
}

function pedirCambio(
  tarea: FilaDeTarea['tarea'],
  cambio: CambioDeTarea,
  workspaceId: string,
  token: string | null,
): Promise<unknown> {
  const { id, due_date } = tarea;
  const estado = (on: boolean, status: 'completed' | 'wip' | 'cancelled') =>
    updateTaskStatus(workspaceId, id, on ? status : 'pending', token);
  switch (cambio.que) {
    case 'hecha':
      return estado(cambio.on, 'completed');
    case 'wip':
      return estado(cambio.on, 'wip');
    case 'descartar':
      return estado(cambio.on, 'cancelled');
    case 'backlog':
      return updateTaskBacklog(workspaceId, id, cambio.on, token);
    case 'urgente':
      return updateTaskUrgent(workspaceId, id, urgenciaElegida(tarea, cambio.on), token);
    case 'posponer':
      return updateTaskDueDate(workspaceId, id, posponerFecha(due_date, cambio.dias), token);
    case 'fecha':
      return updateTaskDueDate(workspaceId, id, cambio.fecha, token);
    case 'eliminar':
      return deleteCompletedTask(workspaceId, id, token);
  }
}
