import { getCssZoom } from '../platform/detect';
import { coveredBelow } from '../platform/onScreenKeyboard';
import { type Box, boxOf, windowSize } from './floating';

const GAP = 10;

/** What is told now, in the order in which it came: who stands there stays there. */
const shown: HTMLElement[] = [];
const feet = new Set<HTMLElement>();
const floating = new Set<HTMLElement>();
let sizes: ResizeObserver | undefined;

type Stop = (() => void) | undefined;

/**
 * Ref for whatever is told at the bottom of the window: no two of these lie over each other, nor over the buttons that
 * belong there. The style of the element takes its place from it: `bottom: max(26px, var(--qv-above, 0px))`.
 */
export function bottomNotice(element: HTMLElement | null): Stop {
  if (!element) return;
  const stop = follow(element);
  return (
    stop &&
    (() => {
      stop();
      setShown(element, false);
      arrangeNotices();
    })
  );
}

/** Ref for the foot of a panel or of the page, whose buttons stay where they are. */
export const bottomFoot = (element: HTMLElement | null): Stop => join(feet, element);

/** Ref for a button that floats at the bottom of the window, over whatever is told there: it takes its place likewise. */
export const overBottomNotices = (element: HTMLElement | null): Stop => join(floating, element);

function join(group: Set<HTMLElement>, element: HTMLElement | null): Stop {
  if (!element) return;
  group.add(element);
  const stop = follow(element);
  return () => {
    stop?.();
    group.delete(element);
    arrangeNotices();
  };
}

function follow(element: HTMLElement): Stop {
  // Without a layout, as in tests, nothing lies over anything.
  if (typeof ResizeObserver === 'undefined') return;
  if (!sizes) {
    sizes = new ResizeObserver(onResize);
    window.addEventListener('resize', arrangeNotices);
    window.visualViewport?.addEventListener('resize', arrangeNotices);
    window.visualViewport?.addEventListener('scroll', arrangeNotices);
  }
  sizes.observe(element, { box: 'border-box' });
  return () => sizes?.unobserve(element);
}

function onResize(entries: ResizeObserverEntry[]) {
  for (const { target } of entries) {
    if (!(target instanceof HTMLElement) || feet.has(target) || floating.has(target)) continue;
    setShown(target, target.offsetHeight > 0);
  }
  arrangeNotices();
}

function setShown(element: HTMLElement, isShown: boolean) {
  const at = shown.indexOf(element);
  if (isShown && at < 0) shown.push(element);
  if (!isShown && at >= 0) shown.splice(at, 1);
}

/** Finds the places anew, where a dialog has come or gone. */
export function arrangeNotices() {
  const covered = coveredBelow();
  const lowest = covered > 0 ? covered / getCssZoom() + GAP : 0;
  const below = boxesOf(feet);
  // On a telephone they reach down as far. Whoever is told that a thing wasn't saved presses there again.
  const ofDialogs = boxesOf(document.querySelectorAll('[aria-modal="true"] footer'));
  const places: { left: number; right: number; top: number }[] = [];
  const put = (element: HTMLElement, kept: readonly Box[], highest = Number.POSITIVE_INFINITY) => {
    const { left, right } = boxOf(element);
    const under = places.filter(
      (place) => place.left < right && place.right > left && place.top < highest,
    );
    setAbove(element, Math.max(lowest, ...under.map(({ top }) => top + GAP)));
    for (const box of kept) {
      if (isOver(element, box)) setAbove(element, windowSize().height - box.top + GAP);
    }
    return { left, right };
  };
  for (const element of shown) {
    const sides = put(element, [...below, ...ofDialogs]);
    const bottom = Number.parseFloat(getComputedStyle(element).bottom);
    places.push({ ...sides, top: bottom + element.offsetHeight });
  }
  // Over something as tall as a list there is no place for a button.
  for (const element of floating) put(element, below, windowSize().height / 2);
}

const setAbove = (element: HTMLElement, above: number) =>
  element.style.setProperty('--qv-above', `${above}px`);

/** From the lowest one up: what gives way to one may come to lie over the next. */
const boxesOf = (elements: Iterable<Element>): Box[] =>
  [...elements]
    .map(buttonsOf)
    .filter(({ height }) => height > 0)
    .sort((a, b) => b.top - a.top);

/** A foot may leave room below its buttons for what floats there. */
function buttonsOf(foot: Element): Box {
  const box = boxOf(foot);
  return { ...box, bottom: box.bottom - Number.parseFloat(getComputedStyle(foot).paddingBottom) };
}

function isOver(element: HTMLElement, box: Box): boolean {
  const { left, right, top, bottom } = boxOf(element);
  return left < box.right && right > box.left && top < box.bottom && bottom > box.top;
}
