import { useEffect, useState } from 'react';

/** The part of the title bar that an installed desktop page may draw into, in CSS pixels. */
export type TitleBarArea = { isActive: boolean; x: number; width: number; height: number };

type WindowControlsOverlay = EventTarget & { visible: boolean; getTitlebarAreaRect(): DOMRect };

const INACTIVE: TitleBarArea = { isActive: false, x: 0, width: 0, height: 0 };

/** Follows the area as the window changes, so that the page keeps clear of the system's buttons. */
export function useWindowControlsOverlay(): TitleBarArea {
  const [area, setArea] = useState(readArea);

  useEffect(() => {
    const overlay = windowControlsOverlay();
    if (!overlay) return;
    const update = () => setArea(readArea());
    overlay.addEventListener('geometrychange', update);
    update();
    return () => overlay.removeEventListener('geometrychange', update);
  }, []);

  return area;
}

function readArea(): TitleBarArea {
  const overlay = windowControlsOverlay();
  if (!overlay?.visible) return INACTIVE;
  const { x, width, height } = overlay.getTitlebarAreaRect();
  return { isActive: true, x, width, height };
}

function windowControlsOverlay(): WindowControlsOverlay | undefined {
  return (navigator as { windowControlsOverlay?: WindowControlsOverlay }).windowControlsOverlay;
}
