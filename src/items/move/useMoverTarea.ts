import { useCallback } from 'react';
import { changeTaskProjects } from '../../backend/calls/tasks';
import { eventBus } from '../../backend/events';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import { cambioOptimista } from '../../ui/kit';
import type { EjecutarMovimiento } from './types';

/** Moves a task where no screen holds a list in which it would have to move at once. */
export function useMoverTarea(): EjecutarMovimiento {
  const { getToken } = useAuth();
  return useCallback(
    async ({ id, workspace_id: workspaceId }, cambio) => {
      const { ok } = await cambioOptimista({
        guardar: () => changeTaskProjects(id, workspaceId, cambio, getToken()),
        error: traducir('No se pudo mover la tarea.'),
      });
      if (ok) eventBus.emit('tasks:updated', { workspaceId });
      return ok;
    },
    [getToken],
  );
}
