import { useCallback } from 'react';
import { moveActionItemProjects } from '../../backend/calls/actionItems';
import { changeTaskProjects } from '../../backend/calls/tasks';
import { eventBus } from '../../backend/events';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import { cambioOptimista, ofrecerDeshacer } from '../../ui/kit';
import { nombresDeProyectos } from './rules';
import type { EjecutarMovimiento } from './types';

/** Moves a task or a proposal where no screen holds a list in which it would have to move at once. */
export function useMoverAProyecto(): EjecutarMovimiento {
  const { getToken } = useAuth();
  return useCallback(
    async ({ tipo, id, titulo, workspace_id: workspaceId }, cambio, destino) => {
      const isTask = tipo === 'tarea';
      const save = ({ sumar, sacar }: typeof cambio): Promise<unknown> =>
        isTask
          ? changeTaskProjects(id, workspaceId, { sumar, sacar }, getToken())
          : moveActionItemProjects(workspaceId, Number(id), { sumar, sacar }, getToken());
      const { ok } = await cambioOptimista({
        guardar: () => save(cambio),
        error: isTask
          ? traducir('No se pudo mover la tarea.')
          : traducir('No se pudo mover la propuesta.'),
      });
      if (!ok) return false;
      eventBus.emit('tasks:updated', { workspaceId });
      ofrecerDeshacer({
        message: traducir('«{{n}}» quedó en «{{e}}».', {
          n: titulo || traducir('Sin título'),
          e: destino.nombre || nombresDeProyectos(destino.proyectos),
        }),
        async onUndo() {
          await save({ sumar: cambio.sacar, sacar: cambio.sumar });
          eventBus.emit('tasks:updated', { workspaceId });
        },
      });
      return true;
    },
    [getToken],
  );
}
