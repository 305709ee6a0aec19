import { keepPreviousData, useQuery } from '@tanstack/react-query';
import { getTaskDetail } from '../../backend/calls/tasks';
import { useAuth } from '../../backend/session';
import type { ScreenTask } from '../../records/task';

/** A list that has no room for all descriptions holds but the beginning of this one: nobody writes on in that. */
export function useTareaEntera(task: ScreenTask, clave: string | null) {
  const { getToken } = useAuth();
  const isCut = task.description_cut === true && clave !== null;
  const whole = useQuery({
    queryKey: ['task-detail', clave, task.id, task.updated_at],
    enabled: isCut,
    placeholderData: keepPreviousData,
    queryFn: () => getTaskDetail(clave ?? '', task.id, task, getToken()),
  });
  if (!isCut) return { task };
  if (whole.data === undefined) {
    return { task, descripcion: { falla: whole.isError, releer: () => void whole.refetch() } };
  }
  return { task: { ...task, description: whole.data, description_cut: false } };
}
