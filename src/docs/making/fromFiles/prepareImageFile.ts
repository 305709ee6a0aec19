const HEIC = /^image\/hei[cf]/i;
const HEIC_NAME = /\.hei[cf]$/i;
const QUALITY = 0.9;

/**
 * An image as every browser shows it. Photographs of some phones are shown only by the browsers of their
 * maker, which can also turn them into another format; elsewhere they stay as they are.
 */
export async function prepareImageFile(file: File): Promise<File> {
  if (!HEIC.test(file.type) && !HEIC_NAME.test(file.name)) return file;
  const picture = await createImageBitmap(file).catch(() => null);
  if (!picture) return file;
  const canvas = new OffscreenCanvas(picture.width, picture.height);
  canvas.getContext('2d')?.drawImage(picture, 0, 0);
  picture.close();
  const type = 'image/jpeg';
  const image = await canvas.convertToBlob({ type, quality: QUALITY });
  return new File([image], file.name.replace(HEIC_NAME, '.jpg'), { type });
}
