import { type Box, boxOf, windowSize } from './floating';

/** The place of notices while nothing lies over the page. */
const USUAL_TOP = 70;
const STEP = 8;
const MARGIN = 12;

/** Dialogs, and the recorder, which lets the page be used beside it. */
const OVER_THE_PAGE = '[role="dialog"][aria-modal="true"], .fixed > [role="dialog"]';
const PRESSED =
  'button, a[href], input, select, textarea, summary, [role="button"], [tabindex="0"]';

/**
 * Ref for what is told at the top of the window, over dialogs too: it stands where nothing lies that somebody may
 * want to press there. The style of the element takes its place from it: `top: var(--qv-top, 70px)`.
 */
export function besideDialogs(element: HTMLElement | null): (() => void) | undefined {
  if (!element || typeof MutationObserver === 'undefined') return;
  let frame = 0;
  const soon = () => {
    cancelAnimationFrame(frame);
    frame = requestAnimationFrame(arrange);
  };
  // A dialog's list may come later than the dialog. While there is nothing to tell, nobody looks.
  const page = new MutationObserver(soon);
  const notices = new MutationObserver(() => {
    page.disconnect();
    if (element.childElementCount === 0) return;
    page.observe(document.body, { childList: true, subtree: true });
    soon();
  });

  function arrange() {
    const panel = [...document.querySelectorAll(OVER_THE_PAGE)].findLast(isShown);
    const top = panel ? freeTop(boxesOf(element?.children ?? []), panel) : USUAL_TOP;
    element?.style.setProperty('--qv-top', `${top}px`);
  }

  notices.observe(element, { childList: true });
  window.addEventListener('resize', soon);
  return () => {
    cancelAnimationFrame(frame);
    window.removeEventListener('resize', soon);
    notices.disconnect();
    page.disconnect();
  };
}

const isShown = (element: Element) => element.getClientRects().length > 0;

const boxesOf = (elements: Iterable<Element>) => [...elements].filter(isShown).map(boxOf);

function freeTop(cards: Box[], panel: Element): number {
  const [first, last] = [cards[0], cards.at(-1)];
  if (!first || !last) return USUAL_TOP;
  const beside = boxesOf(panel.querySelectorAll(PRESSED)).filter(
    (pressed) => pressed.right > first.left && pressed.left < first.right,
  );
  return placeBetween(beside, last.bottom - first.top, windowSize().height - MARGIN);
}

/** The uppermost place for something of that height that covers none of these; else the one that covers fewest. */
export function placeBetween(
  pressed: readonly Pick<Box, 'top' | 'bottom'>[],
  height: number,
  end: number,
): number {
  let best = { top: USUAL_TOP, covered: Number.POSITIVE_INFINITY };
  for (let top = USUAL_TOP; top + height <= end && best.covered > 0; top += STEP) {
    const covered = pressed.filter((box) => box.bottom > top && box.top < top + height).length;
    if (covered < best.covered) best = { top, covered };
  }
  return best.top;
}
