import { type RefObject, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { getCssZoom } from '../../../platform/detect';
import { chooseZoom, type Dimensions, fitScale, scaleOf, type Zoom } from './zoom';

export interface Point {
  x: number;
  y: number;
}

/** A spot of the image, as shares of its size, and where in the window it has to stay. */
interface Held {
  share: Point;
  at: Point;
}

/**
 * The scale of an image in a scrolling view. Whatever changes it holds the detail under a point of
 * the window (the middle of the view unless given) in its place.
 */
export function useImageZoom(
  view: RefObject<HTMLElement | null>,
  image: RefObject<HTMLElement | null>,
) {
  const [natural, setNatural] = useState<Dimensions | null>(null);
  const viewSize = useSize(view);
  const [zoom, setZoom] = useState<Zoom>('fit');
  const fit = fitScale(natural, viewSize);
  const scale = scaleOf(zoom, fit);

  // Several turns of a wheel may come before the next drawing.
  const wanted = useRef(scale);
  const held = useRef<Held | null>(null);

  useLayoutEffect(() => {
    wanted.current = scale;
    const box = view.current;
    const picture = image.current;
    if (!held.current || !box || !picture) return;
    const { share, at } = held.current;
    held.current = null;
    const { left, top, width, height } = picture.getBoundingClientRect();
    const uiZoom = getCssZoom();
    box.scrollLeft += (left + share.x * width - at.x) / uiZoom;
    box.scrollTop += (top + share.y * height - at.y) / uiZoom;
  }, [scale, view, image]);

  const zoomTo = (next: number, at = middleOf(view.current)) => {
    const box = image.current?.getBoundingClientRect();
    if (!box?.width || !at) return;
    const chosen = chooseZoom(next, fit);
    wanted.current = scaleOf(chosen, fit);
    held.current = {
      at,
      share: { x: (at.x - box.left) / box.width, y: (at.y - box.top) / box.height },
    };
    setZoom(chosen);
  };

  return {
    natural,
    setNatural,
    scale,
    isFitted: zoom === 'fit' || scale <= fit + 0.001,
    zoomTo,
    zoomBy: (factor: number, at?: Point) => zoomTo(wanted.current * factor, at),
    fitAgain: () => setZoom('fit'),
    currentScale: () => wanted.current,
  };
}

function middleOf(element: Element | null): Point | null {
  if (!element) return null;
  const { left, top, width, height } = element.getBoundingClientRect();
  return { x: left + width / 2, y: top + height / 2 };
}

function useSize(element: RefObject<HTMLElement | null>): Dimensions | null {
  const [size, setSize] = useState<Dimensions | null>(null);
  useEffect(() => {
    if (!element.current) return;
    // The box that scrolls, whether or not there are scroll bars in it now.
    const observer = new ResizeObserver(([entry]) => {
      const box = entry?.borderBoxSize[0];
      if (box) setSize({ width: box.inlineSize, height: box.blockSize });
    });
    observer.observe(element.current);
    return () => observer.disconnect();
  }, [element]);
  return size;
}
