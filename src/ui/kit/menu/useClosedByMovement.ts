import { type RefObject, useEffect, useEffectEvent } from 'react';

/** Where the height of the page changed, it may go on to scroll by itself. */
const SETTLES_MS = 500;

/**
 * The menu would lose its anchor when the page scrolls under it or the window gets another width. A keyboard on the
 * screen changes the height alone, and comes for the menu's own field or goes because of it: then the menu stays, and
 * `onShifted` places it anew.
 */
export function useClosedByMovement(
  menu: RefObject<HTMLElement | null>,
  onClose: () => void,
  onShifted?: () => void,
) {
  const close = useEffectEvent(onClose);
  const shift = useEffectEvent(() => onShifted?.());
  useEffect(() => {
    const width = window.innerWidth;
    let settled = 0;
    const onScroll = ({ target }: Event) => {
      if (target instanceof Node && menu.current?.contains(target)) return;
      if (performance.now() < settled) shift();
      else close();
    };
    const onResize = () => {
      if (window.innerWidth !== width) return close();
      settled = performance.now() + SETTLES_MS;
      shift();
    };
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
