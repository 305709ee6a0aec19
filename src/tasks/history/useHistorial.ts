import { type InfiniteData, useInfiniteQuery, useQueryClient } from '@tanstack/react-query';
import { getDefinitions } from '../../backend/calls/days';
import { getWorkingLog } from '../../backend/calls/reports';
import { rollbackTaskRequest } from '../../backend/calls/tasks';
import { estadoDeLectura, showInReading } from '../../backend/lists';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import type { Definition } from '../../records/dailyNote';
import type { Task } from '../../records/task';
import { cambioOptimista } from '../../ui/kit';
import type { PestaniaDeHistorial } from './tabs';

const PAGE = 14;

export type Registro = { clase: 'tarea'; item: Task } | { clase: 'decision'; item: Definition };

interface Pagina {
  registros: Registro[];
  /** Null where the server doesn't count them. */
  total: number | null;
}

/** What a workspace has finished, the last first, a page at a time. */
export function useHistorial(workspaceId: string, tab: PestaniaDeHistorial) {
  const client = useQueryClient();
  const { getToken } = useAuth();
  const queryKey = ['historial de tareas', workspaceId, tab];

  const { data, isPending, isError, isFetchingNextPage, hasNextPage, fetchNextPage, refetch } =
    useInfiniteQuery({
      queryKey,
      initialPageParam: 0,
      staleTime: 0,
      queryFn: async ({ pageParam: offset }): Promise<Pagina> => {
        if (tab === 'definitions') {
          const found = await getDefinitions(workspaceId, null, getToken(), PAGE, offset);
          return { registros: found.map((item) => ({ clase: 'decision', item })), total: null };
        }
        const status = tab === 'cancelled' ? 'cancelled' : 'completed';
        const { data: page } = await getWorkingLog(
          ...([workspaceId, getToken(), PAGE, offset, status, tab === 'worklog'] as const),
        );
        const { items = [], total = 0 } = page ?? {};
        return { registros: items.map((item) => ({ clase: 'tarea', item })), total };
      },
      // By what is left of them here: those that were opened again count no more.
      getNextPageParam: (last, pages) => {
        const held = countOf(pages);
        const hasMore = last.total === null ? last.registros.length === PAGE : held < last.total;
        return hasMore ? held : undefined;
      },
    });
  const pages = data?.pages ?? [];
  const total = pages.at(-1)?.total ?? null;

  async function reactivar(task: Task): Promise<boolean> {
    const { ok } = await cambioOptimista({
      guardar: () => rollbackTaskRequest(task.id, workspaceId, getToken()),
      error: traducir('No se pudo reabrir la tarea.'),
    });
    if (!ok) return false;
    void showInReading<InfiniteData<Pagina>>(
      client,
      queryKey,
      (held) => held && without(held, task.id),
    );
    return true;
  }

  const registros = pages.flatMap((page) => page.registros);
  return {
    registros,
    estado: estadoDeLectura({ isPending, isError }, registros.length),
    restantes: total === null ? null : total - countOf(pages),
    hayMas: hasNextPage,
    trayendoMas: isFetchingNextPage,
    traerMas: fetchNextPage,
    recargar: refetch,
    reactivar,
  };
}

const countOf = (pages: Pagina[]) =>
  pages.reduce((sum, { registros }) => sum + registros.length, 0);

const without = (held: InfiniteData<Pagina>, id: number): InfiniteData<Pagina> => ({
  ...held,
  pages: held.pages.map(({ registros, total }) => ({
    registros: registros.filter(({ item }) => item.id !== id),
    total: total === null ? null : total - 1,
  })),
});
