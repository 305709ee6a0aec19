import type { ExcalidrawElement, ExcalidrawImperativeAPI } from '../scene/types';

/** The toolbar lies over this much of the board. */
const canvasOffsets = { left: 56 };

/** Moves the view until all of these are in it. */
export const showAll = (
  api: ExcalidrawImperativeAPI,
  elements: readonly ExcalidrawElement[],
  viewportZoomFactor: number,
) =>
  api.scrollToContent(elements, {
    fitToViewport: true,
    viewportZoomFactor,
    canvasOffsets,
    animate: true,
    duration: 240,
  });
