import type { ItemAMover } from '../items/move/types';
import type { ScreenTask } from '../records/task';
import { estaBloqueada, relacionadas } from '../records/taskRelations';
import type { DraggedConcept } from '../ui/drag';

/** A task for the menu that moves it between projects. */
export function itemAMoverDeTarea(
  task: Pick<ScreenTask, 'id' | 'workspace_id' | 'title' | 'related_entities'>,
  workspaceId: string,
): ItemAMover {
  return {
    tipo: 'tarea',
    id: task.id,
    workspace_id: task.workspace_id ?? workspaceId,
    titulo: task.title,
    actuales: relacionadas(task, 'proyecto').map((project) => ({
      id: project.id,
      nombre: project.name,
      bloqueado: estaBloqueada(project),
    })),
  };
}

/** A task as it is dragged. `desde` names the list, column or row that it leaves. */
export const movimientoDeTareaCompleto = (
  task: ScreenTask,
  { desde = null, workspaceId }: { desde?: string | null; workspaceId: string },
): DraggedConcept & ItemAMover => ({
  ...itemAMoverDeTarea(task, workspaceId),
  desde,
  relacionadas: task.related_entities ?? null,
});
