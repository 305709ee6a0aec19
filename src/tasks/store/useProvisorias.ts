import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useMemo } from 'react';
import type { AccionDeRenglon } from '../../backend/calls/noteLines';
import {
  actualizarProvisorias,
  leerProvisoriasGuardadas,
  readProvisorias,
  resolverSegmentoDeNota,
} from '../../backend/provisional';
import { useAuth } from '../../backend/session';
import { useWindowEvents } from '../../backend/useWindowEvents';
import type { GhostTask, NombresDeRenglon } from '../../records/task';
import { cambioOptimista } from '../../ui/kit';

/** What is written into the line of the note. */
interface CambioDeRenglon {
  accion: AccionDeRenglon;
  datos?: { payload?: NombresDeRenglon; due_date?: string | null };
  /** The task afterwards; null where it is none any more. */
  queda: GhostTask | null;
  error: string;
}

export interface ProvisionalStore {
  provisorias: readonly GhostTask[];
  cambiarProvisoria: (task: GhostTask, cambio: CambioDeRenglon) => Promise<boolean>;
}

/** The lines of daily notes that become tasks when their day is closed. */
export function useProvisorias(workspaceId: string): ProvisionalStore {
  const client = useQueryClient();
  const { getToken } = useAuth();
  const queryKey = useMemo(() => ['provisorias', workspaceId], [workspaceId]);
  const { data: provisorias, refetch } = useQuery({
    queryKey,
    initialData: () => leerProvisoriasGuardadas(workspaceId),
    queryFn: () => readProvisorias(workspaceId, getToken()),
    staleTime: 0,
    refetchOnWindowFocus: 'always',
  });
  useWindowEvents({ 'qv:ghost-tasks-changed': () => void refetch() });

  // Notes may have changed without this device.
  useQuery({
    queryKey: ['provisorias al día', workspaceId],
    async queryFn() {
      const changed = await actualizarProvisorias(workspaceId, getToken());
      if (changed > 0) await refetch();
      return changed;
    },
    staleTime: 0,
    refetchOnWindowFocus: false,
  });

  const cambiarProvisoria = useMemo((): ProvisionalStore['cambiarProvisoria'] => {
    const change = (next: (tasks: GhostTask[]) => GhostTask[]) =>
      client.setQueryData<GhostTask[]>(queryKey, (tasks = []) => next(tasks));
    const put = (id: GhostTask['id'], task: GhostTask | null) =>
      change((tasks) => tasks.flatMap((each) => (each.id === id ? (task ?? []) : each)));

    return async (task, { accion, datos = {}, queda, error }) => {
      const { noteDate, segmentId } = task;
      const { ok } = await cambioOptimista({
        aplicar: () => put(task.id, queda),
        async guardar() {
          if (!noteDate || !segmentId) return;
          const line = [workspaceId, noteDate, segmentId] as const;
          const isSaved = await resolverSegmentoDeNota(...line, accion, datos, getToken());
          if (!isSaved) throw new Error('The note refused it');
        },
        deshacer: () => (queda ? put(task.id, task) : change((tasks) => [...tasks, task])),
        error,
      });
      return ok;
    };
  }, [client, queryKey, workspaceId, getToken]);
  return { provisorias, cambiarProvisoria };
}
