import { useCallback, useDeferredValue, useMemo } from 'react';
import { isBoardWorkspaceKey } from '../../backend/calls/tasks';
import { type CondicionDeTablero, cumpleCondiciones } from '../../records/conditions';
import { type GhostTask, type ScreenTask, urgenciaDeFecha } from '../../records/task';
import { entidadesDeTarea } from '../../records/taskRelations';
import type { Alcance } from '../../taskPieces/scope';
import { enriquecedor } from '../model/inference';
import { tareasPorEstado, tareasVisibles } from '../model/visibleTasks';
import { nacimientoDe } from '../store/births';
import type { TaskStore } from '../store/types';
import type { TasksData } from './contexts';
import type { TaskView } from './useTaskView';
import { useIsWriting, useKeepWritten } from './writing';

interface Limites {
  alcance: Alcance | null;
  /** Of the own board that is open. */
  condiciones: CondicionDeTablero | null;
  sitio: string;
}

/** What the view and its filters let through of the tasks. */
export function useVisibleTasks(
  store: TaskStore,
  provisorias: readonly GhostTask[],
  { filtros, vista }: TaskView,
  { alcance, condiciones, sitio }: Limites,
): TasksData {
  const { entidades, estado, clave, buscar } = store;
  const isOwn = !isBoardWorkspaceKey(clave);
  const todas = useMemo(
    () => (isOwn ? [...provisorias.map(conUrgencia), ...store.tareas] : store.tareas),
    [isOwn, provisorias, store.tareas],
  );
  const tareas = useKeepWritten('task', todas, comoEstaba);
  const isWriting = useIsWriting();
  const enrich = useMemo(() => enriquecedor(entidades), [entidades]);
  const fueCreadaAqui = useCallback(
    (id: ScreenTask['id']) => nacimientoDe(id)?.sitio === sitio,
    [sitio],
  );
  // Judged by what is stored, like the server does for others: a guess lets nothing in.
  const rich = useMemo(() => {
    const enters = (task: ScreenTask) =>
      (!alcance || alcance.pasaTarea(task)) &&
      (!condiciones || cumpleCondiciones(condiciones, entidadesDeTarea(task)));
    const isLimited = alcance !== null || condiciones !== null;
    // What was written just now must not vanish from under the hands.
    const inside = isLimited
      ? tareas.filter((task) => enters(task) || fueCreadaAqui(task.id))
      : tareas;
    return inside.map(enrich);
  }, [tareas, alcance, condiciones, fueCreadaAqui, enrich]);
  const isByStatus = vista === 'status';
  // Typing goes on while many rows are drawn.
  const wanted = useDeferredValue(filtros);
  const visibles = useMemo(() => {
    if (isByStatus) return tareasPorEstado(rich, wanted, fueCreadaAqui);
    const esNueva = (id: ScreenTask['id']) =>
      fueCreadaAqui(id) && nacimientoDe(id)?.filtros === wanted;
    return tareasVisibles(rich, wanted, esNueva);
  }, [rich, wanted, isByStatus, fueCreadaAqui]);
  return useMemo(
    () => ({
      ...store,
      estado: isWriting || (estado === 'vacio' && tareas.length > 0) ? 'listo' : estado,
      buscar: (id) => buscar(id) ?? tareas.find((task) => task.id === id),
      visibles,
      sinFiltrar: rich,
      fueCreadaAqui,
    }),
    [store, estado, tareas, isWriting, buscar, visibles, rich, fueCreadaAqui],
  );
}

/** Its group, too, is the one that it was in. */
const comoEstaba = (before: ScreenTask) => before;

const conUrgencia = (task: GhostTask): GhostTask => ({
  ...task,
  urgency: urgenciaDeFecha(task.due_date) ?? 'sin_fecha',
});
