import type { ScreenTask } from '../../records/task';
import { esLaMisma } from '../store/temporaryIds';
import { useTasksData } from './contexts';

/** A task that something was opened for may change while that is open. */
export function useCurrentTask(opened: ScreenTask): ScreenTask {
  const { tareas } = useTasksData();
  return tareas.find(({ id }) => esLaMisma(id, opened.id)) ?? opened;
}
