import { useQuery } from '@tanstack/react-query';
import { useCallback } from 'react';
import { useAuth } from '../backend/session';
import { useWorkspace } from '../backend/workspace';
import { lecturaDelPanel } from '../items/move/panelDeProyectos';
import type { EvidenciaDeHecha, LecturaDelPanel, PanelLeido } from '../records/projectPanel';

/** What the recaps say of a task that seems to be done, as soon as somebody has read the project panel. */
export function useHechaDeTarea(taskId: number | string): EvidenciaDeHecha | null {
  const { selectedWorkspaceId } = useWorkspace();
  const { getToken } = useAuth();
  const { data } = useQuery({
    ...lecturaDelPanel(selectedWorkspaceId, getToken),
    enabled: false,
    select: useCallback(({ lectura }: PanelLeido) => hechaDe(lectura, taskId), [taskId]),
  });
  return data ?? null;
}

const byTask = new WeakMap<object, Map<string, EvidenciaDeHecha>>();

/** Built once a reading, whoever asks. */
function hechaDe(
  { hechas: found }: LecturaDelPanel,
  taskId: number | string,
): EvidenciaDeHecha | null {
  if (!found) return null;
  let map = byTask.get(found);
  if (!map) {
    map = new Map();
    for (const { tarea_id, por_que = '', reunion = null } of found) {
      const id = String(tarea_id);
      if (!map.has(id)) map.set(id, { por_que, reunion });
    }
    byTask.set(found, map);
  }
  return map.get(String(taskId)) ?? null;
}
