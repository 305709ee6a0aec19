import { type RefObject, useLayoutEffect, useState } from 'react';

const ROOMY = 900;

interface Forma {
  /** There is no room for words beside the icons. */
  compacta: boolean;
  /** Not even for all icons: they stand in two lines. */
  doble: boolean;
  /** Nor in two: a menu has what is needed less. */
  plegada: boolean;
}

/** What all icons take in a line of their own, as wide as a finger wants them. */
const TODOS_LOS_ICONOS = 660;

/**
 * The bar without words stays so until there is room for what did not fit, or it would go back and forth.
 * In one line it takes at least `minimo`, by which a bar with other things in it is known.
 */
export function useHeaderCompacto(bar: RefObject<HTMLElement | null>, minimo: number): Forma {
  const [{ width, needed }, setSize] = useState({ width: ROOMY, needed: 0, minimo });
  // After every drawing there may be other words in it.
  useLayoutEffect(() => {
    const header = bar.current;
    if (!header) return;
    const look = () => {
      const { clientWidth, scrollWidth: content } = header;
      setSize((before) => {
        const isTight = clientWidth < ROOMY || content > clientWidth + 1;
        const tight = isTight ? Math.max(ROOMY, content) : 0;
        const isAlike = before.minimo === minimo;
        const next = isAlike && clientWidth < before.needed ? before.needed : tight;
        const isSame = isAlike && before.width === clientWidth && before.needed === next;
        return isSame ? before : { width: clientWidth, needed: next, minimo };
      });
    };
    look();
    const observer = new ResizeObserver(look);
    for (const part of [header, ...header.children]) observer.observe(part);
    return () => observer.disconnect();
  });
  return { compacta: needed > 0, doble: width < minimo, plegada: width < TODOS_LOS_ICONOS };
}
