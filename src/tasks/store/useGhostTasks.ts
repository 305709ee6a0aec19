import { useQuery } from '@tanstack/react-query';
import { useMemo } from 'react';
import type { AccionDeRenglon } from '../../backend/calls/noteLines';
import { useRows } from '../../backend/lists';
import { actualizarProvisorias, resolverSegmentoDeNota } from '../../backend/provisional';
import { PROVISORIAS } from '../../backend/provisional/list';
import { useAuth } from '../../backend/session';
import { useWindowEvents } from '../../backend/useWindowEvents';
import { useMayIn } from '../../backend/workspace';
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
export function useGhostTasks(workspaceId: string): ProvisionalStore {
  const { getToken } = useAuth();
  const { rows, refetch, change } = useRows(PROVISORIAS, workspaceId);
  useWindowEvents({ 'qv:ghost-tasks-changed': () => void refetch() });

  const mayWrite = useMayIn(workspaceId, 'write');
  const provisorias = useMemo(
    () => (mayWrite ? rows : rows.map((task) => ({ ...task, read_only: true }))),
    [rows, mayWrite],
  );
  // Notes may have changed without this device. Their lines are read anew by whoever may write.
  useQuery({
    enabled: mayWrite,
    queryKey: ['provisorias al día', workspaceId],
    async queryFn() {
      const changed = await actualizarProvisorias(workspaceId, getToken());
      if (changed > 0) await refetch();
      return changed;
    },
    staleTime: 0,
    refetchOnWindowFocus: false,
  });

  const cambiarProvisoria = useMemo(
    (): ProvisionalStore['cambiarProvisoria'] =>
      async ({ id, noteDate, segmentId }, { accion, datos = {}, queda, error }) => {
        const save = async () => {
          if (!noteDate || !segmentId) return;
          const line = [workspaceId, noteDate, segmentId] as const;
          const isSaved = await resolverSegmentoDeNota(...line, accion, datos, getToken());
          if (!isSaved) throw new Error('The note refused it');
        };
        const apply = (tasks: GhostTask[]) =>
          tasks.flatMap((each) => (each.id === id ? (queda ?? []) : each));
        const { ok } = await cambioOptimista({ guardar: () => change({ apply, save }), error });
        return ok;
      },
    [change, workspaceId, getToken],
  );
  return { provisorias, cambiarProvisoria };
}
