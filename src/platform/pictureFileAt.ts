/**
 * The picture at an address, as a file. The page may show pictures from anywhere, but fetch from its own server alone,
 * so it is read as it is shown. Fails where its site doesn't let itself be read.
 */
export async function pictureFileAt(address: string): Promise<File> {
  const image = new Image();
  image.crossOrigin = 'anonymous';
  image.src = address;
  await image.decode();
  const canvas = document.createElement('canvas');
  canvas.width = image.naturalWidth;
  canvas.height = image.naturalHeight;
  canvas.getContext('2d')?.drawImage(image, 0, 0);
  const picture = await new Promise<Blob | null>((resolve) =>
    canvas.toBlob(resolve, 'image/webp', 0.95),
  );
  if (!picture) throw new Error('No picture');
  const { type } = picture;
  return new File([picture], type.replace('image/', 'imagen.'), { type });
}
