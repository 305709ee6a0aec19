import { type MouseEvent, useEffect, useRef, useState } from 'react';
import { getCssZoom } from '../../../platform/detect';
import { readText, writeText } from '../../../platform/storage';

interface Options {
  storageKey: string;
  min?: number;
  max?: number;
  defaultWidth?: number;
  /** The side of the panel on which its handle is. */
  side?: 'left' | 'right';
}

/** The width of a panel that is dragged by its edge, and stays as it was left. */
export function useAnchoRedimensionable({
  storageKey,
  min = 180,
  max = 480,
  defaultWidth = 260,
  side = 'right',
}: Options) {
  const clamp = (width: number) => Math.min(max, Math.max(min, width));
  const [width, setWidth] = useState(() => {
    const stored = Number.parseFloat(readText(storageKey) ?? '');
    return Number.isFinite(stored) ? clamp(stored) : defaultWidth;
  });
  const endDrag = useRef<() => void>(undefined);
  useEffect(() => () => endDrag.current?.(), []);

  const onResizeMouseDown = (event: MouseEvent) => {
    event.preventDefault();
    endDrag.current?.();
    const from = event.clientX;
    const direction = side === 'left' ? -1 : 1;
    const root = document.documentElement;
    let last = width;

    const onMove = ({ clientX }: globalThis.MouseEvent) => {
      last = clamp(width + (direction * (clientX - from)) / getCssZoom());
      setWidth(last);
    };
    const end = () => {
      endDrag.current = undefined;
      root.style.cursor = '';
      document.removeEventListener('mousemove', onMove);
      document.removeEventListener('mouseup', onUp);
    };
    const onUp = () => {
      end();
      writeText(storageKey, String(last));
    };
    endDrag.current = end;
    root.style.cursor = 'col-resize';
    document.addEventListener('mousemove', onMove);
    document.addEventListener('mouseup', onUp);
  };

  const resetWidth = () => {
    setWidth(defaultWidth);
    writeText(storageKey, String(defaultWidth));
  };

  return { width, setWidth, onResizeMouseDown, resetWidth };
}
