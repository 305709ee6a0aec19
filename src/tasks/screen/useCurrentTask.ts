import { isSameId } from '../../backend/madeHere';
import type { ScreenTask } from '../../records/task';
import { useTasksData } from './contexts';

/** A task that something was opened for may change while that is open. */
export function useCurrentTask(opened: ScreenTask): ScreenTask {
  const { tareas } = useTasksData();
  return tareas.find(({ id }) => isSameId(id, opened.id)) ?? opened;
}
