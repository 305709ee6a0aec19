import { type RefObject, useEffect, useEffectEvent } from 'react';

/** Calls back at first, and whenever another part of what scrolls may be seen. */
export function useFollowedScroll(
  scroller: RefObject<HTMLElement | null>,
  look: (scroller: HTMLElement) => void,
): void {
  const onMove = useEffectEvent(look);
  // Later than the layout: what scrolls may belong to the frame around, and appear together with the list.
  useEffect(() => {
    const element = scroller.current;
    if (!element) return;
    const follow = () => onMove(element);
    follow();
    const observer = new ResizeObserver(follow);
    observer.observe(element);
    element.addEventListener('scroll', follow, { passive: true });
    return () => {
      observer.disconnect();
      element.removeEventListener('scroll', follow);
    };
  }, [scroller]);
}
