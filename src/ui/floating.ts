import { type RefObject, useCallback, useLayoutEffect, useRef, useState } from 'react';
import { getCssZoom } from '../platform/detect';

/** Space kept free between a floating box and the edges of the window. */
const WINDOW_MARGIN = 8;

export interface Box {
  left: number;
  top: number;
  right: number;
  bottom: number;
  width: number;
  height: number;
}

export interface Size {
  width: number;
  height: number;
}

/**
 * Where an element stands, in the lengths that styles are written in. Measured rectangles already
 * hold the interface zoom, which then would be applied a second time.
 */
export function boxOf(element: Element | Range): Box {
  const zoom = getCssZoom();
  const { left, top, right, bottom, width, height } = element.getBoundingClientRect();
  return {
    left: left / zoom,
    top: top / zoom,
    right: right / zoom,
    bottom: bottom / zoom,
    width: width / zoom,
    height: height / zoom,
  };
}

export function windowSize(): Size {
  const zoom = getCssZoom();
  return { width: window.innerWidth / zoom, height: window.innerHeight / zoom };
}

export interface FloatingOptions {
  width: number;
  /** The box opens above when there is less than this below the trigger, and more above it. */
  room: number;
  gap?: number;
  /** The edge that the box shares with its trigger. */
  align?: 'left' | 'right';
}

export interface Placement {
  above: boolean;
  width: number;
  /** The height between the trigger and the edge of the window. */
  space: number;
  /** Ready to spread on the box. */
  style: {
    position: 'fixed';
    left: number;
    top?: number;
    bottom?: number;
    maxHeight: number;
  };
}

/** Places a box next to its trigger, inside the window. */
export function placeFloating(
  trigger: Box,
  { width, room, gap = 4, align = 'left' }: FloatingOptions,
  page: Size,
): Placement {
  const below = page.height - trigger.bottom;
  const above = below < room && trigger.top > below;
  const space = above ? trigger.top : below;
  const wanted = align === 'left' ? trigger.left : trigger.right - width;
  return {
    above,
    width,
    space,
    style: {
      position: 'fixed',
      left: Math.max(WINDOW_MARGIN, Math.min(wanted, page.width - width - WINDOW_MARGIN)),
      ...(above ? { bottom: page.height - trigger.top + gap } : { top: trigger.bottom + gap }),
      maxHeight: space - gap - WINDOW_MARGIN,
    },
  };
}

interface DropDownOptions extends Omit<FloatingOptions, 'width'> {
  open: boolean;
  trigger: RefObject<Element | null>;
  width: number | ((trigger: Box) => number);
}

/**
 * The placement of a list that hangs on its trigger, known before it is painted; null while closed.
 * What stands beside a box instead, and is as large as what it holds, takes `usePosicionFlotante`.
 * Scrolling inside the box itself never counts: only what holds the trigger can move it.
 */
export function useDropDown(options: DropDownOptions): Placement | null {
  const { open, trigger } = options;
  const [placement, setPlacement] = useState<Placement | null>(null);
  const latest = useRef(options);
  useLayoutEffect(() => {
    latest.current = options;
  });

  const place = useCallback(() => {
    const { trigger, width, ...rest } = latest.current;
    if (!trigger.current) return;
    const box = boxOf(trigger.current);
    const boxWidth = typeof width === 'function' ? width(box) : width;
    setPlacement(placeFloating(box, { ...rest, width: boxWidth }, windowSize()));
  }, []);

  useLayoutEffect(() => {
    if (!open) return;
    place();
    const scrolled = ({ target }: Event) => {
      if (target instanceof Node && target.contains(trigger.current)) place();
    };
    window.addEventListener('scroll', scrolled, true);
    window.addEventListener('resize', place);
    return () => {
      window.removeEventListener('scroll', scrolled, true);
      window.removeEventListener('resize', place);
      setPlacement(null);
    };
  }, [open, place, trigger]);

  return placement;
}
