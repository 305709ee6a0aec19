import { type MouseEvent, useRef, useState } from 'react';
import { claveDeFila, type FilaDePaleta } from './filas';

interface Eleccion {
  clave: string | null;
  /** Rows that are pointed at stay where they are. */
  conPuntero: boolean;
}

const NINGUNA: Eleccion = { clave: null, conPuntero: false };

/**
 * The row that Enter opens: the first one, until the person chooses another. It is settled as soon
 * as it shows, so that rows that arrive later can't change it.
 */
export function useEleccion(filas: readonly FilaDePaleta[], firme: boolean) {
  const [{ clave, conPuntero }, elegir] = useState(NINGUNA);
  const pointer = useRef<{ x: number; y: number } | null>(null);

  const lugar = Math.max(
    0,
    filas.findIndex((fila) => claveDeFila(fila) === clave),
  );
  const elegida = filas[lugar];
  if (firme && elegida && claveDeFila(elegida) !== clave) {
    elegir({ clave: claveDeFila(elegida), conPuntero: false });
  }

  return {
    elegida,
    conPuntero,
    soltar: () => elegir(NINGUNA),
    mover(paso: 1 | -1) {
      const siguiente = filas[lugar + paso];
      if (siguiente) elegir({ clave: claveDeFila(siguiente), conPuntero: false });
    },
    /** Rows that move under a pointer at rest are not pointed at. */
    senalar(fila: FilaDePaleta, { clientX: x, clientY: y }: MouseEvent) {
      const before = pointer.current;
      pointer.current = { x, y };
      if (!before || (before.x === x && before.y === y)) return;
      elegir({ clave: claveDeFila(fila), conPuntero: true });
    },
  };
}
