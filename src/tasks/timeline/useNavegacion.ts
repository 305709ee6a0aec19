import { type RefObject, useCallback, useEffect, useLayoutEffect, useMemo, useState } from 'react';
import { dayNumber } from '../../records/days';
import {
  type Eje,
  ESCALAS_TIMELINE,
  type Escala,
  guardarEscala,
  leerEscala,
  type Margen,
  rangoVisible,
} from './axis';
import type { Posicion } from './position';
import type { TaskSpan } from './spans';

/** Where less than this is left to scroll, more days are added. */
const RESERVA = 320;
const MAS_DIAS = 240;
const ANCHO_MINIMO = 120;
const ANCHO_MINIMO_DE_CARRIL = 320;

interface Options {
  grid: RefObject<HTMLDivElement | null>;
  posicion: Posicion;
  /** Everything that has dates, and what is being dragged. */
  tramos: readonly (TaskSpan | null)[];
  hoy: string;
  /** Of the lanes that are in view. */
  ancho: number;
}

/** The days that the lanes show, how wide they are, and which of them are in view. */
export function useNavegacion({ grid, posicion, tramos, hoy, ancho }: Options) {
  const [escala, setEscala] = useState(leerEscala);
  const [margen, setMargen] = useState<Margen>({ antes: 30, despues: 120 });
  const { px } = ESCALAS_TIMELINE[escala];
  const { desde, dias } = useMemo(() => rangoVisible(tramos, hoy, margen), [tramos, hoy, margen]);
  const eje = useMemo((): Eje => ({ desde, dias, px }), [desde, dias, px]);

  const visible = Math.max(ANCHO_MINIMO, ancho);
  const third = visible / 3;
  // Where today stands one third into the lanes.
  const inicio = (dayNumber(hoy) ?? 0) - third / px;

  const crecer = useCallback(() => {
    const side = grid.current && ladoSinReserva(grid.current);
    if (side) setMargen((before) => ({ ...before, [side]: before[side] + MAS_DIAS }));
  }, [grid]);
  useLayoutEffect(() => {
    posicion.medir(eje, inicio);
    crecer();
  }, [posicion, eje, inicio, crecer]);
  useEffect(() => () => posicion.detener(), [posicion]);

  return {
    eje,
    escala,
    anchoDeCarril: Math.max(eje.dias * px, ANCHO_MINIMO_DE_CARRIL),
    alDesplazar() {
      posicion.seguir();
      crecer();
    },
    irAHoy: () => posicion.deslizar(inicio),
    /** By most of a screen. */
    pasarPantalla: (side: -1 | 1) =>
      posicion.deslizar(posicion.destino + (side * 0.8 * visible) / px),
    /** What stands one third into the lanes stays there. */
    elegirEscala(next: Escala) {
      posicion.correr(third / px - third / ESCALAS_TIMELINE[next].px);
      setEscala(next);
      guardarEscala(next);
    },
  };
}

function ladoSinReserva({
  clientWidth,
  scrollLeft,
  scrollWidth,
}: Pick<HTMLElement, 'clientWidth' | 'scrollLeft' | 'scrollWidth'>): keyof Margen | null {
  if (clientWidth === 0) return null;
  if (scrollLeft < RESERVA) return 'antes';
  return scrollWidth - clientWidth - scrollLeft < RESERVA ? 'despues' : null;
}
