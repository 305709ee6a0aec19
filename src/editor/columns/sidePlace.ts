import type { Node } from 'prosemirror-model';
import type { EditorView } from 'prosemirror-view';

export interface SidePlace {
  /** A column, or a block that stands in none. */
  id: string;
  pos: number;
  side: 'left' | 'right';
}

/** How much of a block's width, at each of its sides, puts another block beside it. */
const EDGE = 0.12;

/** What is led straight down from its grip moves, and stands beside nothing: hands aren't exact. */
const STRAIGHT = 20;
let beganAt = Number.NEGATIVE_INFINITY;

/** Knows from then on where each drag begins. Answers how to end that. */
export function followDragStarts(): () => void {
  const note = ({ clientX }: DragEvent) => {
    beganAt = clientX;
  };
  document.addEventListener('dragstart', note, true);
  return () => document.removeEventListener('dragstart', note, true);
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
  if (Math.abs(clientX - beganAt) <= STRAIGHT) return null;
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
  const { left, width } = element.getBoundingClientRect();
  // Left of the text are the grips.
  if (x < left) return null;
  if (x < left + width * EDGE) return 'left';
  return x > left + width * (1 - EDGE) ? 'right' : null;
}
