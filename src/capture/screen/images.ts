/** A screenshot comes as a data URL, or as base64 that doesn't say which kind of image it is. */
export function cargarImagenBase64(image: string): Promise<HTMLImageElement> {
  if (image.startsWith('data:')) return load(image);
  return load(`data:image/jpeg;base64,${image}`).catch(() =>
    load(`data:image/png;base64,${image}`),
  );
}

export const cargarImagenOVacio = (image: string): Promise<HTMLImageElement | null> =>
  cargarImagenBase64(image).catch(() => null);

function load(address: string): Promise<HTMLImageElement> {
  return new Promise((resolve, reject) => {
    const image = new Image();
    image.onload = () => resolve(image);
    image.onerror = () => reject(new Error('La imagen no se pudo leer.'));
    image.src = address;
  });
}
