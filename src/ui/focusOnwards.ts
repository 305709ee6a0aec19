import { isTextEntry } from './textEntry';

/** What the keyboard can be in, apart from fields. Enter, Space or a letter does something there. */
const STOPS =
  'a[href], button:not(:disabled), [contenteditable="true"], [tabindex="0"], input[type="checkbox"]:not(:disabled)';
/** Whoever ticks off a task finds its button switched off. */
const BUTTONS = 'a[href], button, [tabindex="0"], input[type="checkbox"]';

interface Place {
  element: HTMLElement;
  /** By this it is known again in the next row. */
  act: string;
  /** Its place in what holds it, and the places of that, the nearest first. */
  places: Level[];
}

interface Level {
  parent: Element;
  child: Element;
  look: string;
  index: number;
}

/** A menu, and the question that it asks, lie between a row and its end. */
const MOST = 8;

/** Where the keyboard rests, because what had it has gone. */
let rest: HTMLElement | null = null;

/** What had the keyboard has gone, and the person hasn't taken it elsewhere since. */
export const isFocusLost = (): boolean => {
  const now = document.activeElement;
  return now === null || now === rest || now.matches('body, [hidden] *');
};

/**
 * For whoever works by the keyboard: what has the focus may go away, such as a task that is done or a
 * recap that a colleague deletes. Then the same button of the next row has it. Nobody can know what other
 * buttons do, and whoever is writing types on: so else it rests on what is around, where no key does
 * anything and from where Tab goes on. Returns the function that ends it.
 */
export function keepFocusGoing(): () => void {
  const visited: Place[] = [];
  let isByKeyboard = false;
  const goOn = () => {
    const isLost = document.activeElement === document.body || document.activeElement === null;
    if (isByKeyboard && isLost) focusNext(visited);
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
      // Where it rests may go away, too, but nobody comes back to it.
      if (target !== rest) visited.push(place);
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
  const places: Level[] = [];
  for (let child: Element = element; child.parentElement; child = child.parentElement) {
    const parent = child.parentElement;
    places.push({ parent, child, look: lookOf(child), index: [...parent.children].indexOf(child) });
  }
  return { element, act: actOf(element), places };
}

/** The rows of a list have it in common. */
const lookOf = (element: Element) => `${element.tagName} ${element.getAttribute('class')}`;

/** Behind the colon stands which row it belongs to. */
const actOf = (element: Element) =>
  `${lookOf(element)} ${element.getAttribute('aria-label')?.split(':', 1)}`;

function focusNext(visited: readonly Place[]) {
  const last = visited.at(-1);
  const wasWriting = last !== undefined && isTextEntry(last.element);
  for (const place of [...visited].reverse()) {
    if (isShown(place.element)) {
      if (place === last || !wasWriting) return place.element.focus();
      return restOn(place.element);
    }
    const gone = place.places.find(({ parent }) => isShown(parent));
    // What lay over the page by itself was opened from somewhere.
    if (!gone || gone.parent === document.body) continue;
    const next = wasWriting ? undefined : sameInNextRow(place, gone);
    return next ? next.focus() : restOn(gone.parent);
  }
}

function sameInNextRow({ element, act }: Place, { parent, child, look, index }: Level) {
  const own = buttonsIn(child).indexOf(element);
  for (const row of [parent.children[index], parent.children[index - 1]]) {
    const same = row && lookOf(row) === look ? buttonsIn(row)[own] : undefined;
    if (same && actOf(same) === act && same.matches(STOPS) && isShown(same)) return same;
  }
  return undefined;
}

const buttonsIn = (row: Element) => [
  ...(row.matches(BUTTONS) ? [row as HTMLElement] : []),
  ...row.querySelectorAll<HTMLElement>(BUTTONS),
];

/** Puts the keyboard where no key presses anything: there, or around. */
export function restOn(within: Element): void {
  let frame = within;
  for (let stop = frame.closest(STOPS); stop?.parentElement; stop = frame.closest(STOPS)) {
    frame = stop.parentElement;
  }
  if (!(frame instanceof HTMLElement) || frame === document.body) return;
  rest = frame;
  const own = ['data-rest', ...(frame.hasAttribute('tabindex') ? [] : ['tabindex'])];
  for (const name of own) frame.setAttribute(name, '-1');
  const leave = () => {
    for (const name of own) frame.removeAttribute(name);
  };
  frame.addEventListener('blur', leave, { once: true });
  frame.focus({ preventScroll: true });
}

/** Where the keyboard can stop in an element, the element included. */
export const stopsIn = (element: Element): HTMLElement[] => [
  ...(element instanceof HTMLElement && element.matches(STOPS) ? [element] : []),
  ...element.querySelectorAll<HTMLElement>(STOPS),
];

const isShown = (element: Element) => element.isConnected && element.getClientRects().length > 0;
