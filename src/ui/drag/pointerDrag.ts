import type { PointerEvent as ReactPointerEvent } from 'react';
import { openOverlay } from '../overlays';

/** From where on a press is a drag, in pixels along both axes together. */
const DRAGGED = 6;
/** A finger that moves this far before the hold is over scrolls. */
const SCROLLED = 10;
const HOLD_MS = 420;

export type Point = { x: number; y: number };

export interface PointerDrag {
  /** From so many pixels along one axis a press is a drag. */
  startsAt?: number;
  onStart(): void;
  /** Also after what lies under a resting pointer has scrolled. */
  onMove(at: Point): void;
  /** Let go there. What was interrupted, or given up with Escape, drops nothing. */
  onDrop(at: Point): void;
  /** After every drag, before `onDrop`. */
  onEnd(): void;
  /** A finger was held, and lifted where it was. */
  onHeld?(at: Point): void;
}

/**
 * Follows a press on something that can be dragged. A mouse drags at once; a finger or a pen once it has
 * been held for a moment, so that lists still scroll. Returns what ends it without a drop.
 */
export function followPress(
  press: ReactPointerEvent | PointerEvent,
  { startsAt, onStart, onMove, onDrop, onEnd, onHeld }: PointerDrag,
): () => void {
  const { clientX, clientY, pointerId, target } = press;
  const isTouch = press.pointerType === 'touch' || press.pointerType === 'pen';
  let isArmed = !isTouch;
  let isDragging = false;
  let closeOverlay = () => {};
  let at: Point = { x: clientX, y: clientY };
  const listening = new AbortController();
  const { signal } = listening;

  const hold = isTouch
    ? setTimeout(() => {
        isArmed = true;
        navigator.vibrate?.(8);
      }, HOLD_MS)
    : undefined;

  function end(isDropped: boolean) {
    clearTimeout(hold);
    listening.abort();
    closeOverlay();
    if (!isDragging) {
      if (isDropped && isTouch && isArmed && onHeld) {
        ignoreClick();
        onHeld(at);
      }
      return;
    }
    ignoreClick();
    onEnd();
    if (isDropped) onDrop(at);
  }

  function move({ clientX: x, clientY: y }: PointerEvent) {
    at = { x, y };
    const ways = [Math.abs(x - clientX), Math.abs(y - clientY)] as const;
    const way = ways[0] + ways[1];
    if (!isArmed) {
      if (way > SCROLLED) end(false);
      return;
    }
    if (!isDragging) {
      if (startsAt ? Math.max(...ways) < startsAt : way < DRAGGED) return;
      isDragging = true;
      closeOverlay = openOverlay({ inside: [], press: 'pass', onClose: () => end(false) });
      onStart();
    }
    onMove(at);
  }

  const on = (
    type: 'pointermove' | 'pointerup' | 'pointercancel',
    hear: (e: PointerEvent) => void,
  ) => window.addEventListener(type, (e) => e.pointerId === pointerId && hear(e), { signal });
  on('pointermove', move);
  on('pointerup', () => end(true));
  on('pointercancel', () => end(false));
  // A touch keeps its first target, also where a list has taken that away meanwhile.
  target?.addEventListener('touchmove', (event) => isArmed && event.preventDefault(), {
    passive: false,
    signal,
  });
  return () => end(false);
}

/**
 * Browsers ask only listeners that were there before a touch whether it may scroll: what holds things that
 * are dragged by touch needs this one.
 */
export function letTouchesDrag(area: HTMLElement): () => void {
  const ask = () => {};
  area.addEventListener('touchmove', ask, { passive: false });
  return () => area.removeEventListener('touchmove', ask);
}

/**
 * The one that browsers send after a drag, to whatever was pressed. After Escape it comes only when the
 * pointer is let go. Those of the keyboard belong to no drag.
 */
export function ignoreClick() {
  const ignore = (event: MouseEvent) => event.detail > 0 && event.stopPropagation();
  window.addEventListener('click', ignore, { capture: true, once: true });
  const forget = () => window.removeEventListener('click', ignore, true);
  window.addEventListener('pointerdown', forget, { capture: true, once: true });
}
