import { useQuery } from '@tanstack/react-query';
import { useEffect, useEffectEvent, useMemo, useState } from 'react';
import { listarTablerosPromovidos } from '../../backend/calls/boards';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import { normalizarTablero, type Tablero, type TableroRecibido } from '../../records/board';
import type { CompartidoConmigo } from '../../records/sharing';
import { useListado } from '../../sharing';
import { avisar, mostrarError } from '../../ui/kit';
import type { SincroniaDeVista } from '../screen/useTaskViewPrefs';
import { guardarTableros, leerTableros } from './stored';

export interface Tableros {
  propios: readonly Tablero[];
  /** Those that others share with the user in this workspace. */
  recibidos: readonly TableroRecibido[];
  /** Until "listo" not all are known: one that is missing may still come. */
  recibiendo: 'cargando' | 'fallo' | 'listo';
  /** The whole list, as it is from now on. Whoever has one of them sees what it lets in now. */
  guardar: (boards: readonly Tablero[]) => void;
  /** The server's copy of an own board that other people have. */
  compartidoComo: (id: string | null) => string | null;
  /** Somebody may have got or lost one. */
  releerCompartidos: () => void;
  releerRecibidos: () => void;
  /** The user has lost it. */
  olvidarRecibido: () => void;
}

/** The saved boards of a workspace. A screen that shows one project alone has none. */
export function useTableros(workspaceId: string, sincronia: SincroniaDeVista | null): Tableros {
  const { getToken } = useAuth();
  const hasBoards = sincronia !== null;
  const [propios, setPropios] = useState(() => (hasBoards ? leerTableros(workspaceId) : []));
  const reread = useEffectEvent(() => setPropios(leerTableros(workspaceId)));
  useEffect(() => sincronia?.alRecibirTableros(() => reread()), [sincronia]);

  const { data: withMe, isError, fetchStatus, refetch } = useListado('conmigo');
  const isKnown = !hasBoards || withMe !== undefined || (!isError && fetchStatus === 'idle');
  const recibidos = useMemo(
    () => (hasBoards ? recibidosEn(workspaceId, withMe ?? []) : []),
    [hasBoards, withMe, workspaceId],
  );
  const { data: promovidos = [], refetch: releerPromovidos } = useQuery({
    queryKey: ['tableros promovidos', workspaceId],
    queryFn: () => listarTablerosPromovidos(workspaceId, getToken()),
    staleTime: 0,
    enabled: hasBoards,
  });

  return {
    propios,
    recibidos,
    recibiendo: isKnown ? 'listo' : isError ? 'fallo' : 'cargando',
    guardar(boards) {
      const next = boards.map(normalizarTablero);
      setPropios(next);
      guardarTableros(workspaceId, next);
      sincronia?.cambio('tableros');
      const stateOf = (list: readonly Tablero[], id: string) =>
        JSON.stringify(list.find((board) => board.id === id));
      const hasGuests = promovidos.some(
        ({ pref_id: id, colaboradores }) =>
          colaboradores > 0 && stateOf(next, id) !== stateOf(propios, id),
      );
      void sincronia?.enviarYa().then((isSent) => {
        if (isSent || !hasGuests) return;
        mostrarError(
          traducir(
            'Se guardó acá. Tus invitados siguen viendo lo de antes hasta que el servidor responda.',
          ),
        );
      });
    },
    compartidoComo: (id) =>
      promovidos.find(({ pref_id, colaboradores }) => pref_id === id && colaboradores > 0)
        ?.board_id ?? null,
    releerCompartidos: () => void releerPromovidos(),
    releerRecibidos: () => void refetch(),
    olvidarRecibido() {
      avisar(traducir('Ese tablero dejó de estar compartido con vos'), { tipo: 'info' });
      void refetch();
    },
  };
}

/** The id is always the server's, whatever their owner stored. */
const recibidosEn = (
  workspaceId: string,
  received: readonly CompartidoConmigo[],
): TableroRecibido[] =>
  received
    .filter(({ recurso, workspace_id }) => recurso === 'board' && workspace_id === workspaceId)
    .map(({ recurso_id, nombre, definicion, permission, de }) => ({
      ...normalizarTablero({ nombre, ...definicion, id: recurso_id }),
      compartido: true,
      permiso: permission,
      de: de ?? '',
    }));
