import { useEffect, useEffectEvent } from 'react';
import { boxAround } from '../controls/placeBar';
import { anchorConnectorEnds } from '../geometry/anchoring';
import { heightOfCard, isReference } from '../scene/references';
import type { ExcalidrawElement } from '../scene/types';
import { useBoard } from './context';
import { CaptureUpdateAction, mutateElement, newElementWith } from './library';

const LEAST_MARQUEE = 4;

/** What is put right after each press: connectors, cards, and what a marquee only touched. */
export function useUpkeep() {
  const { api, canEdit, change, toScene } = useBoard();

  const anchor = useEffectEvent(() => {
    const ends = anchorConnectorEnds(api.getSceneElements());
    for (const element of api.getSceneElements()) {
      const wanted = ends.get(element.id);
      if (wanted) mutateElement(element as never, wanted as never);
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
    const stops = [
      api.onPointerDown(({ type }, state) => {
        const isMarquee = type === 'selection' && !state.hit.element;
        from = isMarquee ? { x: state.origin.x, y: state.origin.y } : null;
      }),
      api.onPointerUp((_tool, _state, { clientX, clientY }) => {
        const begun = from;
        from = null;
        requestAnimationFrame(() => {
          if (begun) extendMarquee(begun, toScene(clientX, clientY));
          anchor();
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
  }, [api, canEdit, toScene]);
}

type Point = { x: number; y: number };
