import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useMemo, useState } from 'react';
import { ServerFunctionError } from '../../backend/caller';
import {
  confirmarExternasDelTablero,
  guardarDefinicionDeTablero,
  listarTablerosPromovidos,
  prepararTableroCompartido,
  resumenDeExternasDelTablero,
} from '../../backend/calls/boards';
import { showInReading } from '../../backend/lists';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import type { Tablero } from '../../records/board';
import { contarCondiciones } from '../../records/conditions';
import type { ResumenDeExternas } from '../../records/sharing';

interface EnElServidor {
  /** The server's copy; null while there is none. */
  boardId: string | null;
  externas: ResumenDeExternas | null;
}

const NO_ESTA: EnElServidor = { boardId: null, externas: null };

/** "con_externas" was answered: the notice above asks again. */
export class FaltaConfirmarExternas extends Error {
  constructor() {
    super(traducir('Primero confirmá lo de ClickUp/Jira de arriba'));
  }
}

/**
 * The server's copy of a board that is being shared. Its rule is brought up to date before anybody
 * gets it, and what lives in outside tools goes along only with the owner's yes.
 */
export function useTableroCompartido(tablero: Tablero, workspaceId: string) {
  const { getToken } = useAuth();
  const client = useQueryClient();
  const queryKey = useMemo(
    () => ['tablero compartido', workspaceId, tablero.id],
    [workspaceId, tablero.id],
  );
  const tieneCondiciones = contarCondiciones(tablero) > 0;
  const query = useQuery({
    queryKey,
    queryFn: async (): Promise<EnElServidor> => {
      const own = await listarTablerosPromovidos(workspaceId, getToken());
      const known = own.find(({ pref_id }) => pref_id === tablero.id)?.board_id;
      // One without conditions isn't made before its owner insists.
      if (!known && !tieneCondiciones) return NO_ESTA;
      const boardId = known ?? (await prepararTableroCompartido(workspaceId, tablero, getToken()));
      return { boardId, externas: await resumenDeExternasDelTablero(boardId, getToken()) };
    },
    staleTime: Number.POSITIVE_INFINITY,
    gcTime: 0,
    retry: false,
  });
  const { boardId, externas } = query.data ?? NO_ESTA;
  const [confirmarTodo, setConfirmarTodo] = useState(false);
  const [confirmado, setConfirmado] = useState(false);
  const show = (changed: Partial<EnElServidor>) =>
    void showInReading<EnElServidor>(client, queryKey, (before = NO_ESTA) => ({
      ...before,
      ...changed,
    }));

  /** Runs something that shares the board; when the server asks about outside tools, so does the notice. */
  async function preguntando<Result>(share: () => Promise<Result>): Promise<Result> {
    try {
      return await share();
    } catch (failure) {
      if (!(failure instanceof ServerFunctionError) || failure.code !== 'con_externas') {
        throw failure;
      }
      const { resumen } = failure.data as { resumen?: ResumenDeExternas };
      if (resumen) show({ externas: resumen });
      setConfirmado(false);
      throw new FaltaConfirmarExternas();
    }
  }

  const aceptadas = confirmado ? (externas?.herramientas ?? []) : null;

  /** The server's copy as the board is now, made where there is none. */
  async function preparar(): Promise<string> {
    if (boardId) {
      await preguntando(() =>
        guardarDefinicionDeTablero(boardId, tablero, getToken(), aceptadas, confirmarTodo),
      );
      return boardId;
    }
    const made = await prepararTableroCompartido(workspaceId, tablero, getToken(), confirmarTodo);
    show({ boardId: made });
    return made;
  }

  async function decidir(
    decision: Parameters<typeof confirmarExternasDelTablero>[1],
  ): Promise<void> {
    // Until then the server takes no change of a board that others have.
    const id = boardId ?? (await preparar());
    show({ externas: await confirmarExternasDelTablero(id, decision, getToken()) });
  }

  return {
    cargando: query.isLoading,
    ilegible: query.error,
    boardId,
    externas,
    tieneCondiciones,
    confirmarTodo,
    setConfirmarTodo,
    /** The notice's checkbox. */
    confirmado,
    setConfirmado,
    bloqueado: Boolean(
      externas?.hay && !externas.confirmadas && !externas.sinExternas && !confirmado,
    ),
    aceptacion: { confirmarTodo, confirmarExternas: confirmado, herramientas: aceptadas ?? [] },
    preguntando,
    preparar,
    decidir,
    /** What was ticked is known to the server from now on. */
    aceptada: () => {
      if (confirmado && externas) show({ externas: { ...externas, confirmadas: true } });
    },
  };
}
