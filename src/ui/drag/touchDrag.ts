import { getCssZoom } from '../../platform/detect';
import { LAYERS } from '../layers';
import { startPointerAutoScroll } from './autoScroll';
import { followPress, letTouchesDrag, type Point } from './pointerDrag';

/**
 * Browsers drag by mouse alone, or in their own ways by touch. In this area a finger that is held drags,
 * too: what lies under it hears the same events as from a mouse. Held and lifted, it opens the menu.
 * It is given to the area as its `ref`.
 */
export function dragByTouch(area: HTMLElement | null): (() => void) | undefined {
  if (!area) return;
  const listening = new AbortController();
  const options = { capture: true, signal: listening.signal };
  let abandon = () => {};
  let isTouched = false;

  const onPress = (press: PointerEvent) => {
    isTouched = press.pointerType === 'touch';
    const dragged = isTouched && press.isPrimary ? draggableAt(press.target) : null;
    if (dragged) abandon = follow(press, dragged);
  };
  /** The browser's own drag and menu would take the finger away from this one. */
  const keepOff = (event: Event) => {
    if (!isTouched || !event.isTrusted || !draggableAt(event.target)) return;
    event.preventDefault();
    event.stopPropagation();
  };
  area.addEventListener('pointerdown', onPress, options);
  area.addEventListener('dragstart', keepOff, options);
  area.addEventListener('contextmenu', keepOff, options);
  const stopAsking = letTouchesDrag(area);
  return () => {
    listening.abort();
    stopAsking();
    abandon();
  };
}

function draggableAt(target: EventTarget | null): HTMLElement | null {
  if (!(target instanceof Element) || target.closest('input, textarea')) return null;
  return target.closest<HTMLElement>('[draggable="true"]');
}

function follow(press: PointerEvent, dragged: HTMLElement): () => void {
  const transfer = new DataTransfer();
  let over: Element | null = null;
  let isTaken = false;
  let picture: Picture | null = null;
  let last: Point = { x: press.clientX, y: press.clientY };

  /** Whether somebody prevented what browsers do by themselves, which is how a drop is accepted. */
  const tell = (type: string, target: Element, relatedTarget: Element | null = null) =>
    !target.dispatchEvent(
      new DragEvent(type, {
        bubbles: true,
        cancelable: true,
        composed: true,
        dataTransfer: transfer,
        clientX: last.x,
        clientY: last.y,
        relatedTarget,
      }),
    );

  return followPress(press, {
    onHeld({ x, y }) {
      const place = { clientX: x, clientY: y, button: 2 };
      dragged.dispatchEvent(
        new MouseEvent('contextmenu', { bubbles: true, cancelable: true, ...place }),
      );
    },
    onStart() {
      tell('dragstart', dragged);
      picture = pictureOf(dragged, last);
      startPointerAutoScroll();
    },
    onMove(at) {
      last = at;
      picture?.move(at);
      const under = document.elementFromPoint(at.x, at.y);
      if (under !== over) {
        if (under) tell('dragenter', under, over);
        if (over) tell('dragleave', over, under);
        over = under;
      }
      isTaken = over !== null && tell('dragover', over);
    },
    onEnd() {
      picture?.remove();
      // A drop is told first, as browsers do.
      queueMicrotask(() => tell('dragend', dragged));
    },
    onDrop() {
      if (over) tell(isTaken ? 'drop' : 'dragleave', over);
    },
  });
}

interface Picture {
  move: (at: Point) => void;
  remove: () => void;
}

const WIDEST = 280;

/** Rows have no ground of their own. */
const LIFTED = {
  zIndex: String(LAYERS.dragLabel),
  borderRadius: 'var(--radius-m)',
  backgroundColor: 'var(--bg-floating)',
  boxShadow: 'var(--shadow-l)',
  opacity: '0.94',
};

/** What is dragged, as it looks, under the finger. */
function pictureOf(dragged: HTMLElement, from: Point): Picture {
  const zoom = getCssZoom();
  const box = dragged.getBoundingClientRect();
  const width = Math.min(box.width / zoom, WIDEST);
  const left = Math.min((from.x - box.left) / zoom, width / 2);
  const top = (from.y - box.top) / zoom;
  const copy = dragged.cloneNode(true) as HTMLElement;
  copy.inert = true;
  copy.removeAttribute('data-task-id');
  const place = { position: 'fixed', left: '0', top: '0', margin: '0', width: `${width}px` };
  Object.assign(copy.style, place, LIFTED);
  document.body.append(copy);
  const move = ({ x, y }: Point) => {
    copy.style.transform = `translate(${x / zoom - left}px, ${y / zoom - top}px) rotate(2deg)`;
  };
  move(from);
  return { move, remove: () => copy.remove() };
}
