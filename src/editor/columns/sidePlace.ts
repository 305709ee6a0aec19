import type { Node } from 'prosemirror-model';
import type { EditorView } from 'prosemirror-view';

export interface SidePlace {
  /** A column, or a block that stands in none. */
  id: string;
  pos: number;
  side: 'left' | 'right';
}

/** How much of a block's width, at its right side, puts another block beside it. */
const RIGHT_EDGE = 0.12;

/**
 * At the left lines begin, and there one aims to move another one between them. Only who rests right at the edge for so
 * many milliseconds wants two columns.
 */
const LEFT_EDGE = 24;
const REST = 600;
/** A hand that rests still trembles. */
const TREMBLE = 4;

/** What is led straight down from its grip moves, and stands beside nothing: hands aren't exact. */
const STRAIGHT = 20;

/** The drag that is under way. */
const drag = { beganAt: -Infinity, x: Infinity, y: 0, since: 0, isResting: false };

/** Knows from then on where each drag begins and rests. Answers how to end that. */
export function followDrags(): () => void {
  const following = new AbortController();
  const options = { capture: true, signal: following.signal };
  const begin = ({ clientX }: DragEvent) => {
    Object.assign(drag, { beganAt: clientX, x: Infinity });
  };
  // Browsers tell of it again and again, also while nothing moves.
  const follow = ({ clientX: x, clientY: y, timeStamp }: DragEvent) => {
    const isMoving = Math.hypot(x - drag.x, y - drag.y) > TREMBLE;
    if (isMoving) Object.assign(drag, { x, y, since: timeStamp });
    drag.isResting = timeStamp - drag.since >= REST;
  };
  document.addEventListener('dragstart', begin, options);
  document.addEventListener('dragover', follow, options);
  return () => following.abort();
}

/** On a telephone columns lie one below the other. */
const isStacked = () => window.matchMedia('(max-width: 640px)').matches;

/**
 * The block or column beside which a dragged block would stand, when the pointer is at its side. Only whole
 * blocks can stand beside another.
 */
export function sidePlaceAt(
  view: EditorView,
  { clientX, clientY }: Pick<DragEvent, 'clientX' | 'clientY'>,
): SidePlace | null {
  const dragged = view.dragging?.slice;
  if (!dragged || dragged.openStart > 0 || isStacked()) return null;
  if (Math.abs(clientX - drag.beganAt) <= STRAIGHT) return null;
  const over = view.posAtCoords({ left: clientX, top: clientY });
  if (!over) return null;
  const $over = view.state.doc.resolve(Math.max(over.pos, over.inside + 1));
  for (let depth = 1; depth <= $over.depth; depth++) {
    const node = $over.node(depth);
    if (!standsAlone(node)) continue;
    const pos = $over.before(depth);
    const side = sideOf(view.nodeDOM(pos), clientX);
    return side && { id: node.attrs.id, pos, side };
  }
  return null;
}

/** From the outside in, these come first: the blocks of the text itself, and the columns in it. */
const standsAlone = ({ type }: Node) => type.name === 'blockContainer' || type.name === 'column';

function sideOf(element: globalThis.Node | null, x: number): SidePlace['side'] | null {
  if (!(element instanceof Element)) return null;
  const { left, right, width } = element.getBoundingClientRect();
  if (x > right - width * RIGHT_EDGE) return 'right';
  // Left of the text are the grips.
  return drag.isResting && x >= left && x < left + LEFT_EDGE ? 'left' : null;
}
