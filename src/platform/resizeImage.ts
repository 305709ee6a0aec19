/**
 * The image as the data address of a JPEG whose longer side has at most so many pixels. One that
 * can't be drawn stays as it is; null when the file can't even be read.
 */
export async function resizeImageToDataUrl(
  file: Blob,
  longestSide = 1280,
  quality = 0.85,
): Promise<string | null> {
  try {
    const image = await createImageBitmap(file);
    const scale = Math.min(1, longestSide / Math.max(image.width, image.height));
    const canvas = document.createElement('canvas');
    canvas.width = Math.round(image.width * scale);
    canvas.height = Math.round(image.height * scale);
    const context = canvas.getContext('2d');
    if (!context) throw new Error('No canvas');
    // A JPEG has no transparency, and would be black there.
    context.fillStyle = 'white';
    context.fillRect(0, 0, canvas.width, canvas.height);
    context.drawImage(image, 0, 0, canvas.width, canvas.height);
    image.close();
    return canvas.toDataURL('image/jpeg', quality);
  } catch {
    return readAsDataUrl(file);
  }
}

/** Null when the file can't be read. */
export function readAsDataUrl(file: Blob): Promise<string | null> {
  return new Promise((resolve) => {
    const reader = new FileReader();
    reader.onload = () => resolve(String(reader.result));
    reader.onerror = () => resolve(null);
    reader.readAsDataURL(file);
  });
}
