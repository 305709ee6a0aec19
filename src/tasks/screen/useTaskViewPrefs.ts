import { useEffect, useMemo } from 'react';
import { getWorkspacePrefs, setWorkspacePrefs } from '../../backend/calls/workspaces';
import { serverPreferences } from '../../backend/serverPreferences';
import { useAuth } from '../../backend/session';
import { createSignal } from '../../platform/signal';
import { esVista, type Tablero } from '../../records/board';
import { isRecord } from '../../records/isRecord';
import { actualizarCompartidos } from '../boards/sharedCopies';
import {
  alCambiarTableros,
  guardarTableroActivo,
  guardarTableros,
  guardarTablerosDelServidor,
  leerTableroActivo,
  leerTableros,
  leerTablerosDelServidor,
  tablerosDe,
  unirTableros,
} from '../boards/stored';
import {
  guardarPreferencias,
  leerPreferencias,
  normalizarPreferencias,
  type PreferenciasDeVista,
} from './preferences';

/** What the server keeps of how somebody sees the tasks of a workspace, on all their devices. */
type ClaveDeVista = keyof PreferenciasDeVista | 'tableros' | 'tableroActivo';

export interface SincroniaDeVista {
  /** Stored on this device already. */
  cambio: (...keys: ClaveDeVista[]) => void;
  /** Sends the changes without waiting for more. Tells whether the server has them. */
  enviarYa: () => Promise<boolean>;
  /** Another device has changed something, which is stored on this one by then. */
  alRecibir: (listener: () => void) => () => void;
  /** The same of the boards alone, and where another page of this browser has changed them. */
  alRecibirTableros: (listener: () => void) => () => void;
}

/** Null for a screen that keeps its preferences to itself. */
export function useTaskViewPrefs(workspaceId: string, isScoped: boolean): SincroniaDeVista | null {
  const { getToken } = useAuth();
  const sync = useMemo(() => {
    if (isScoped) return null;
    const received = createSignal();
    const boardsReceived = createSignal();
    const server = serverPreferences({
      marca: `qv_tasks_sin_enviar_${workspaceId}`,
      traer: () => getWorkspacePrefs(workspaceId, getToken()),
      async enviar(values) {
        if (!('tableros' in values)) return setWorkspacePrefs(workspaceId, values, getToken());
        // The list goes as a whole: others may have changed it since it was read.
        const stored = await getWorkspacePrefs(workspaceId, getToken());
        const antes = tablerosDe(stored.tableros);
        const tableros = recibirTableros(workspaceId, antes, true);
        boardsReceived.tell();
        // First, so that one which has no answer is tried again with the list.
        await actualizarCompartidos(workspaceId, { antes, ahora: tableros }, getToken());
        await setWorkspacePrefs(workspaceId, { ...values, tableros }, getToken());
        guardarTablerosDelServidor(workspaceId, tableros);
      },
      leer: () => leerTodo(workspaceId),
      recibir(values, propias) {
        recibirTodo(workspaceId, values, propias);
        received.tell();
        boardsReceived.tell();
      },
    });
    return {
      ...server,
      alRecibir: received.listen,
      alRecibirTableros(listener: () => void) {
        const stops = [boardsReceived.listen(listener), alCambiarTableros(workspaceId, listener)];
        return () => {
          for (const stop of stops) stop();
        };
      },
    };
  }, [workspaceId, isScoped, getToken]);
  useEffect(() => sync?.empezar(), [sync]);
  return sync;
}

const leerTodo = (workspaceId: string) => {
  const { colOrder, ...own } = leerPreferencias(workspaceId, false);
  const ordered = Object.entries(colOrder).filter(([key]) => key.startsWith(`${workspaceId}:`));
  return {
    ...own,
    colOrder: Object.fromEntries(ordered),
    tableros: leerTableros(workspaceId),
    tableroActivo: leerTableroActivo(workspaceId),
  };
};

function recibirTodo(
  workspaceId: string,
  values: Record<string, unknown>,
  propias: readonly string[],
): void {
  const { viewMode, viewLayouts, colsCfg, colOrder } = normalizarPreferencias(values);
  const isNew = (key: ClaveDeVista) => !propias.includes(key);
  guardarPreferencias(workspaceId, false, {
    ...(isNew('viewMode') && esVista(values.viewMode) ? { viewMode } : {}),
    ...(isNew('viewLayouts') && isRecord(values.viewLayouts) ? { viewLayouts } : {}),
    ...(isNew('colsCfg') && isRecord(values.colsCfg) ? { colsCfg } : {}),
    ...(isNew('colOrder') && isRecord(values.colOrder)
      ? { colOrder: { ...leerPreferencias(workspaceId, false).colOrder, ...colOrder } }
      : {}),
  });
  if (Array.isArray(values.tableros)) {
    recibirTableros(workspaceId, tablerosDe(values.tableros), !isNew('tableros'));
  }
  // A guest may have one open without any board of their own.
  if (isNew('tableroActivo') && 'tableroActivo' in values) {
    const id = typeof values.tableroActivo === 'string' ? values.tableroActivo : null;
    guardarTableroActivo(workspaceId, id);
  }
}

/** Takes over what the server has; what was changed here stays. */
function recibirTableros(workspaceId: string, alla: Tablero[], isChanged: boolean): Tablero[] {
  const antes = leerTablerosDelServidor(workspaceId);
  const boards = isChanged ? unirTableros({ antes, aca: leerTableros(workspaceId), alla }) : alla;
  guardarTableros(workspaceId, boards);
  guardarTablerosDelServidor(workspaceId, alla);
  return boards;
}
