import { type RefObject, useLayoutEffect } from 'react';
import { getCssZoom } from '../../platform/detect';

interface Place {
  /** The block at the top edge. */
  block: string;
  /** How far below that edge it begins, in pixels of the screen. */
  below: number;
}

const FRAMES = 5;

/** Until the page closes. */
const places = new Map<number, Place>();

/** Whoever comes back to a document reads on where they were. */
export function useReadingPlace(
  area: RefObject<HTMLElement | null>,
  documentId: number,
  isReady: boolean,
) {
  useLayoutEffect(() => {
    const scroller = area.current;
    if (!isReady || !scroller) return;
    const place = places.get(documentId);
    const block = place && scroller.querySelector(`[data-id="${CSS.escape(place.block)}"]`);
    let frame = 0;
    function goBack(frames: number) {
      if (!scroller || !block) return;
      const moved = block.getBoundingClientRect().top - scroller.getBoundingClientRect().top;
      scroller.scrollTop += (moved - place.below) / getCssZoom();
      // What comes into sight only now gets its true height, and pushes the rest along.
      if (frames > 0) frame = requestAnimationFrame(() => goBack(frames - 1));
    }
    goBack(FRAMES);
    return () => {
      cancelAnimationFrame(frame);
      const found = placeIn(scroller);
      if (found) places.set(documentId, found);
      else places.delete(documentId);
    };
  }, [area, documentId, isReady]);
}

function placeIn(scroller: HTMLElement): Place | null {
  if (scroller.scrollTop === 0) return null;
  const { left, top, width } = scroller.getBoundingClientRect();
  const block = document.elementFromPoint(left + width / 2, top + 1)?.closest('[data-id]');
  const id = block?.getAttribute('data-id');
  return block && id ? { block: id, below: block.getBoundingClientRect().top - top } : null;
}
