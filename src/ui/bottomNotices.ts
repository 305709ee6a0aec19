import { getCssZoom } from '../platform/detect';
import { coveredBelow } from '../platform/onScreenKeyboard';
import { type Box, boxOf, windowSize } from './floating';

const GAP = 10;

/** What is shown now, in the order in which it came: who stands there stays there. */
const shown: HTMLElement[] = [];
/** What belongs there all the time, and gives way. */
const yielding = new Set<HTMLElement>();
let sizes: ResizeObserver | undefined;

/**
 * Ref for whatever is told at the bottom of the window: no two of these lie over each other. The style
 * of the element takes its place from it: `bottom: max(26px, var(--qv-above, 0px))`.
 */
export function bottomNotice(element: HTMLElement | null): (() => void) | undefined {
  // Without a layout, as in tests, nothing lies over anything.
  if (!element || typeof ResizeObserver === 'undefined') return;
  const stop = follow(element);
  return () => {
    stop();
    setShown(element, false);
    arrangeNotices();
  };
}

/** Ref for a button that floats at the bottom of the window: it learns in the same way how far up it is free. */
export function overBottomNotices(element: HTMLElement | null): (() => void) | undefined {
  if (!element || typeof ResizeObserver === 'undefined') return;
  yielding.add(element);
  const stop = follow(element);
  return () => {
    stop();
    yielding.delete(element);
  };
}

function follow(element: HTMLElement): () => void {
  if (!sizes) {
    sizes = new ResizeObserver(onResize);
    window.addEventListener('resize', arrangeNotices);
    window.visualViewport?.addEventListener('resize', arrangeNotices);
    window.visualViewport?.addEventListener('scroll', arrangeNotices);
  }
  sizes.observe(element);
  return () => sizes?.unobserve(element);
}

function onResize(entries: ResizeObserverEntry[]) {
  for (const { target } of entries) {
    if (!(target instanceof HTMLElement) || yielding.has(target)) continue;
    setShown(target, target.offsetHeight > 0);
  }
  arrangeNotices();
}

function setShown(element: HTMLElement, isShown: boolean) {
  const at = shown.indexOf(element);
  // What is part of the page stays where it is, and the others go over it.
  const isFloating = getComputedStyle(element).position === 'fixed';
  if (isShown && at < 0) shown.splice(isFloating ? shown.length : 0, 0, element);
  if (!isShown && at >= 0) shown.splice(at, 1);
}

/** Finds the places anew, where a dialog has come or gone. */
export function arrangeNotices() {
  const covered = coveredBelow();
  const lowest = covered > 0 ? covered / getCssZoom() + GAP : 0;
  const places: { left: number; right: number; top: number }[] = [];
  const putAbove = (element: HTMLElement, highest = Number.POSITIVE_INFINITY) => {
    const { left, right } = element.getBoundingClientRect();
    const under = places.filter(
      (place) => place.left < right && place.right > left && place.top < highest,
    );
    const above = Math.max(lowest, ...under.map(({ top }) => top + GAP));
    element.style.setProperty('--qv-above', `${above}px`);
    return { left, right };
  };
  const feet = [...document.querySelectorAll('[aria-modal="true"] footer')].map(boxOf);
  for (const element of shown) {
    const sides = putAbove(element);
    keepOff(feet, element);
    const bottom = Number.parseFloat(getComputedStyle(element).bottom);
    places.push({ ...sides, top: bottom + element.offsetHeight });
  }
  // Over something as tall as a list there is no place for a button.
  for (const element of yielding) putAbove(element, windowSize().height / 2);
}

/** Whoever is told something in a dialog, such as that a thing wasn't saved, presses its buttons again. */
function keepOff(feet: readonly Box[], notice: HTMLElement) {
  if (getComputedStyle(notice).position !== 'fixed') return;
  for (const foot of feet) {
    const { left, right, top, bottom } = boxOf(notice);
    const isOver = left < foot.right && right > foot.left && top < foot.bottom && bottom > foot.top;
    if (isOver) {
      notice.style.setProperty('--qv-above', `${windowSize().height - foot.top + GAP}px`);
    }
  }
}
