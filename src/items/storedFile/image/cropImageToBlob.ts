import type { CropRect } from '../../../records/storage';
import { fittedSize, pixelsOf } from './cropRect';

/** The part of a picture as a JPEG, upright as it was seen. */
export async function cropImageToBlob(
  src: string | null | undefined,
  crop: CropRect | null | undefined,
  { maxDim = 2400, quality = 0.9 } = {},
): Promise<Blob> {
  if (!src || !crop) throw new Error('cropImageToBlob: missing src or crop');
  const response = await fetch(src, { mode: 'cors' });
  if (!response.ok) throw new Error(`cropImageToBlob: fetch failed ${response.status}`);
  // Cut by the canvas: the bitmap itself would be cut before the telephone's rotation is applied.
  const bitmap = await createImageBitmap(await response.blob());
  const { sx, sy, sw, sh } = pixelsOf(crop, bitmap.width, bitmap.height);
  const canvas = document.createElement('canvas');
  [canvas.width, canvas.height] = fittedSize(sw, sh, maxDim);
  const context = canvas.getContext('2d');
  if (context) {
    context.fillStyle = '#fff';
    context.fillRect(0, 0, canvas.width, canvas.height);
    context.drawImage(bitmap, sx, sy, sw, sh, 0, 0, canvas.width, canvas.height);
  }
  bitmap.close();
  const blob = await new Promise<Blob | null>((tell) => canvas.toBlob(tell, 'image/jpeg', quality));
  if (!blob) throw new Error('cropImageToBlob: toBlob returned null');
  return blob;
}
