import { type RefObject, useEffect, useEffectEvent } from 'react';

/** The menu would lose its anchor when the page scrolls under it or the window changes its size. */
export function useClosedByMovement(menu: RefObject<HTMLElement | null>, onClose: () => void) {
  const close = useEffectEvent(onClose);
  useEffect(() => {
    const onScroll = ({ target }: Event) => {
      if (!(target instanceof Node && menu.current?.contains(target))) close();
    };
    const onResize = () => close();
    // The page tells of a scroll in its next frame: one from before the menu must not close it.
    const frame = requestAnimationFrame(() => window.addEventListener('scroll', onScroll, true));
    window.addEventListener('resize', onResize);
    return () => {
      cancelAnimationFrame(frame);
      window.removeEventListener('scroll', onScroll, true);
      window.removeEventListener('resize', onResize);
    };
  }, [menu]);
}
