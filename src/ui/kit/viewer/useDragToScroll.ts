import { type MouseEvent, type RefObject, useEffect, useRef, useState } from 'react';
import { getCssZoom } from '../../../platform/detect';

/** From here on a press is a drag, and its click doesn't count. */
const THRESHOLD = 4;

export function useDragToScroll(view: RefObject<HTMLElement | null>) {
  const [isDragging, setDragging] = useState(false);
  const moved = useRef(false);
  const end = useRef<() => void>(undefined);
  useEffect(() => () => end.current?.(), []);

  const onMouseDown = (event: MouseEvent) => {
    const box = view.current;
    moved.current = false;
    if (event.button !== 0 || !box) return;
    const from = { x: event.clientX, y: event.clientY, left: box.scrollLeft, top: box.scrollTop };

    const onMove = ({ clientX, clientY }: globalThis.MouseEvent) => {
      const [x, y] = [clientX - from.x, clientY - from.y];
      if (Math.max(Math.abs(x), Math.abs(y)) > THRESHOLD) moved.current = true;
      const zoom = getCssZoom();
      box.scrollLeft = from.left - x / zoom;
      box.scrollTop = from.top - y / zoom;
    };
    const onUp = () => {
      setDragging(false);
      document.removeEventListener('mousemove', onMove);
      document.removeEventListener('mouseup', onUp);
    };
    end.current = onUp;
    setDragging(true);
    document.addEventListener('mousemove', onMove);
    document.addEventListener('mouseup', onUp);
  };

  return { isDragging, onMouseDown, wasDragged: () => moved.current };
}
