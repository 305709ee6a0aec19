import { getCssZoom } from '../platform/detect';
import { coveredBelow } from '../platform/onScreenKeyboard';
import { type Box, boxOf, windowSize } from './floating';

/** The place of notices while nothing lies over the page. */
const USUAL_TOP = 70;
const MARGIN = 4;
const AIR = 6;

/** Dialogs, and the recorder, which lets the page be used beside it. */
const OVER_THE_PAGE = '[role="dialog"][aria-modal="true"], .fixed > [role="dialog"]';
const PRESSED =
  'button, a[href], input, select, textarea, summary, [role="button"], [tabindex="0"]';

/** Where the words of a line go on, and the lines below it. */
const AHEAD = { right: 120, below: 110 };

interface Kept extends Pick<Box, 'top' | 'bottom'> {
  /** It may be covered where there is no other place. */
  isFree?: boolean;
}

/**
 * Ref for what is told at the top of the window, over dialogs too: it stands where nothing lies that somebody may
 * want to press there, nor the line that they write. The style of the element takes its place from it:
 * `top: var(--qv-top, 70px)`.
 */
export function besideDialogs(element: HTMLElement | null): (() => void) | undefined {
  if (!element || typeof MutationObserver === 'undefined') return;
  let frame = 0;
  let top = USUAL_TOP;
  const soon = () => {
    cancelAnimationFrame(frame);
    frame = requestAnimationFrame(arrange);
  };
  // A dialog's list may come later than the dialog. While there is nothing to tell, nobody looks.
  const page = new MutationObserver(soon);
  let told: AbortController | undefined;
  const notices = new MutationObserver(() => {
    page.disconnect();
    told?.abort();
    if (element.childElementCount === 0) return;
    page.observe(document.body, { childList: true, subtree: true });
    told = new AbortController();
    const options = { signal: told.signal, capture: true, passive: true };
    for (const type of ['selectionchange', 'focusin', 'scroll']) {
      document.addEventListener(type, soon, options);
    }
    soon();
  });

  function arrange() {
    const panel = [...document.querySelectorAll(OVER_THE_PAGE)].findLast(isShown);
    const pressed = panel ? boxesOf(panel.querySelectorAll(PRESSED)) : [];
    top = freeTop(boxesOf(element?.children ?? []), [...pressed, ...writtenLine()], top);
    element?.style.setProperty('--qv-top', `${top}px`);
  }

  notices.observe(element, { childList: true });
  window.addEventListener('resize', soon);
  return () => {
    cancelAnimationFrame(frame);
    window.removeEventListener('resize', soon);
    notices.disconnect();
    page.disconnect();
    told?.abort();
  };
}

const isShown = (element: Element) => element.getClientRects().length > 0;

const boxesOf = (elements: Iterable<Element>) => [...elements].filter(isShown).map(boxOf);

/** Where somebody writes, and will go on: on a telephone the notices are as wide as the text. */
function writtenLine(): (Box & Kept)[] {
  const field = document.activeElement;
  if (!field?.matches('input, textarea, [contenteditable="true"]')) return [];
  const box = lineIn(field) ?? boxOf(field);
  const { top, bottom } = { top: box.top - AIR, bottom: box.bottom + AIR };
  const line = { ...box, top, bottom, right: box.right + AHEAD.right };
  return [line, { ...line, top: bottom, bottom: bottom + AHEAD.below, isFree: true }];
}

function lineIn(field: Element): Box | undefined {
  const selection = document.getSelection();
  const at = selection?.anchorNode;
  const block = (at instanceof Element ? at : at?.parentElement)?.closest(BLOCKS);
  if (!selection || !block || !field.contains(block)) return undefined;
  const words = document.createRange();
  words.selectNodeContents(block);
  const [{ left, right }, cursor] = [boxOf(words), selection.getRangeAt(0)];
  // In an empty line a cursor has no box of its own.
  const line = boxOf(cursor.getClientRects().length > 0 ? cursor : block);
  return { ...line, left, right };
}

const BLOCKS = 'p, li, td, th, h1, h2, h3, h4, h5, h6, pre';

function freeTop(cards: Box[], kept: (Box & Kept)[], current: number): number {
  const [first, last] = [cards[0], cards.at(-1)];
  if (!first || !last || kept.length === 0) return USUAL_TOP;
  const beside = kept.filter((box) => box.right > first.left && box.left < first.right);
  const end = windowSize().height - coveredBelow() / getCssZoom() - MARGIN;
  return placeBetween(beside, last.bottom - first.top, end, current);
}

/**
 * A place for something of that height that covers none of these: where it stands, or else as far up as is usual, or
 * over the bar of the page. Where there is none, the one that covers fewest.
 */
export function placeBetween(
  kept: readonly Kept[],
  height: number,
  end: number,
  current = USUAL_TOP,
): number {
  const coveredAt = (top: number) =>
    kept
      .filter((box) => box.bottom > top && box.top < top + height)
      .reduce((sum, { isFree }) => sum + (isFree ? 0.5 : 1), 0);
  if (current + height <= end && coveredAt(current) < 1) return current;
  const beside = kept.flatMap((box) => [box.bottom, box.top - height]).sort((a, b) => a - b);
  const places = [
    USUAL_TOP,
    ...beside.filter((top) => top > USUAL_TOP),
    ...beside.filter((top) => top < USUAL_TOP).reverse(),
  ].filter((top) => top >= MARGIN && top + height <= end);
  const fewest = Math.min(...places.map(coveredAt));
  return places.find((top) => coveredAt(top) === fewest) ?? USUAL_TOP;
}
