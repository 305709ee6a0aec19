/*
 * Makes clicks out of pen taps on tablets whose browser makes none. A short, still press from
 * `pointerdown` to `pointerup` counts as a tap; the first one waits for the browser's click. If
 * that comes, all listeners are removed; if not, this and all later taps are clicked by `clickAt`.
 * A browser click that still follows a made one is swallowed, so that nothing is pressed twice.
 */
import { isTablet } from '../../platform/detect';
import { DIAGRAM_EDITOR, isTextEntry } from '../../ui/textEntry';

const TAP_MS = 700;
const TAP_MOVE = 10;
const SAME_TAP_MS = 700;
const SAME_TAP_DISTANCE = 24;
const WAIT_FOR_CLICK_MS = 320;
/**
 * A tap that begins a drawing must not become a click, so these elements get none.
 */
const READS_THE_PEN_ITSELF = `${DIAGRAM_EDITOR}, canvas`;

interface Moment {
  x: number;
  y: number;
  time: number;
}

/** Marks a click that was made here, so that listeners can tell it from the browser's own. */
type PenClick = MouseEvent & { deLapiz?: true };

/**
 * Some tablets turn the tap of a pen into a click and some don't. The first tap tells which: where
 * its click arrives this removes itself, elsewhere it makes the clicks.
 */
export function installPenTaps(): () => void {
  if (!isTablet()) return () => undefined;

  // Turns true once, when the first wait ends without a click, and stays so until the page is
  // left.
  let makesClicks = false;
  let down: (Moment & { id: number }) | null = null;
  let waiting: Moment | null = null;
  let made: Moment | null = null;
  let timer: ReturnType<typeof setTimeout> | undefined;
  const events = new AbortController();
  // Capturing on the document lets the click listener run before those of the elements, which is
  // what makes swallowing a click possible.
  const listening = { capture: true, signal: events.signal };
  const uninstall = () => {
    clearTimeout(timer);
    events.abort();
  };

  const click = ({ x, y }: Moment) => {
    if (clickAt(x, y)) made = { x, y, time: Date.now() };
  };
  // A further tap during the wait takes the place of the one before and starts the time anew.
  const waitForTheBrowsersClick = (tap: Moment) => {
    waiting = tap;
    clearTimeout(timer);
    timer = setTimeout(() => {
      makesClicks = true;
      waiting = null;
      click(tap);
    }, WAIT_FOR_CLICK_MS);
  };

  document.addEventListener(
    'pointerdown',
    (event) => {
      if (event.pointerType === 'pen') down = { ...momentOf(event), id: event.pointerId };
    },
    listening,
  );
  document.addEventListener(
    'pointercancel',
    (event) => {
      // The browser has taken the gesture over, for scrolling perhaps, so its end is no tap.
      if (event.pointerId === down?.id) down = null;
    },
    listening,
  );
  document.addEventListener(
    'pointerup',
    (event) => {
      // Also leaves when no pen is down, as undefined equals no pointer id.
      if (event.pointerId !== down?.id) return;
      const start = down;
      down = null;
      const tap = momentOf(event);
      const short = tap.time - start.time <= TAP_MS && within(start, tap, TAP_MOVE);
      if (!short || isLeftAlone(event.target)) return;
      if (makesClicks) click(tap);
      else waitForTheBrowsersClick(tap);
    },
    listening,
  );
  document.addEventListener(
    'click',
    (event: PenClick) => {
      // Made clicks pass here too, during their dispatch. Without this, the second of two quick
      // taps on one spot would be taken for the browser's repetition of the first and swallowed.
      if (event.deLapiz) return;
      // The browser's click itself goes on to its target.
      if (waiting && isSameTap(waiting, event)) return uninstall();
      if (!made || !isSameTap(made, event)) return;
      made = null;
      event.preventDefault();
      event.stopImmediatePropagation();
    },
    listening,
  );
  return uninstall;
}

/** Answers whether there was something to click. */
function clickAt(x: number, y: number): boolean {
  const target = document.elementFromPoint(x, y);
  // After the wait something else may lie at this point, so the target is looked up and checked
  // again.
  if (!target || isLeftAlone(target)) return false;
  const entry = target.closest('input, textarea, select, [contenteditable]');
  // A dispatched click doesn't move the focus as a real one does, so a text field would stay
  // without the caret.
  if (isTextEntry(entry)) entry.focus({ preventScroll: true });
  const click: PenClick = new MouseEvent('click', {
    bubbles: true,
    cancelable: true,
    composed: true,
    clientX: x,
    clientY: y,
    detail: 1,
  });
  click.deLapiz = true;
  target.dispatchEvent(click);
  return true;
}

function isLeftAlone(target: EventTarget | null): boolean {
  return target instanceof Element && target.closest(READS_THE_PEN_ITSELF) !== null;
}

function momentOf(event: MouseEvent): Moment {
  return { x: event.clientX, y: event.clientY, time: Date.now() };
}

function isSameTap(tap: Moment, event: MouseEvent): boolean {
  const click = momentOf(event);
  return click.time - tap.time <= SAME_TAP_MS && within(tap, click, SAME_TAP_DISTANCE);
}

/**
 * Each axis is compared by itself, so the area is a square: 10 across and 10 down are still within
 * 10.
 */
function within(a: Moment, b: Moment, distance: number): boolean {
  return Math.abs(a.x - b.x) <= distance && Math.abs(a.y - b.y) <= distance;
}
