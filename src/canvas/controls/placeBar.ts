import { between } from '../../records/between';
import type { Board } from '../board/context';
import type { ExcalidrawElement } from '../scene/types';

const [GAP, EDGE] = [50, 8];
/** The toolbar stands at the left. */
const LEFT = 58;
/** Further down a list has more room above the bar. */
const OPENS_ABOVE = 420;

export interface Box {
  left: number;
  top: number;
  right: number;
  bottom: number;
}

/** Around elements, in the scene's own units. */
export const boxAround = (elements: readonly ExcalidrawElement[]): Box => ({
  left: Math.min(...elements.map(({ x }) => x)),
  top: Math.min(...elements.map(({ y }) => y)),
  right: Math.max(...elements.map(({ x, width }) => x + Math.abs(width))),
  bottom: Math.max(...elements.map(({ y, height }) => y + Math.abs(height))),
});

/** Over what is selected, or below it where there is no room. */
export function placeBar(
  bar: HTMLElement,
  { width, height }: { width: number; height: number },
  { onPage, toContainer }: Pick<Board, 'onPage' | 'toContainer'>,
  elements: readonly ExcalidrawElement[],
) {
  const box = boxAround(elements);
  const start = toContainer(box.left, box.top);
  const end = toContainer(box.right, box.bottom);
  const place = onPage();
  // Where there is no room beside the toolbar it goes over that.
  const least = Math.min(width / 2 + LEFT, place.width / 2);
  const x = between((start.x + end.x) / 2, least, place.width - width / 2 - EDGE);
  const above = start.y - height - GAP;
  const y = between(above < EDGE ? end.y + GAP : above, EDGE, place.height - height - EDGE);
  const [left, top] = [Math.round(place.left + x - width / 2), Math.round(place.top + y)];
  // Nothing is laid out anew for this.
  bar.style.transform = `translate(${left}px, ${top}px)`;
  bar.dataset.opens = top > OPENS_ABOVE ? 'above' : 'below';
}
