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
import { unirTableros } from './stored';

/** In place of a board: the page of templates. */
export const PLANTILLAS = '__plantillas';

interface Options {
  propios: readonly Tablero[];
  /** A board's id, or "nuevo" for one out of the present screen. */
  seleccion: string | null;
  pantalla: PantallaComoTablero;
}

interface Edicion {
  boards: Tablero[];
  selected: string;
  /** The one that was made last. */
  sinNombrar?: string;
}

const conNuevo = (boards: Tablero[], board: Tablero, at = boards.length): Edicion => ({
  boards: boards.toSpliced(at, 0, board),
  selected: board.id,
  sinNombrar: board.id,
});

const podado = (board: Tablero): Tablero => ({
  ...board,
  condiciones: podarCondiciones(board.condiciones),
});

/** A copy of the boards, to be changed until somebody saves it. */
export function useEdicionDeTableros({ propios, seleccion, pantalla }: Options) {
  const [{ boards, selected, sinNombrar }, setState] = useState((): Edicion => {
    const boards = [...propios];
    if (seleccion === 'nuevo') return conNuevo(boards, nuevo(pantalla));
    const known = boards.find(({ id }) => id === seleccion) ?? boards[0];
    return { boards, selected: known?.id ?? PLANTILLAS };
  });
  const setBoards = (boards: Tablero[]) => setState((now) => ({ ...now, boards }));
  const [antes] = useState(propios);
  const [alAbrir] = useState(boards);
  const tablero = boards.find(({ id }) => id === selected) ?? null;

  return {
    boards,
    selected,
    tablero,
    sinGuardar: boards !== alAbrir,
    /** The chosen one was made just now, and is to be named first. */
    porNombrar: sinNombrar === selected,
    elegir: (id: string) => setState({ boards, selected: id }),
    crear: (fields: Parameters<typeof nuevo>[0] = { estados: ABIERTO }) =>
      setState(conNuevo(boards, nuevo(fields))),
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
      setState(conNuevo(boards, copy, boards.indexOf(board) + 1));
    },
    eliminar(id: string) {
      const left = boards.filter((board) => board.id !== id);
      setState({ boards: left, selected: left[0]?.id ?? PLANTILLAS });
    },
    /** To the place of another one. */
    mover(id: string, target: string) {
      const moved = boards.find((board) => board.id === id);
      const to = boards.findIndex((board) => board.id === target);
      if (!moved || to < 0 || id === target) return;
      const others = boards.filter((board) => board.id !== id);
      setBoards([...others.slice(0, to), moved, ...others.slice(to)]);
    },
    /** As they are to be stored, with what another page or device did to them meanwhile. */
    terminados: () => unirTableros({ antes, aca: boards, alla: propios }).map(podado),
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
