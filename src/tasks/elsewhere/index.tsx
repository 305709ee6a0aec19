import { type ReactNode, useMemo } from 'react';
import { sendWindowEvent } from '../../backend/windowEvents';
import { isoDay } from '../../records/days';
import type { Alcance } from '../../taskPieces/scope';
import { useActions } from '../editing/useActions';
import {
  TaskActionsContext,
  TaskOverlaysContext,
  TasksDataContext,
  TasksHostContext,
} from '../screen/contexts';
import { TasksOverlays } from '../screen/TasksOverlays';
import { useOverlayState } from '../screen/useOverlayState';
import { nacimientoDe } from '../store/births';
import { useGhostTasks } from '../store/useGhostTasks';
import { useTaskStore } from '../store/useTaskStore';
import { useEmpujeAHerramientas } from '../tools/useEmpujeAHerramientas';

export { useTaskActions, useTaskOverlays, useTasksData } from '../screen/contexts';

interface TasksElsewhereProps {
  workspaceId: string;
  /** Limits the tasks to one project or workstream. */
  alcance: Alcance | null;
  children: ReactNode;
}

const abrirEntidad = (nombre: string) => sendWindowEvent('qv:abrir-en-atlas', { nombre });
const abrirDia = (date: string) => sendWindowEvent('qv:open-daily', { date });

/**
 * The tasks of a workspace for a section that shows them its own way: with the changes that they take, and
 * the menus and editors that open over them. `visibles` are the open ones and the lines of daily notes.
 */
export function TasksElsewhere({ workspaceId, alcance, children }: TasksElsewhereProps) {
  const sitio = alcance?.clave ?? '';
  const store = useTaskStore(workspaceId, {
    conCerradas: false,
    nacimiento: { sitio },
    alGuardar: useEmpujeAHerramientas(workspaceId),
  });
  const provisorias = useGhostTasks(workspaceId);
  const actions = useActions({ store, provisorias, workspaceId, alcance });
  const overlays = useOverlayState();

  const data = useMemo(() => {
    const { buscar } = store;
    const fueCreadaAqui = (id: number | string) => nacimientoDe(id)?.sitio === sitio;
    const todas = [
      ...store.tareas,
      ...provisorias.provisorias.filter(({ ghostDone }) => !ghostDone),
    ];
    return {
      ...store,
      sinFiltrar: todas,
      fueCreadaAqui,
      buscar: (id: number | string) => buscar(id) ?? todas.find((task) => task.id === id),
      visibles: todas.filter(
        (task) => !alcance || alcance.pasaTarea(task) || fueCreadaAqui(task.id),
      ),
    };
  }, [store, provisorias.provisorias, alcance, sitio]);
  const hoy = isoDay();
  const host = useMemo(
    () => ({ workspaceId, alcance, abrirEntidad, abrirDia, hoy }),
    [workspaceId, alcance, hoy],
  );
  return (
    <TasksHostContext value={host}>
      <TasksDataContext value={data}>
        <TaskActionsContext value={actions}>
          <TaskOverlaysContext value={overlays.abrir}>
            {children}
            <TasksOverlays key={overlays.id} open={overlays.abierto} onCerrar={overlays.cerrar} />
          </TaskOverlaysContext>
        </TaskActionsContext>
      </TasksDataContext>
    </TasksHostContext>
  );
}
