import { traducir } from '../../i18n';
import type { Board } from '../board/context';
import { convertToExcalidrawElements } from '../board/library';
import { showAll } from '../board/showAll';
import { boxAround } from '../controls/placeBar';
import { isText } from '../controls/selection';
import { fitText } from '../geometry/fitText';
import type { ExcalidrawElement } from '../scene/types';
import type { Skeleton } from './skeletons';
import { type CanvasTemplate, templateIdPrefix } from './templates';

/** Whole elements of short descriptions, with their texts as the faces of this page measure them. */
export async function elementsOf(
  skeletons: Skeleton[],
  { regenerateIds = false } = {},
): Promise<ExcalidrawElement[]> {
  await document.fonts?.ready.catch(() => {});
  const elements: ExcalidrawElement[] = convertToExcalidrawElements(skeletons, { regenerateIds });
  const byId = new Map(elements.map((one) => [one.id, one]));
  return elements.map((one) => {
    const container = isText(one) && one.containerId ? byId.get(one.containerId) : undefined;
    return isText(one) ? { ...one, ...fitText(one, container) } : one;
  });
}

/** Puts new elements into the scene and selects them. */
export function addToScene({ api, change }: Board, elements: readonly ExcalidrawElement[]) {
  const selected = elements.filter((one) => !isText(one) || !one.containerId);
  change({
    elements: [...api.getSceneElementsIncludingDeleted(), ...elements],
    appState: { selectedElementIds: Object.fromEntries(selected.map(({ id }) => [id, true])) },
  });
}

export const movedBy = (elements: readonly ExcalidrawElement[], x: number, y: number) =>
  elements.map((one) => ({ ...one, x: one.x + x, y: one.y + y }));

/** Into the middle of what the person looks at, and all of it in sight. */
export async function insertTemplate(board: Board, { id, crear }: CanvasTemplate): Promise<void> {
  const { api, container, toScene, notify } = board;
  try {
    const made = await elementsOf(crear(templateIdPrefix(id)));
    if (made.length === 0) return;
    const box = boxAround(made);
    const place = container.getBoundingClientRect();
    const centre = toScene(place.left + place.width / 2, place.top + place.height / 2);
    const elements = movedBy(
      made,
      centre.x - (box.left + box.right) / 2,
      centre.y - (box.top + box.bottom) / 2,
    );
    addToScene(board, elements);
    api.setActiveTool({ type: 'selection' });
    requestAnimationFrame(() => showAll(api, elements, 0.9));
  } catch (error) {
    console.error('[canvas plantilla]', error);
    notify('err', traducir('No se pudo insertar la plantilla.'));
  }
}
