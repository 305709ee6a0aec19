import { useMemo } from 'react';
import type { Alcance } from '../../taskPieces/scope';
import { enriquecedor } from '../model/inference';
import { tareasVisibles } from '../model/visibleTasks';
import type { TaskStore } from '../store/types';
import type { TasksData } from './contexts';
import type { TaskView } from './useTaskView';

/** What the view and its filters let through of the tasks. */
export function useVisibleTasks(
  store: TaskStore,
  { filtros, vista }: TaskView,
  alcance: Alcance | null,
): TasksData {
  const { tareas, entidades } = store;
  const enrich = useMemo(() => enriquecedor(entidades), [entidades]);
  const rich = useMemo(
    () => (alcance ? tareas.filter(alcance.pasaTarea) : tareas).map(enrich),
    [tareas, alcance, enrich],
  );
  const isByStatus = vista === 'status';
  const visible = useMemo(
    () => tareasVisibles(rich, filtros, { todosLosEstados: isByStatus }),
    [rich, filtros, isByStatus],
  );
  return { ...store, visibles: visible };
}
