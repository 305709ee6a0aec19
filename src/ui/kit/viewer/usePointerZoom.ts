import { type RefObject, useEffect, useEffectEvent } from 'react';
import type { Point, useImageZoom } from './useImageZoom';

const LINE = 16;

/** Zooming by the wheel with Ctrl or Cmd (which is also a pinch on a track pad) and by two fingers. */
export function usePointerZoom(
  view: RefObject<HTMLElement | null>,
  { zoomTo, zoomBy, currentScale }: ReturnType<typeof useImageZoom>,
): void {
  const onWheel = useEffectEvent((event: WheelEvent) => {
    if (!event.ctrlKey && !event.metaKey) return;
    event.preventDefault();
    const delta = event.deltaY * (event.deltaMode === WheelEvent.DOM_DELTA_LINE ? LINE : 1);
    zoomBy(Math.exp(-delta / 180), { x: event.clientX, y: event.clientY });
  });
  const scaleNow = useEffectEvent(currentScale);
  const pinchTo = useEffectEvent(zoomTo);

  useEffect(() => {
    const box = view.current;
    if (!box) return;
    let pinch: { distance: number; scale: number } | null = null;

    const onTouchStart = ({ touches }: TouchEvent) => {
      const fingers = twoFingers(touches);
      pinch = fingers && { distance: fingers.distance, scale: scaleNow() };
    };
    const onTouchMove = (event: TouchEvent) => {
      const fingers = twoFingers(event.touches);
      if (!pinch || !fingers) return;
      event.preventDefault();
      pinchTo((pinch.scale * fingers.distance) / pinch.distance, fingers.middle);
    };
    const wheel = (event: WheelEvent) => onWheel(event);
    // React listens passively, and then the browser would zoom the whole page as well.
    box.addEventListener('wheel', wheel, { passive: false });
    box.addEventListener('touchstart', onTouchStart, { passive: true });
    box.addEventListener('touchmove', onTouchMove, { passive: false });
    return () => {
      box.removeEventListener('wheel', wheel);
      box.removeEventListener('touchstart', onTouchStart);
      box.removeEventListener('touchmove', onTouchMove);
    };
  }, [view]);
}

function twoFingers(touches: TouchList): { distance: number; middle: Point } | null {
  const [one, other] = [touches[0], touches[1]];
  if (!one || !other) return null;
  return {
    distance: Math.hypot(one.clientX - other.clientX, one.clientY - other.clientY) || 1,
    middle: { x: (one.clientX + other.clientX) / 2, y: (one.clientY + other.clientY) / 2 },
  };
}
