import { useQuery } from '@tanstack/react-query';
import { useEffect, useEffectEvent, useMemo, useState } from 'react';
import { ServerFunctionError } from '../../backend/caller';
import { eliminarTableroCompartido, listarTablerosPromovidos } from '../../backend/calls/boards';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import { normalizarTablero, type Tablero, type TableroRecibido } from '../../records/board';
import type { CompartidoConmigo } from '../../records/sharing';
import { useListado } from '../../sharing';
import { avisar, mostrarError } from '../../ui/kit';
import type { SincroniaDeVista } from '../screen/useSincronia';
import { guardarTableros, leerTableros } from './stored';
import { empujarTableroCompartido } from './unsharedChanges';

export interface Tableros {
  propios: readonly Tablero[];
  /** Those that others share with the user in this workspace. */
  recibidos: readonly TableroRecibido[];
  /** Not all are known yet: one that is missing may still come. */
  cargando: boolean;
  /** The whole list, as it is from now on. Whoever has one of them sees what it lets in now. */
  guardar: (boards: readonly Tablero[]) => void;
  /** The server's copy of an own board that other people have. */
  compartidoComo: (id: string | null) => string | null;
  /** Somebody may have got or lost one. */
  releerCompartidos: () => void;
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

  const received = useListado('conmigo');
  const { data: withMe, isPending, refetch } = received;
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
    cargando: hasBoards && isPending && received.fetchStatus !== 'idle',
    guardar(boards) {
      const next = boards.map(normalizarTablero);
      setPropios(next);
      guardarTableros(workspaceId, next);
      sincronia?.cambio('tableros');
      for (const { pref_id: id, board_id: boardId } of promovidos) {
        const board = next.find((each) => each.id === id);
        const before = propios.find((each) => each.id === id);
        const isOther = JSON.stringify(board) !== JSON.stringify(before);
        if (board && (isOther || atrasados.has(boardId))) {
          void empujar(boardId, board, getToken());
        } else if (!board && before) {
          // Its guests would go on seeing tasks by a rule that nobody can change any more.
          eliminarTableroCompartido(boardId, getToken())
            .catch((error) => console.error('[tableros]', error))
            .finally(() => releerPromovidos());
        }
      }
    },
    compartidoComo: (id) =>
      promovidos.find(({ pref_id, colaboradores }) => pref_id === id && colaboradores > 0)
        ?.board_id ?? null,
    releerCompartidos: () => void releerPromovidos(),
    olvidarRecibido() {
      avisar(traducir('Ese tablero dejó de estar compartido con vos'), { tipo: 'info' });
      void refetch();
    },
  };
}

/** Shared boards whose last change hasn't reached the server. They go along with the next one. */
const atrasados = new Set<string>();

async function empujar(boardId: string, board: Tablero, token: string | null) {
  try {
    await empujarTableroCompartido(boardId, board, token);
    atrasados.delete(boardId);
  } catch (error) {
    console.error('[tableros] empujar', error);
    const isOpen = error instanceof ServerFunctionError && error.code === 'sin_alcance';
    if (!isOpen) atrasados.add(boardId);
    mostrarError(
      isOpen
        ? traducir(
            'Sin condiciones, «{{n}}» mostraría todas las tareas del espacio: quienes lo tienen siguen viendo lo de antes.',
            { n: board.nombre },
          )
        : traducir('«{{n}}» se guardó acá, pero quienes lo tienen siguen viendo lo de antes.', {
            n: board.nombre,
          }),
    );
  }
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
