import { useState } from 'react';
import { traducir } from '../../i18n';
import {
  ESTADOS_POR_DEFECTO,
  layoutDeVista,
  normalizarTablero,
  nuevoIdDeTablero,
  type Tablero,
} from '../../records/board';
import { podarCondiciones } from '../../records/conditions';
import type { PantallaComoTablero } from '../screen/useTaskView';

/** In place of a board: the page of templates. */
export const PLANTILLAS = '__plantillas';

interface Options {
  propios: readonly Tablero[];
  /** A board's id, or "nuevo" for one out of the present screen. */
  seleccion: string | null;
  pantalla: PantallaComoTablero;
}

const podado = (board: Tablero): Tablero => ({
  ...board,
  condiciones: podarCondiciones(board.condiciones),
});

/** A copy of the boards, to be changed until somebody saves it. */
export function useEdicionDeTableros({ propios, seleccion, pantalla }: Options) {
  const [{ boards, selected }, setState] = useState(() => {
    const boards = [...propios];
    if (seleccion === 'nuevo') {
      const board = nuevo(pantalla);
      return { boards: [...boards, board], selected: board.id };
    }
    const known = boards.find(({ id }) => id === seleccion) ?? boards[0];
    return { boards, selected: known?.id ?? PLANTILLAS };
  });
  const setBoards = (boards: Tablero[], selected?: string) =>
    setState((now) => ({ boards, selected: selected ?? now.selected }));
  const tablero = boards.find(({ id }) => id === selected) ?? null;

  return {
    boards,
    selected,
    tablero,
    elegir: (id: string) => setState({ boards, selected: id }),
    crear(fields: Parameters<typeof nuevo>[0] = { estados: ABIERTO }) {
      const board = nuevo(fields);
      setBoards([...boards, board], board.id);
    },
    cambiar: (change: Partial<Tablero>) =>
      setBoards(
        boards.map((board) => {
          if (board.id !== selected) return board;
          const changed = { ...board, ...change };
          return { ...changed, layout: layoutDeVista(changed.vista, changed.layout) };
        }),
      ),
    duplicar(board: Tablero) {
      const copy = {
        ...structuredClone(board),
        id: nuevoIdDeTablero(),
        nombre: `${board.nombre} ${traducir('(copia)')}`,
      };
      setBoards(
        boards.flatMap((each) => (each.id === board.id ? [each, copy] : each)),
        copy.id,
      );
    },
    eliminar(id: string) {
      const left = boards.filter((board) => board.id !== id);
      setBoards(left, left[0]?.id ?? PLANTILLAS);
    },
    /** To the place of another one. */
    mover(id: string, target: string) {
      const moved = boards.find((board) => board.id === id);
      const to = boards.findIndex((board) => board.id === target);
      if (!moved || to < 0 || id === target) return;
      const others = boards.filter((board) => board.id !== id);
      setBoards([...others.slice(0, to), moved, ...others.slice(to)]);
    },
    /** As they are to be stored. */
    terminados: () => boards.map(podado),
    podado,
  };
}

/** What a new board is not to hide. */
const ABIERTO = { backlog: true, hechas: true, canceladas: true };

const nuevo = ({
  estados,
  ...fields
}: Partial<Omit<Tablero, 'estados'>> & { estados?: Partial<Tablero['estados']> }): Tablero =>
  normalizarTablero({
    nombre: traducir('Tablero nuevo'),
    ...fields,
    estados: { ...ESTADOS_POR_DEFECTO, ...estados },
    id: nuevoIdDeTablero(),
  });
