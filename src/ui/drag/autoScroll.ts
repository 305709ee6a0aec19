import { getCssZoom } from '../../platform/detect';

/** Scrolls what lies under a dragged thing while the pointer is near one of its edges. */
const EDGE = 56;
const LARGEST_STEP = 22;
/** A native drag that left the window sends no more positions. */
const NATIVE_LIFE_MS = 250;

export type Axis = 'x' | 'y';
type Position = { x: number; y: number };

let position: Position | null = null;
let positionAt = 0;
let frame = 0;
let following = false;
/** The only direction in which the drag under way may scroll. */
let onlyAxis: Axis | null = null;
let lastMove: PointerEvent | null = null;
const synthetic = new WeakSet<Event>();

/** For drags that follow the pointer instead of the browser's own. */
export function startPointerAutoScroll(axis: Axis | null = null): void {
  if (following) return;
  onlyAxis = axis;
  following = true;
  window.addEventListener('pointermove', onPointerMove, true);
}

export function stopAutoScroll(): void {
  position = null;
  cancelAnimationFrame(frame);
  frame = 0;
  following = false;
  onlyAxis = null;
  lastMove = null;
  window.removeEventListener('pointermove', onPointerMove, true);
}

export function autoScrollOnDragOver(event: Event): void {
  if (event instanceof MouseEvent) feed(event.clientX, event.clientY);
}

function onPointerMove(event: PointerEvent) {
  if (synthetic.has(event)) return;
  lastMove = event;
  feed(event.clientX, event.clientY);
}

function feed(x: number, y: number) {
  position = { x, y };
  positionAt = Date.now();
  frame ||= requestAnimationFrame(scrollFrame);
}

function scrollFrame() {
  frame = 0;
  if (!position) return;
  if (!following && Date.now() - positionAt > NATIVE_LIFE_MS) {
    position = null;
    return;
  }
  const under = document.elementFromPoint(position.x, position.y);
  const scrolledDown = scrollAlong('y', under, position);
  const scrolledAcross = scrollAlong('x', under, position);
  frame = requestAnimationFrame(scrollFrame);
  if (following && (scrolledDown || scrolledAcross)) repeatLastMove();
}

function scrollAlong(axis: Axis, under: Element | null, at: Position): boolean {
  if (onlyAxis && axis !== onlyAxis) return false;
  const found = autoScrollTarget(under, at, axis);
  if (!found) return false;
  const offset = axis === 'y' ? 'scrollTop' : 'scrollLeft';
  const before = found.element[offset];
  found.element[offset] = before + found.delta;
  return found.element[offset] !== before;
}

/** The step for a pointer this far inside an edge. */
export function autoScrollStep(distance: number): number {
  if (distance >= EDGE) return 0;
  if (distance <= 0) return LARGEST_STEP;
  return Math.ceil(LARGEST_STEP * (1 - distance / EDGE) ** 2);
}

/** The innermost container that can still scroll towards the edge the pointer is near. */
export function autoScrollTarget(
  under: Element | null,
  at: Position,
  axis: Axis,
): { element: Element; delta: number } | null {
  const page = document.scrollingElement;
  for (const element of chainFrom(under, page)) {
    if (!isScrollableAxis(element, axis)) continue;
    const { start, end, offset, largest } = measure(element, axis, page);
    const back = autoScrollStep(at[axis] - start);
    if (back > 0 && offset > 0) return { element, delta: -back };
    const forth = autoScrollStep(end - at[axis]);
    if (forth > 0 && offset < largest - 1) return { element, delta: forth };
  }
  return null;
}

function* chainFrom(under: Element | null, page: Element | null): Generator<Element> {
  let sawPage = false;
  for (let element = under; element; element = element.parentElement) {
    sawPage ||= element === page;
    yield element;
  }
  if (page && !sawPage) yield page;
}

export function isScrollableAxis(element: Element, axis: Axis): boolean {
  if (element === document.scrollingElement) return true;
  const style = getComputedStyle(element);
  const overflow = axis === 'y' ? style.overflowY : style.overflowX;
  if (!/^(auto|scroll|overlay)$/.test(overflow)) return false;
  return axis === 'y'
    ? element.scrollHeight - element.clientHeight > 1
    : element.scrollWidth - element.clientWidth > 1;
}

function measure(element: Element, axis: Axis, page: Element | null) {
  const isPage = element === page;
  const box = isPage
    ? { left: 0, top: 0, right: window.innerWidth, bottom: window.innerHeight }
    : element.getBoundingClientRect();
  // What sticks to an edge covers what scrolls: the edge that counts lies behind it.
  const { scrollPaddingTop, scrollPaddingLeft } = getComputedStyle(element);
  const covered = (padding: string) =>
    isPage ? 0 : (Number.parseFloat(padding) || 0) * getCssZoom();
  return axis === 'y'
    ? {
        start: box.top + covered(scrollPaddingTop),
        end: box.bottom,
        offset: element.scrollTop,
        largest: element.scrollHeight - element.clientHeight,
      }
    : {
        start: box.left + covered(scrollPaddingLeft),
        end: box.right,
        offset: element.scrollLeft,
        largest: element.scrollWidth - element.clientWidth,
      };
}

/** The content moved under a resting pointer: whoever drags must look again at what lies there. */
function repeatLastMove() {
  if (!lastMove) return;
  const last = lastMove;
  const init: PointerEventInit = {
    bubbles: true,
    cancelable: true,
    composed: true,
    clientX: last.clientX,
    clientY: last.clientY,
    screenX: last.screenX,
    screenY: last.screenY,
    pointerId: last.pointerId,
    pointerType: last.pointerType,
    isPrimary: last.isPrimary,
    button: -1,
    buttons: last.buttons,
    width: last.width,
    height: last.height,
    pressure: last.pressure,
    ctrlKey: last.ctrlKey,
    shiftKey: last.shiftKey,
    altKey: last.altKey,
    metaKey: last.metaKey,
  };
  const event =
    typeof PointerEvent === 'function'
      ? new PointerEvent('pointermove', init)
      : new MouseEvent('pointermove', init);
  synthetic.add(event);
  const target = last.target instanceof Node && last.target.isConnected ? last.target : null;
  (target ?? document.elementFromPoint(last.clientX, last.clientY) ?? document).dispatchEvent(
    event,
  );
}
