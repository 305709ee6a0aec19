import { useEffect, useMemo } from 'react';
import { getWorkspacePrefs, setWorkspacePrefs } from '../../backend/calls/workspaces';
import { useAuth } from '../../backend/session';
import { esVista } from '../../records/board';
import { isRecord } from '../../records/isRecord';
import {
  guardarTableroActivo,
  guardarTableros,
  leerTableroActivo,
  leerTableros,
  tablerosDe,
} from '../boards/stored';
import {
  guardarPreferencias,
  leerPreferencias,
  normalizarPreferencias,
  type PreferenciasDeVista,
} from './preferences';
import { serverPreferences } from './serverPreferences';

/** What the server keeps of how somebody sees the tasks of a workspace, on all their devices. */
export type ClaveDeVista = keyof PreferenciasDeVista | 'tableros' | 'tableroActivo';

export interface SincroniaDeVista {
  /** Stored on this device already. */
  cambio: (...keys: ClaveDeVista[]) => void;
  /** Another device has changed something, which is stored on this one by then. */
  alRecibir: (listener: () => void) => () => void;
}

/** Null for a screen that keeps its preferences to itself. */
export function useSincronia(workspaceId: string, isScoped: boolean): SincroniaDeVista | null {
  const { getToken } = useAuth();
  const sync = useMemo(() => {
    if (isScoped) return null;
    const listeners = new Set<() => void>();
    const server = serverPreferences({
      marca: `qv_tasks_sin_enviar_${workspaceId}`,
      traer: () => getWorkspacePrefs(workspaceId, getToken()),
      enviar: (values) => setWorkspacePrefs(workspaceId, values, getToken()),
      leer: () => leerTodo(workspaceId),
      recibir(values, propias) {
        recibirTodo(workspaceId, values, propias);
        for (const listener of listeners) listener();
      },
    });
    return {
      ...server,
      alRecibir(listener: () => void) {
        listeners.add(listener);
        return () => void listeners.delete(listener);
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
  if (!Array.isArray(values.tableros)) return;
  const stored = tablerosDe(values.tableros);
  const own = isNew('tableros') ? [] : leerTableros(workspaceId);
  // Boards made elsewhere meanwhile must not get lost by what was changed here.
  const others = stored.filter(({ id }) => !own.some((board) => board.id === id));
  guardarTableros(workspaceId, [...own, ...others]);
  if (isNew('tableroActivo')) {
    const id = typeof values.tableroActivo === 'string' ? values.tableroActivo : null;
    guardarTableroActivo(workspaceId, id);
  }
}
