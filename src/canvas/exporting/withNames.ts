import { lookUpCard } from '../cards/lookUpCard';
import { referenceOf } from '../scene/references';
import type { ExcalidrawElement } from '../scene/types';
import { elementsOf } from '../templates/insertTemplate';
import { shapeWithLabel } from '../templates/skeletons';

/** Letters of a name that fit into a card. */
const MOST = 60;

/**
 * A board for where the page doesn't draw its cards: each is a box with the item's name there. The component would
 * write an address into it that leads nowhere.
 */
export async function withNames(
  elements: readonly ExcalidrawElement[],
  workspaceId?: string,
): Promise<ExcalidrawElement[]> {
  const all = elements.map(async (one) => {
    const ref = referenceOf(one);
    if (!ref) return [one];
    const { name } = lookUpCard(ref, workspaceId);
    const words = name.length > MOST ? `${name.slice(0, MOST)}…` : name;
    const { id, x, y, width, height, angle, frameId, groupIds } = one;
    const size = Math.abs(width) / 16;
    const box = shapeWithLabel('rectangle', id, [x, y, width, height], words, 'gris', size);
    return (await elementsOf([box])).map((part) => ({ ...part, angle, frameId, groupIds }));
  });
  return (await Promise.all(all)).flat();
}
