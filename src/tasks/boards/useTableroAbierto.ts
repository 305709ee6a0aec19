import { useEffect, useEffectEvent, useRef } from 'react';
import { useMayIn, useWorkspace } from '../../backend/workspace';
import {
  esIdDeRecibido,
  esRecibido,
  ofreceColumnas,
  ofreceFila,
  ofreceRecorte,
  type Tablero,
  type TableroRecibido,
} from '../../records/board';
import type { PantallaComoTablero, TaskView } from '../screen/useTaskView';
import type { Tableros } from './useTableros';

export interface TableroAbierto {
  tablero: Tablero | TableroRecibido | null;
  /** The open one, where somebody else shares it. */
  recibido: TableroRecibido | null;
  /** The board, or the whole workspace, is there for looking at only. */
  soloVer: boolean;
  /** It was open before, and isn't known yet. */
  esperando: boolean;
  /** The server's id of a board that other people have open too. */
  conGente: string | null;
  /** The screen isn't as the board was saved. */
  tocado: boolean;
  guardarCambios: () => void;
  /** Takes the screen back to what the board opens with, or to all tasks. */
  limpiarFiltros: () => void;
}

export function useTableroAbierto(view: TaskView, boards: Tableros): TableroAbierto {
  const { tableroId: id } = view;
  const { selectedWorkspaceId } = useWorkspace();
  const mayWrite = useMayIn(selectedWorkspaceId, 'write');
  const known = [...boards.propios, ...boards.recibidos];
  const tablero = known.find((board) => board.id === id) ?? null;
  const recibido = tablero && esRecibido(tablero) ? tablero : null;

  // One that was left open is applied once it is known, and left when it goes: deleted, or no longer
  // shared. A received one that isn't known yet may only be late.
  const openId = tablero?.id;
  const shown = useRef<string>(undefined);
  const follow = useEffectEvent(() => {
    if (tablero) view.aplicarTablero(tablero, { sigue: shown.current === undefined });
    else if (id !== null && (id === shown.current || !esIdDeRecibido(id))) {
      if (esIdDeRecibido(id)) boards.olvidarRecibido();
      view.aplicarTablero(null);
    }
    shown.current = openId;
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: another board.
  useEffect(() => follow(), [openId, id]);

  const now = view.pantalla();
  return {
    tablero,
    recibido,
    soloVer: recibido ? recibido.permiso === 'view' : !mayWrite,
    esperando: id !== null && !tablero && boards.recibiendo !== 'listo',
    conGente: recibido?.id ?? boards.compartidoComo(openId ?? null),
    tocado: tablero !== null && difiere(tablero, now),
    limpiarFiltros: () => (tablero ? view.aplicarEstados(tablero.estados) : view.limpiarFiltros()),
    guardarCambios() {
      const { estados, recorte, columnas, fila } = now;
      boards.guardar(
        boards.propios.map((board) =>
          board.id === id ? { ...board, estados, recorte, columnas, fila } : board,
        ),
      );
    },
  };
}

/** Only in what the board can have. */
export function difiere(board: Tablero, now: PantallaComoTablero): boolean {
  const keys = Object.keys(board.estados) as (keyof Tablero['estados'])[];
  const { fixed, autoShow } = board.columnas ?? { fixed: [], autoShow: true };
  const isOther = (a: readonly string[], b: readonly string[]) =>
    [...a].sort().join() !== [...b].sort().join();
  return (
    keys.some((key) => board.estados[key] !== now.estados[key]) ||
    (ofreceRecorte(board) && board.recorte?.id !== now.recorte?.id) ||
    (ofreceColumnas(board) &&
      (autoShow !== (now.columnas?.autoShow ?? true) ||
        isOther(fixed, now.columnas?.fixed ?? []))) ||
    (ofreceFila(board) && board.fila?.id !== now.fila?.id)
  );
}
