import { isScrollableAxis } from '../ui/drag/autoScroll';
import { isFileGone, tryChunkReload } from '../ui/reload';

/**
 * A file that is loaded on demand can't be had. Where it is gone, a newer version has taken its place;
 * where the server only restarts, whoever needs the file asks again.
 */
export function recoverFromFailedPreloads(): void {
  window.addEventListener('vite:preloadError', async ({ payload }) => {
    if (await isFileGone(payload)) tryChunkReload();
  });
  // A style sheet that failed would count as loaded when its page is asked for again.
  window.addEventListener(
    'error',
    ({ target }) => {
      if (target instanceof HTMLLinkElement) target.remove();
    },
    { capture: true },
  );
}

/**
 * Sideways wheel movements would lead back through the history in the middle of the work, wherever
 * nothing under the pointer scrolls that way.
 */
export function suppressSidewaysWheel(): void {
  window.addEventListener(
    'wheel',
    (event) => {
      const { deltaX, deltaY } = event;
      if (Math.abs(deltaX) <= Math.abs(deltaY)) return;
      if (!event.composedPath().some((target) => scrollsSideways(target, deltaX))) {
        event.preventDefault();
      }
    },
    { passive: false },
  );
}

function scrollsSideways(target: EventTarget, delta: number): boolean {
  if (!(target instanceof Element) || !isScrollableAxis(target, 'x')) return false;
  const { scrollLeft, clientWidth, scrollWidth } = target;
  return delta < 0 ? scrollLeft > 0 : scrollLeft + clientWidth < scrollWidth - 1;
}

/** Nobody sees what has come to lie there, and decides about it, in less. */
const ONE_DOUBLE_CLICK_MS = 250;

/**
 * A double click is about one button. Where its first half takes a row or dialog away, the second one would press
 * what is there now: discard the next row as well, or open what was behind the dialog.
 */
export function keepDoubleClicksToOneButton(): void {
  let last: { button: Element | null; at: number } = { button: null, at: 0 };
  window.addEventListener(
    'click',
    (event) => {
      const { target, detail, timeStamp: at } = event;
      const button = target instanceof Element ? target.closest('button') : null;
      const isSecondHalf = detail > 1 && at - last.at < ONE_DOUBLE_CLICK_MS;
      if (isSecondHalf && last.button && !isSameButton(last.button, button)) {
        event.preventDefault();
        event.stopPropagation();
        last.at = at;
      } else last = { button, at };
    },
    { capture: true },
  );
}

/** The next step of a dialog may have drawn its button anew. */
const isSameButton = (one: Element, other: Element | null) =>
  one === other || (other !== null && nameOf(one) === nameOf(other));

const nameOf = (button: Element) => button.getAttribute('aria-label') ?? button.textContent;

/** On a Mac the desktop application is offered instead of the installed page. */
export function suppressInstallPromptOnMac(): void {
  const { platform, userAgent } = navigator;
  if (!/Mac/.test(platform) && !/Macintosh|MacIntel|Mac OS X/i.test(userAgent)) return;
  window.addEventListener('beforeinstallprompt', (event) => event.preventDefault(), {
    capture: true,
  });
}

/**
 * Safari tells where elements are without the size of the interface, and where the pointer is with it. Whatever
 * measures expects both alike, and to learn that size from an element.
 */
export function measureWithZoom(): void {
  if (!CSS.supports('zoom', '2') || hasZoomInRects()) return;
  const asSeen = (rect: DOMRect, size: number) => {
    const { x, y, width, height } = rect;
    return size === 1 ? rect : new DOMRect(x * size, y * size, width * size, height * size);
  };
  for (const prototype of [Element.prototype, Range.prototype]) {
    const { getBoundingClientRect, getClientRects } = prototype;
    prototype.getBoundingClientRect = function (this: Element | Range) {
      return asSeen(getBoundingClientRect.call(this), zoomOf(this));
    };
    prototype.getClientRects = function (this: Element | Range) {
      const size = zoomOf(this);
      return Array.from(getClientRects.call(this), (rect) =>
        asSeen(rect, size),
      ) as unknown as DOMRectList;
    };
  }
  if (!('currentCSSZoom' in Element.prototype)) {
    Object.defineProperty(Element.prototype, 'currentCSSZoom', {
      get(this: Element) {
        return zoomOf(this);
      },
    });
  }
}

/** Of the thing itself: a board takes the page's zoom away again. */
export function zoomOf(thing: Element | Range): number {
  const ofPage = Number(document.documentElement.style.getPropertyValue('--ui-zoom')) || 1;
  if (ofPage === 1) return 1;
  const from = thing instanceof Element ? thing : thing.commonAncestorContainer;
  let size = 1;
  for (let at = from instanceof Element ? from : from.parentElement; at; at = at.parentElement) {
    size *= Number(getComputedStyle(at).zoom) || 1;
  }
  return size;
}

function hasZoomInRects(): boolean {
  const probe = document.createElement('div');
  probe.style.cssText = 'position: absolute; width: 10px; zoom: 2';
  document.body.append(probe);
  const { width } = probe.getBoundingClientRect();
  probe.remove();
  return width > 15;
}

/** Browsers from before 2024 lack `URL.parse`. */
export function provideUrlParse(): void {
  URL.parse ??= (address, base) => {
    try {
      return new URL(address, base);
    } catch {
      return null;
    }
  };
}
