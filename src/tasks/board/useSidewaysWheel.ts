import { type RefObject, useEffect } from 'react';

/** A wheel moves a strip sideways, unless the pointer is over a column that can still move that way. */
export function useSidewaysWheel(strip: RefObject<HTMLElement | null>): void {
  useEffect(() => {
    const element = strip.current;
    if (!element) return;
    const onWheel = (event: WheelEvent) => {
      const { deltaX, deltaY, shiftKey, target } = event;
      const isSideways = Math.abs(deltaX) > Math.abs(deltaY);
      if (shiftKey || isSideways || deltaY === 0) return;
      const column = target instanceof Element ? target.closest('[data-col-scroll]') : null;
      if (column && canScroll(column, deltaY)) return;
      if (element.scrollWidth <= element.clientWidth) return;
      event.preventDefault();
      element.scrollLeft += deltaY;
    };
    element.addEventListener('wheel', onWheel, { passive: false });
    return () => element.removeEventListener('wheel', onWheel);
  }, [strip]);
}

const canScroll = ({ scrollTop, clientHeight, scrollHeight }: Element, delta: number): boolean =>
  delta < 0 ? scrollTop > 0 : scrollTop + clientHeight < scrollHeight - 1;
