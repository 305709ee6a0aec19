/** What the keyboard can be in, apart from fields, where the next key would write something. */
const STOPS =
  'a[href], button:not(:disabled), [contenteditable="true"], [tabindex="0"], input[type="checkbox"]:not(:disabled)';

interface Place {
  element: HTMLElement;
  /** Its place in what holds it, and the places of that, the nearest first. */
  places: { parent: Element; child: Element; index: number }[];
}

/** A menu, and the question that it asks, lie between a row and its end. */
const MOST = 8;

/**
 * For whoever works by the keyboard: what has the focus may go away, such as a task that is done or a
 * recap that is deleted. Then the next row has it, or the one before, or else the list or text around.
 * Returns the function that ends it.
 */
export function keepFocusGoing(): () => void {
  const visited: Place[] = [];
  let isByKeyboard = false;
  const goOn = () => {
    const isLost = document.activeElement === document.body || document.activeElement === null;
    if (isByKeyboard && isLost) nextOf(visited)?.focus({ preventScroll: false });
  };
  const observer = new MutationObserver(() => requestAnimationFrame(goOn));
  const listeners = {
    keydown: () => {
      isByKeyboard = true;
    },
    pointerdown: () => {
      isByKeyboard = false;
    },
    focusin: ({ target }: Event) => {
      if (!(target instanceof HTMLElement)) return;
      const place = placeOf(target);
      visited.push(place);
      if (visited.length > MOST) forgetOne(visited, place);
      observer.disconnect();
      for (const { parent } of place.places) observer.observe(parent, { childList: true });
    },
  };
  for (const [type, listener] of Object.entries(listeners)) {
    window.addEventListener(type, listener, true);
  }
  return () => {
    observer.disconnect();
    for (const [type, listener] of Object.entries(listeners)) {
      window.removeEventListener(type, listener, true);
    }
  };
}

/** However long somebody goes about in a dialog, where it was opened from is still known. */
function forgetOne(visited: Place[], newest: Place) {
  const oldest = visited.findIndex((each) => layerOf(each) === layerOf(newest));
  visited.splice(visited[oldest] === newest ? 0 : oldest, 1);
}

/** What lies over the page, or the page itself. */
const layerOf = ({ places }: Place) => places.find(({ parent }) => parent === document.body)?.child;

function placeOf(element: HTMLElement): Place {
  const places: Place['places'] = [];
  for (let child: Element = element; child.parentElement; child = child.parentElement) {
    const parent = child.parentElement;
    places.push({ parent, child, index: [...parent.children].indexOf(child) });
  }
  return { element, places };
}

function nextOf(visited: readonly Place[]): HTMLElement | undefined {
  for (const { element, places } of [...visited].reverse()) {
    if (isShown(element)) return element;
    const nearest = places.findIndex(({ parent }) => isShown(parent));
    const gone = places[nearest];
    // What lay over the page by itself was opened from somewhere.
    if (!gone || gone.parent === document.body) continue;
    const own = stopsIn(gone.child).indexOf(element);
    for (const near of [gone.parent.children[gone.index], gone.parent.children[gone.index - 1]]) {
      const stops = near ? stopsIn(near).filter(isShown) : [];
      if (stops.length > 0) return stops[own] ?? stops[0];
    }
    const around = places.slice(nearest).flatMap(({ parent }) => {
      const [first] = parent === document.body ? [] : stopsIn(parent).filter(isShown);
      return first ?? [];
    });
    if (around[0]) return around[0];
  }
  return undefined;
}

/** Where the keyboard can stop in an element, the element included. */
export const stopsIn = (element: Element): HTMLElement[] => [
  ...(element instanceof HTMLElement && element.matches(STOPS) ? [element] : []),
  ...element.querySelectorAll<HTMLElement>(STOPS),
];

const isShown = (element: Element) => element.isConnected && element.getClientRects().length > 0;
