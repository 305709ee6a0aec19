import { skipToken, useQuery } from '@tanstack/react-query';
import { useCallback } from 'react';
import { useWorkspace } from '../backend/workspace';
import type { EvidenciaDeHecha, LecturaDelPanel } from '../records/projectPanel';

type Lectura = { lectura?: LecturaDelPanel | null };

/** Under which the reading of the project panel stands in the query cache. */
export const claveDeLectura = (workspaceId: string) =>
  ['panel-proyectos', workspaceId, 'lectura'] as const;

/** What the recaps say of a task that seems to be done. It only reads what the project panel has loaded. */
export function useHechaDeTarea(taskId: number | string): EvidenciaDeHecha | null {
  const { selectedWorkspaceId } = useWorkspace();
  const select = useCallback((data: Lectura) => hechaDe(data.lectura, taskId), [taskId]);
  const { data } = useQuery<Lectura, Error, EvidenciaDeHecha | null>({
    queryKey: claveDeLectura(selectedWorkspaceId ?? ''),
    queryFn: skipToken,
    select,
  });
  return data ?? null;
}

const byTask = new WeakMap<object, Map<string, EvidenciaDeHecha>>();

/** Built once a reading, whoever asks. */
export function hechaDe(
  lectura: LecturaDelPanel | null | undefined,
  taskId: number | string,
): EvidenciaDeHecha | null {
  const found = Array.isArray(lectura?.hechas) ? lectura.hechas : null;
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
