import { type RefObject, useLayoutEffect, useState } from 'react';
import { boxOf, windowSize } from '../../floating';
import {
  type FormaDeMenu,
  type LadoDeMenu,
  ladoDelMenu,
  type PosicionDeMenu,
  posicionDelMenu,
  type RectDeAncla,
  rectDeAncla,
  sinZoom,
} from './placement';

interface Options {
  ancla: RectDeAncla;
  forma: FormaDeMenu;
  lado: LadoDeMenu | 'auto';
  /** Changes whenever the menu may have another size. */
  contents: string;
}

/** Where the menu stands; null until it has been drawn out of sight and measured. */
export function useMenuPosition(
  menu: RefObject<HTMLElement | null>,
  { ancla, forma, lado, contents }: Options,
): (PosicionDeMenu & { lado: LadoDeMenu }) | null {
  const [position, setPosition] = useState<(PosicionDeMenu & { lado: LadoDeMenu }) | null>(null);
  const { top, left, bottom, right } = ancla;
  const { width, height } = windowSize();

  // biome-ignore lint/correctness/useExhaustiveDependencies: other contents give another size, and so does the window.
  useLayoutEffect(() => {
    if (!menu.current) return;
    const anchor = sinZoom(rectDeAncla({ top, left, bottom, right }));
    const size = boxOf(menu.current);
    const page = windowSize();
    const side = ladoDelMenu(anchor, size.height, page, forma, lado);
    setPosition({ lado: side, ...posicionDelMenu(anchor, size, page, forma, side) });
  }, [top, left, bottom, right, width, height, forma, lado, contents]);

  return position;
}
