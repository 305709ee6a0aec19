import type { CropRect } from '../../../records/storage';

/** No side gets shorter. */
const LEAST = 0.05;

/** What a new box begins with. */
export const FIRST_CROP: CropRect = { x: 0.08, y: 0.08, w: 0.84, h: 0.84 };

export const HANDLES = ['nw', 'ne', 'sw', 'se'] as const;
/** A corner, or the whole rectangle. */
export type Grip = (typeof HANDLES)[number] | 'move';

const clamp = (value: number, least: number, most: number) =>
  Math.min(Math.max(value, least), most);

/** A rectangle after one of its corners, or all of it, went so far from where it was. */
export function draggedCrop(
  { x, y, w, h }: CropRect,
  grip: Grip,
  dx: number,
  dy: number,
): CropRect {
  if (grip === 'move') return { x: clamp(x + dx, 0, 1 - w), y: clamp(y + dy, 0, 1 - h), w, h };
  let [left, top, right, bottom] = [x, y, x + w, y + h];
  if (grip.includes('w')) left = clamp(x + dx, 0, right - LEAST);
  else right = clamp(right + dx, left + LEAST, 1);
  if (grip.includes('n')) top = clamp(y + dy, 0, bottom - LEAST);
  else bottom = clamp(bottom + dy, top + LEAST, 1);
  return { x: left, y: top, w: right - left, h: bottom - top };
}

const rounded = (value: number) => Math.round(value * 10_000) / 10_000;

/** As it is stored. Rounding both a corner and its side up would lead out of the picture. */
export function storedCrop({ x, y, w, h }: CropRect): CropRect {
  const [left, top] = [rounded(x), rounded(y)];
  return { x: left, y: top, w: rounded(Math.min(w, 1 - left)), h: rounded(Math.min(h, 1 - top)) };
}

export const cutsAnything = ({ x, y, w, h }: CropRect): boolean =>
  w > 0 && h > 0 && (w < 0.999 || h < 0.999 || x > 0.001 || y > 0.001);

/** The rectangle in the pixels of a picture. */
export function pixelsOf({ x, y, w, h }: CropRect, width: number, height: number) {
  const sx = Math.max(0, Math.round(x * width));
  const sy = Math.max(0, Math.round(y * height));
  const sw = Math.max(1, Math.min(width - sx, Math.round(w * width)));
  const sh = Math.max(1, Math.min(height - sy, Math.round(h * height)));
  return { sx, sy, sw, sh };
}

/** A size that fits into a square. */
export function fittedSize(width: number, height: number, most: number): [number, number] {
  const scale = Math.min(1, most / Math.max(width, height));
  return [Math.max(1, Math.round(width * scale)), Math.max(1, Math.round(height * scale))];
}
