import { type PointerEvent, type RefObject, useEffect, useRef, useState } from 'react';
import { getCssZoom } from '../../platform/detect';
import { boxOf } from '../../ui/floating';

const NARROWEST = 160;

/** A box that is made wider by its edge, up to what holds it. Its width is told once, on release. */
export function useResize(box: RefObject<HTMLElement | null>, onWidth: (width: number) => void) {
  const [dragged, setDragged] = useState<number | null>(null);
  const end = useRef<() => void>(undefined);
  useEffect(() => () => end.current?.(), []);

  function onResizeStart(event: PointerEvent) {
    const element = box.current;
    if (!element) return;
    event.preventDefault();
    event.stopPropagation();
    const from = event.clientX;
    const drawing = element.querySelector('svg');
    const start = boxOf(drawing ?? element).width;
    const widest = element.parentElement ? boxOf(element.parentElement).width : 9_999;
    let width = start;

    const dragging = new AbortController();
    const { signal } = dragging;
    const { style } = document.body;
    style.cursor = 'ew-resize';
    style.userSelect = 'none';
    end.current = () => {
      dragging.abort();
      style.cursor = '';
      style.userSelect = '';
      setDragged(null);
    };
    const onMove = ({ clientX }: globalThis.PointerEvent) => {
      width = Math.min(widest, Math.max(NARROWEST, start + (clientX - from) / getCssZoom()));
      setDragged(width);
    };
    const onUp = () => {
      end.current?.();
      onWidth(Math.round(width));
    };
    document.addEventListener('pointermove', onMove, { signal });
    document.addEventListener('pointerup', onUp, { signal });
    document.addEventListener('pointercancel', () => end.current?.(), { signal });
  }

  return { dragged, onResizeStart };
}
