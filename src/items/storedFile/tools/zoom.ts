import { useState } from 'react';

const LEAST = 0.25;
const MOST = 3;

/** The next tenth, up or down. */
export const stepZoom = (zoom: number, step: -1 | 1): number =>
  Math.min(MOST, Math.max(LEAST, Math.round((zoom + step * 0.1) * 10) / 10));

export interface Zoom {
  zoom: number;
  setZoom: (zoom: number) => void;
}

/** Remembered by `keep`, where somebody wants it back. */
export function useZoom(start = 1, keep?: (zoom: number) => void): Zoom {
  const [zoom, set] = useState(start);
  return {
    zoom,
    setZoom(next) {
      set(next);
      keep?.(next);
    },
  };
}
