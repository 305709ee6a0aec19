import { getCssZoom } from '../../../platform/detect';
import { between } from '../../../records/between';
import type { Size } from '../../floating';

interface Edges {
  top: number;
  left: number;
  bottom: number;
  right: number;
}

/** What a menu belongs to, as the browser measures it: an element's rectangle, or a point. */
export type Ancla = Edges | { x: number; y: number; width?: number; height?: number };

export interface RectDeAncla extends Edges {
  ancho: number;
  alto: number;
}

export type FormaDeMenu = 'barra' | 'lista';
export type LadoDeMenu = 'arriba' | 'abajo';

const GAP = { barra: 8, lista: 4 } as const;
const MARGIN = 10;
const ARROW_MARGIN = 14;

export function rectDeAncla(ancla: Ancla): RectDeAncla {
  if ('top' in ancla) {
    const { top, left, bottom, right } = ancla;
    return { top, left, bottom, right, ancho: right - left, alto: bottom - top };
  }
  const { x, y, width = 0, height = 0 } = ancla;
  return { top: y, left: x, bottom: y + height, right: x + width, ancho: width, alto: height };
}

/** Measured rectangles hold the interface zoom, which styles would apply a second time. */
export function sinZoom({ top, left, bottom, right }: RectDeAncla): RectDeAncla {
  const zoom = getCssZoom();
  return rectDeAncla({
    top: top / zoom,
    left: left / zoom,
    bottom: bottom / zoom,
    right: right / zoom,
  });
}

export function ladoDelMenu(
  ancla: RectDeAncla,
  height: number,
  page: Size,
  forma: FormaDeMenu,
  lado: LadoDeMenu | 'auto' = 'auto',
): LadoDeMenu {
  if (lado !== 'auto') return lado;
  const needed = GAP[forma] + height + MARGIN;
  if (ancla.bottom + needed <= page.height) return 'abajo';
  return ancla.top - needed >= 0 ? 'arriba' : 'abajo';
}

export interface PosicionDeMenu {
  left: number;
  top: number;
  /** From the left edge of a bar to the tip of its arrow. */
  flecha?: number;
}

export function posicionDelMenu(
  ancla: RectDeAncla,
  menu: Size,
  page: Size,
  forma: FormaDeMenu,
  lado: LadoDeMenu,
): PosicionDeMenu {
  const centre = ancla.left + ancla.ancho / 2;
  const left = between(wantedLeft(), MARGIN, page.width - menu.width - MARGIN);
  const lowest = Math.max(MARGIN, page.height - menu.height - MARGIN);
  const top =
    lado === 'arriba'
      ? Math.max(MARGIN, ancla.top - GAP[forma] - menu.height)
      : Math.min(ancla.bottom + GAP[forma], lowest);
  if (forma === 'lista') return { left, top };
  return { left, top, flecha: between(centre - left, ARROW_MARGIN, menu.width - ARROW_MARGIN) };

  function wantedLeft() {
    if (forma === 'barra') return centre - menu.width / 2;
    return ancla.ancho > 0 ? ancla.right - menu.width : ancla.left;
  }
}
