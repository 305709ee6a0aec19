import { useEffect, useEffectEvent } from 'react';
import { boxAround } from '../controls/placeBar';
import { anchorConnectorEnds, type DroppedEnds } from '../geometry/anchoring';
import { heightOfCard, isReference } from '../scene/references';
import type { ExcalidrawElement } from '../scene/types';
import { useBoard } from './context';
import { CaptureUpdateAction, mutateElement, newElementWith } from './library';

const LEAST_MARQUEE = 4;

/** What is put right after each press: connectors, cards, and what a marquee only touched. */
export function useUpkeep() {
  const { api, canEdit, change, container, toScene } = useBoard();

  const anchor = useEffectEvent((dropped?: DroppedEnds | null) => {
    const ends = anchorConnectorEnds(api.getSceneElements(), dropped);
    for (const element of api.getSceneElements()) {
      const wanted = ends.get(element.id);
      if (!wanted) continue;
      mutateElement(element as never, wanted as never);
      for (const binding of [wanted.startBinding, wanted.endBinding]) {
        if (binding) noteBound(api.getSceneElements(), binding.elementId, element.id);
      }
    }
  });
  const keepShapeOfCards = useEffectEvent(() => {
    const isOff = (one: ExcalidrawElement) =>
      !one.isDeleted && isReference(one) && Math.abs(one.height - heightOfCard(one)) > 0.5;
    const elements = api.getSceneElementsIncludingDeleted();
    if (!elements.some(isOff)) return;
    change({
      elements: elements.map((one) =>
        isOff(one) ? newElementWith(one, { height: heightOfCard(one) }) : one,
      ),
      capture: CaptureUpdateAction.NEVER,
    });
  });
  const extendMarquee = useEffectEvent((from: Point, to: Point) => {
    const [left, right] = [from.x, to.x].sort((a, b) => a - b) as [number, number];
    const [top, bottom] = [from.y, to.y].sort((a, b) => a - b) as [number, number];
    if (right - left < LEAST_MARQUEE && bottom - top < LEAST_MARQUEE) return;
    const { selectedElementIds } = api.getAppState();
    const touched = api.getSceneElements().filter((one) => {
      if ('containerId' in one && one.containerId) return false;
      const box = boxAround([one]);
      return box.left < right && box.right > left && box.top < bottom && box.bottom > top;
    });
    if (touched.every(({ id }) => selectedElementIds[id])) return;
    const more = Object.fromEntries(touched.map(({ id }) => [id, true as const]));
    change({
      appState: { selectedElementIds: { ...selectedElementIds, ...more } },
      capture: CaptureUpdateAction.NEVER,
    });
  });

  useEffect(() => {
    if (!canEdit) return;
    let from: Point | null = null;
    let origin: Point = { x: 0, y: 0 };
    let dropped: DroppedEnds | null = null;
    // Afterwards the component doesn't know any more which end that was.
    const onRelease = ({ clientX, clientY, ctrlKey, metaKey }: PointerEvent) => {
      dropped = null;
      const { newElement, selectedLinearElement: line } = api.getAppState();
      const at = toScene(clientX, clientY);
      // With that key, people say that an end is to stay free.
      if (ctrlKey || metaKey) return;
      if (newElement?.type === 'arrow') dropped = { id: newElement.id, start: origin, end: at };
      else if (line?.isDragging && line.pointerDownState.lastClickedIsEndPoint) {
        const isStart = line.pointerDownState.lastClickedPoint === 0;
        dropped = { id: line.elementId, [isStart ? 'start' : 'end']: at };
      }
    };
    container.addEventListener('pointerup', onRelease, true);
    const stops = [
      () => container.removeEventListener('pointerup', onRelease, true),
      api.onPointerDown(({ type }, state) => {
        origin = { x: state.origin.x, y: state.origin.y };
        const isMarquee = type === 'selection' && !state.hit.element;
        from = isMarquee ? origin : null;
      }),
      api.onPointerUp((_tool, _state, { clientX, clientY }) => {
        const begun = from;
        from = null;
        requestAnimationFrame(() => {
          if (begun) extendMarquee(begun, toScene(clientX, clientY));
          anchor(dropped);
          dropped = null;
          keepShapeOfCards();
        });
      }),
      api.onChange((_elements, { selectedElementsAreBeingDragged }) => {
        if (selectedElementsAreBeingDragged) anchor();
      }),
    ];
    return () => {
      for (const stop of stops) stop();
    };
  }, [api, canEdit, container, toScene]);
}

/** A shape knows its connectors, and takes them along when it moves. */
function noteBound(elements: readonly ExcalidrawElement[], id: string, connector: string) {
  const shape = elements.find((one) => one.id === id);
  if (!shape || shape.boundElements?.some((one) => one.id === connector)) return;
  const boundElements = [...(shape.boundElements ?? []), { id: connector, type: 'arrow' as const }];
  mutateElement(shape as never, { boundElements } as never);
}

type Point = { x: number; y: number };
