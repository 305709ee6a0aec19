import { pictureAsJpeg } from '../storedFile/image/pictureAsJpeg';
import { needsImageConversion } from '../storedFile/kinds';

/** An image as every browser shows it. One that can't be read stays as it is. */
export async function prepareImageFile(file: File): Promise<File> {
  if (!needsImageConversion({ mime_type: file.type, file_name: file.name })) return file;
  const image = await pictureAsJpeg(await file.arrayBuffer());
  const name = file.name.replace(/\.hei[cf]$/i, '.jpg');
  return image ? new File([image], name, { type: image.type }) : file;
}
