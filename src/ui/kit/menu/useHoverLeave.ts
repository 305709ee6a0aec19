import { type RefObject, useEffect, useEffectEvent } from 'react';
import type { RectDeAncla } from './placement';

const SLACK = 6;
const SOON = 260;
/** Whoever has been in the menu gets more time to come back. */
const LATER = 600;

interface Edges {
  top: number;
  left: number;
  bottom: number;
  right: number;
}

/** Closes a menu that was opened by pointing, once the pointer has left it and its anchor. */
export function useHoverLeave(
  active: boolean,
  ancla: RectDeAncla,
  menu: RefObject<HTMLElement | null>,
  onLeave: () => void,
): void {
  const leave = useEffectEvent(onLeave);
  const isNear = useEffectEvent(({ clientX, clientY }: PointerEvent) => {
    const box = menu.current?.getBoundingClientRect();
    return box ? estaCerca(clientX, clientY, ancla, box) : true;
  });

  useEffect(() => {
    if (!active) return;
    let timer: ReturnType<typeof setTimeout> | undefined;
    let wasInMenu = false;
    const leaveSoon = () => {
      clearTimeout(timer);
      timer = setTimeout(leave, wasInMenu ? LATER : SOON);
    };
    const onMove = (event: PointerEvent) => {
      if (event.target instanceof Node && menu.current?.contains(event.target)) wasInMenu = true;
      if (isNear(event)) clearTimeout(timer);
      else leaveSoon();
    };
    const page = document.documentElement;
    document.addEventListener('pointermove', onMove, true);
    page.addEventListener('pointerleave', leaveSoon);
    return () => {
      clearTimeout(timer);
      document.removeEventListener('pointermove', onMove, true);
      page.removeEventListener('pointerleave', leaveSoon);
    };
  }, [active, menu]);
}

/** Over the anchor, over the menu, or on the way between them. */
export function estaCerca(x: number, y: number, ancla: Edges, menu: Edges): boolean {
  const way = {
    left: Math.min(ancla.left, menu.left),
    right: Math.max(ancla.right, menu.right),
    top: Math.min(ancla.bottom, menu.bottom),
    bottom: Math.max(ancla.top, menu.top),
  };
  return [ancla, menu, way].some(
    (box) =>
      x >= box.left - SLACK &&
      x <= box.right + SLACK &&
      y >= box.top - SLACK &&
      y <= box.bottom + SLACK,
  );
}
