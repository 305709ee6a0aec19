import { processHandwritten } from '../../../backend/calls/canvases';
import { resizeImageToDataUrl } from '../../../platform/resizeImage';
import { archivoDe, type Captura } from './captura';

export interface TextoLeido {
  titulo: string;
  texto: string;
}

const LONGEST_SIDE = 1600;
const QUALITY = 0.8;

/** What is written in a screenshot; null when nobody could read it. */
export async function leerTexto(
  captura: Captura,
  workspaceId: string,
  token: string | null,
): Promise<TextoLeido | null> {
  try {
    const shrunk = await resizeImageToDataUrl(archivoDe(captura), LONGEST_SIDE, QUALITY);
    const [, type = 'image/png', body = captura.png] =
      /^data:([^;,]+);base64,(.+)$/.exec(shrunk ?? '') ?? [];
    const read = await processHandwritten(workspaceId, body, type, 'captura', token);
    return 'texto' in read ? { titulo: read.titulo, texto: read.texto.trim() } : null;
  } catch {
    return null;
  }
}
