import { useDeferredValue, useMemo } from 'react';
import { boardIdOf } from '../../backend/calls/tasks';
import { type GhostTask, urgenciaDeFecha } from '../../records/task';
import type { Alcance } from '../../taskPieces/scope';
import { enriquecedor } from '../model/inference';
import { tareasVisibles } from '../model/visibleTasks';
import type { TaskStore } from '../store/types';
import type { TasksData } from './contexts';
import type { TaskView } from './useTaskView';

/** What the view and its filters let through of the tasks. */
export function useVisibleTasks(
  store: TaskStore,
  provisorias: readonly GhostTask[],
  { filtros, vista }: TaskView,
  alcance: Alcance | null,
): TasksData {
  const { entidades, estado, clave, buscar } = store;
  const isOwn = boardIdOf(clave ?? '') === null;
  const tareas = useMemo(
    () => (isOwn ? [...provisorias.map(conUrgencia), ...store.tareas] : store.tareas),
    [isOwn, provisorias, store.tareas],
  );
  const enrich = useMemo(() => enriquecedor(entidades), [entidades]);
  const rich = useMemo(
    () => (alcance ? tareas.filter(alcance.pasaTarea) : tareas).map(enrich),
    [tareas, alcance, enrich],
  );
  const isByStatus = vista === 'status';
  // Typing goes on while many rows are drawn.
  const wanted = useDeferredValue(filtros);
  const visibles = useMemo(
    () => tareasVisibles(rich, wanted, { todosLosEstados: isByStatus }),
    [rich, wanted, isByStatus],
  );
  return useMemo(
    () => ({
      ...store,
      estado: estado === 'vacio' && tareas.length > 0 ? 'listo' : estado,
      buscar: (id) => buscar(id) ?? tareas.find((task) => task.id === id),
      visibles,
    }),
    [store, estado, tareas, buscar, visibles],
  );
}

const conUrgencia = (task: GhostTask): GhostTask => ({
  ...task,
  urgency: urgenciaDeFecha(task.due_date) ?? 'sin_fecha',
});
