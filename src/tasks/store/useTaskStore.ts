import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { saysGone } from '../../backend/caller';
import { ENTITIES, estadoDeLectura, TASKS, useRows } from '../../backend/lists';
import { traducir } from '../../i18n';
import type { KnowledgeEntity } from '../../records/entity';
import { mostrarError } from '../../ui/kit';
import type { Nacimiento } from './births';
import { tareasRepetidas, unirTareas } from './changes';
import { CLOSED_TASKS } from './closedTasks';
import type { TaskStore } from './types';
import { useKeptFresh } from './useKeptFresh';
import { type TareaGuardada, useTaskOperations } from './useTaskOperations';

interface Options {
  /** The board open on the screen, where somebody else shares it. */
  tableroId?: string | null;
  /** Also those that are closed, of the user's own workspace. */
  conCerradas: boolean;
  /** The same once the last of the others is closed here: so one learns where they have gone. */
  sinoCerradas?: boolean;
  nacimiento: Nacimiento;
  /** After each change that was saved; it stays the same function. */
  alGuardar?: (task: TareaGuardada) => void;
}

const NONE: KnowledgeEntity[] = [];

/**
 * The tasks of the screen. They are rows of the lists that every section shares, so that a change
 * under way, a late answer and another workspace never get into each other's way.
 */
export function useTaskStore(
  workspaceId: string | null,
  { tableroId = null, conCerradas, sinoCerradas = false, nacimiento, alGuardar }: Options,
): TaskStore {
  const clave = tableroId ? `board:${tableroId}` : workspaceId;
  const open = useRows(TASKS, clave);
  const [hadOpen, setHadOpen] = useState(false);
  // What this device last had may be closed since.
  if (open.isFetchedAfterMount && open.rows.length > 0 && !hadOpen) setHadOpen(true);
  const isAllDone = sinoCerradas && hadOpen && open.rows.length === 0;
  const wantsClosed = (conCerradas || isAllDone) && !tableroId;
  const closed = useRows(CLOSED_TASKS, wantsClosed ? workspaceId : null);
  const { refetch: releerCerradas } = closed;
  // Others may have been closed since these were last shown.
  useEffect(() => {
    if (wantsClosed) void releerCerradas({ cancelRefetch: false });
  }, [wantsClosed, releerCerradas]);
  useAvisoDeCerradas(closed);
  const { rows: atlas } = useRows(ENTITIES, tableroId ? null : workspaceId);

  const { refetch } = open;
  const recargar = useCallback(() => refetch({ cancelRefetch: false }), [refetch]);
  useKeptFresh({ workspaceId, tableroId, recargar });

  const tareas = useMemo(() => unirTareas(open.rows, closed.rows), [open.rows, closed.rows]);
  const repetidas = useMemo(() => tareasRepetidas(tareas), [tareas]);
  const operations = useTaskOperations({
    clave,
    tareas,
    nacimiento,
    recargar,
    alGuardar,
    changeOpen: open.change,
    changeClosed: closed.change,
  });

  const isReading = open.isPending || (isAllDone && wantsClosed && closed.isPending);
  const estado = estadoDeLectura({ isPending: isReading, isError: open.isError }, tareas.length);
  const entidades = tableroId ? (open.beside?.entidades ?? NONE) : atlas;
  const sincronizando = open.isFetching && estado === 'listo';
  const cargandoCerradas = conCerradas && !tableroId && closed.isPending;
  const perdido = tableroId !== null && saysGone(open.error);
  return useMemo(
    () => ({
      ...operations,

      workspaceId,
      clave,
      tareas,
      repetidas,
      entidades,
      estado,
      sincronizando,
      cargandoCerradas,
      perdido,
      recargar,
    }),
    [
      operations,
      workspaceId,
      clave,
      tareas,
      repetidas,
      entidades,
      estado,
      sincronizando,
      cargandoCerradas,
      perdido,
      recargar,
    ],
  );
}

/** Their groups look empty until then. It is read again by itself, and told only once. */
function useAvisoDeCerradas({ isError, isPending }: { isError: boolean; isPending: boolean }) {
  const isTold = useRef(false);
  useEffect(() => {
    if (isPending) return;
    if (isError && !isTold.current) mostrarError(traducir('No se pudo traer lo hecho'));
    isTold.current = isError;
  }, [isError, isPending]);
}
