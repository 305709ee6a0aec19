import { useEffect, useState } from 'react';
import { type Box, boxOf, type Size, windowSize } from '../../../ui/floating';
import { hayModalBloqueante } from '../hayModalBloqueante';
import { LISTA } from './Lista';
import { MARGIN } from './placeCard';

/** A section that is just shown loads, and then moves for a while. */
const LOOKS_MS = [0, 120, 300, 600, 1_000, 1_600];

export interface Visto {
  /** Around what the step explains; null where it isn't on the screen. */
  spot: Box | null;
  /** A dialog covers the page, and the tour waits until it is closed. */
  isCovered: boolean;
  page: Size;
}

/** What the tour can see of the page, kept up to date with it. */
export function useTarget(spot: readonly string[], isActive: boolean): Visto {
  const [seen, setSeen] = useState<Visto>(() => ({
    spot: null,
    isCovered: false,
    page: pageSize(),
  }));
  useEffect(() => {
    const look = () => {
      const next: Visto = {
        spot: isActive ? findSpot(spot) : null,
        isCovered: hayModalBloqueante(),
        page: pageSize(),
      };
      setSeen((last) => (JSON.stringify(last) === JSON.stringify(next) ? last : next));
    };
    let frame = 0;
    const lookSoon = () => {
      cancelAnimationFrame(frame);
      // The list of steps gives way to what is new before the second.
      frame = requestAnimationFrame(() => {
        frame = requestAnimationFrame(look);
      });
    };
    const timers = LOOKS_MS.map((ms) => setTimeout(look, ms));
    const changes = new MutationObserver(lookSoon);
    changes.observe(document.body, { childList: true, subtree: true });
    window.addEventListener('resize', lookSoon);
    window.addEventListener('scroll', lookSoon, true);
    return () => {
      timers.forEach(clearTimeout);
      cancelAnimationFrame(frame);
      changes.disconnect();
      window.removeEventListener('resize', lookSoon);
      window.removeEventListener('scroll', lookSoon, true);
    };
  }, [spot, isActive]);
  return seen;
}

/** A telephone's tabs are below it, and the buttons at the foot of a panel: the list of steps stands over them. */
function pageSize(): Size {
  const { width, height } = windowSize();
  const sections = document.getElementById('qv-main-content');
  const list = document.getElementById(LISTA);
  const ends = [sections && boxOf(sections).bottom, list && boxOf(list).bottom + MARGIN];
  return { width, height: Math.min(height, ...ends.filter((end) => end !== null)) };
}

function findSpot(names: readonly string[]): Box | null {
  const elements = names.map((name) => document.querySelector(`[data-tour="${name}"]`));
  const element = elements.find(Boolean);
  if (!element) return null;
  const { left, top, right, bottom, width, height } = boxOf(element);
  if (width === 0 && height === 0) return null;
  return {
    left: left - 6,
    right: right + 6,
    width: width + 12,
    top: top - 4,
    bottom: bottom + 4,
    height: height + 8,
  };
}
