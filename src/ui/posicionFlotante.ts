import { type CSSProperties, type RefCallback, useLayoutEffect, useState } from 'react';
import { boxOf, windowSize } from './floating';

interface Edges {
  top: number;
  left: number;
  right: number;
  bottom: number;
}

interface Tamano {
  ancho: number;
  alto: number;
}

export interface OpcionesFlotantes {
  /** Under the anchor (over it where there is more room), or beside it. */
  lado?: 'abajo' | 'costado';
  /** The edge that the popover shares with its anchor, or its middle. */
  alinear?: 'izquierda' | 'centro' | 'derecha';
  separacion?: number;
  /** Space kept free at the edges of the window. */
  margen?: number;
}

const MARGIN = 12;

export function posicionFlotante(
  ancla: Edges,
  { ancho, alto }: Tamano,
  ventana: Tamano,
  {
    lado = 'abajo',
    alinear = 'izquierda',
    separacion = 6,
    margen = MARGIN,
  }: OpcionesFlotantes = {},
): { top: number; left: number } {
  const inside = (start: number, size: number, room: number) =>
    Math.max(margen, Math.min(start, room - margen - size));
  const place = (top: number, left: number) => ({
    top: inside(top, alto, ventana.alto),
    left: inside(left, ancho, ventana.ancho),
  });

  if (lado === 'costado') {
    const right = ancla.right + separacion;
    const left = ancla.left - separacion - ancho;
    const goesRight = right + ancho <= ventana.ancho - margen || left < margen;
    return place(ancla.top, goesRight ? right : left);
  }
  const below = ancla.bottom + separacion;
  const roomBelow = ventana.alto - margen - ancla.bottom;
  const goesBelow = below + alto <= ventana.alto - margen || roomBelow >= ancla.top - margen;
  const left = {
    izquierda: ancla.left,
    centro: (ancla.left + ancla.right - ancho) / 2,
    derecha: ancla.right - ancho,
  };
  return place(goesBelow ? below : ancla.top - separacion - alto, left[alinear]);
}

/**
 * Places a popover next to its anchor: bind the first part of the answer as its `ref`, spread the
 * second on its style. `ancla` is what `boxOf` tells of the anchor, or null while there is none.
 */
export function usePosicionFlotante(
  ancla: Edges | null | undefined,
  { lado, alinear, separacion, margen = MARGIN }: OpcionesFlotantes = {},
): [ref: RefCallback<HTMLElement>, style: CSSProperties] {
  const [popover, setPopover] = useState<HTMLElement | null>(null);
  const [place, setPlace] = useState<{ top: number; left: number } | null>(null);
  const { top, left, right, bottom } = ancla ?? {};

  useLayoutEffect(() => {
    if (
      !popover ||
      top === undefined ||
      left === undefined ||
      right === undefined ||
      bottom === undefined
    ) {
      setPlace(null);
      return;
    }
    const measure = () => {
      const { width: ancho, height: alto } = boxOf(popover);
      const page = windowSize();
      setPlace(
        posicionFlotante(
          { top, left, right, bottom },
          { ancho, alto },
          { ancho: page.width, alto: page.height },
          { lado, alinear, separacion, margen },
        ),
      );
    };
    measure();
    // Lists often arrive after the popover that shows them.
    const observer = new ResizeObserver(measure);
    observer.observe(popover);
    window.addEventListener('resize', measure);
    return () => {
      observer.disconnect();
      window.removeEventListener('resize', measure);
    };
  }, [popover, top, left, right, bottom, lado, alinear, separacion, margen]);

  return [
    setPopover,
    {
      position: 'fixed',
      top: place?.top ?? 0,
      left: place?.left ?? 0,
      maxWidth: `calc(100 * var(--vw) - ${2 * margen}px)`,
      maxHeight: `calc(100 * var(--vh) - ${2 * margen}px)`,
      overflowY: 'auto',
      // Not hidden: it may take the focus before it has its place.
      opacity: place ? undefined : 0,
    },
  ];
}
