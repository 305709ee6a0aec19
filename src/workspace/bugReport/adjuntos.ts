import { traducir } from '../../i18n';
import { readAsDataUrl, resizeImageToDataUrl } from '../../platform/resizeImage';

export const MAX_ADJUNTOS = 4;
const LONGEST_SIDE = 1600;
const QUALITY = 0.82;

export interface Adjunto {
  name: string;
  dataUrl: string;
}

interface Leidos {
  adjuntos: Adjunto[];
  /** About the last file that couldn't be taken. */
  error: string | null;
}

/** Makes attachments of files. What finds no place is left out silently, unless there is none at all. */
export async function leerAdjuntos(files: readonly File[], libres: number): Promise<Leidos> {
  if (libres <= 0) {
    const error = traducir('Máximo {n} adjuntos.').replace('{n}', String(MAX_ADJUNTOS));
    return { adjuntos: [], error };
  }
  const leidos: Leidos = { adjuntos: [], error: null };
  for (const file of files.slice(0, libres)) {
    const isImage = file.type.startsWith('image/');
    if (!isImage && file.type !== 'text/plain') {
      leidos.error = traducir('Sólo imágenes o archivos de texto.');
      continue;
    }
    const adjunto = await (isImage ? imagen(file) : texto(file));
    if (adjunto) leidos.adjuntos.push(adjunto);
    else leidos.error = traducir('No se pudo leer un archivo.');
  }
  return leidos;
}

async function imagen(file: File): Promise<Adjunto | null> {
  const dataUrl = await resizeImageToDataUrl(file, LONGEST_SIDE, QUALITY);
  if (!dataUrl) return null;
  if (!file.name) return { name: 'captura.jpg', dataUrl };
  // What the browser can't draw stays the file that it was.
  const isJpeg = dataUrl.startsWith('data:image/jpeg');
  return { name: isJpeg ? `${file.name.replace(/\.[^.]*$/, '')}.jpg` : file.name, dataUrl };
}

async function texto(file: File): Promise<Adjunto | null> {
  const dataUrl = await readAsDataUrl(file);
  return dataUrl === null ? null : { name: file.name || 'adjunto.txt', dataUrl };
}
