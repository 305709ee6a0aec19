import { type RefObject, useEffect } from 'react';

/**
 * Sideways wheel movements are taken from the browser, which would leave the page. They scroll the
 * element here, and so does one up or down where there is nothing else to scroll that way.
 */
export function useSidewaysWheel(scrolled: RefObject<HTMLElement | null>, takesAll = true): void {
  useEffect(() => {
    const element = scrolled.current;
    if (!element) return;
    const onWheel = (event: WheelEvent) => {
      const { deltaX, deltaY, shiftKey, target } = event;
      const isSideways = Math.abs(deltaX) > Math.abs(deltaY) || shiftKey;
      if (!isSideways) {
        const column = target instanceof Element ? target.closest('[data-col-scroll]') : null;
        if (!takesAll || (column && canScroll(column, deltaY))) return;
      }
      if (element.scrollWidth <= element.clientWidth) return;
      event.preventDefault();
      element.scrollLeft += isSideways ? deltaX || deltaY : deltaY;
    };
    element.addEventListener('wheel', onWheel, { passive: false });
    return () => element.removeEventListener('wheel', onWheel);
  }, [scrolled, takesAll]);
}

const canScroll = ({ scrollTop, clientHeight, scrollHeight }: Element, delta: number): boolean =>
  delta < 0 ? scrollTop > 0 : scrollTop + clientHeight < scrollHeight - 1;
