export const MAX_SCALE = 8;
export const STEP = 1.6;
/** Left free around the fitted image. */
export const FRAME = 16;
const MIN_SCALE = 0.05;

export interface Dimensions {
  width: number;
  height: number;
}

/** The scale at which the whole image is seen, never above its own size. */
export function fitScale(image: Dimensions | null, view: Dimensions | null): number {
  if (!image || !view) return 1;
  const across = (view.width - 2 * FRAME) / image.width;
  const down = (view.height - 2 * FRAME) / image.height;
  return Math.max(MIN_SCALE, Math.min(1, across, down));
}

/** A chosen scale; "fit" follows the size of the window. */
export type Zoom = number | 'fit';

export function chooseZoom(wanted: number, fit: number): Zoom {
  return wanted <= fit + 0.001 ? 'fit' : Math.min(wanted, MAX_SCALE);
}

export const scaleOf = (zoom: Zoom, fit: number) =>
  zoom === 'fit' ? fit : Math.min(MAX_SCALE, Math.max(fit, zoom));
