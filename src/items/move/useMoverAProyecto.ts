import { useCallback } from 'react';
import { moveActionItemProjects } from '../../backend/calls/actionItems';
import { changeTaskProjects } from '../../backend/calls/tasks';
import { eventBus } from '../../backend/events';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import { cambioOptimista } from '../../ui/kit';
import type { EjecutarMovimiento } from './types';

/** Moves a task or a proposal where no screen holds a list in which it would have to move at once. */
export function useMoverAProyecto(): EjecutarMovimiento {
  const { getToken } = useAuth();
  return useCallback(
    async ({ tipo, id, workspace_id: workspaceId }, cambio) => {
      const isTask = tipo === 'tarea';
      const { ok } = await cambioOptimista<unknown>({
        guardar: () =>
          isTask
            ? changeTaskProjects(id, workspaceId, cambio, getToken())
            : moveActionItemProjects(workspaceId, Number(id), cambio, getToken()),
        error: isTask
          ? traducir('No se pudo mover la tarea.')
          : traducir('No se pudo mover la propuesta.'),
      });
      if (ok) eventBus.emit('tasks:updated', { workspaceId });
      return ok;
    },
    [getToken],
  );
}
