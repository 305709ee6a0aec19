import { enSuTurno } from '../../../backend/turns';
import { askWorker } from '../askWorker';

/** Each takes a whole core, and memory for all its pixels. */
const AT_ONCE = 3;
let asked = 0;

/** A picture as telephones take it, as every browser shows it; null where it can't be read. */
export function pictureAsJpeg(picture: ArrayBuffer): Promise<Blob | null> {
  asked += 1;
  return enSuTurno(`picture ${asked % AT_ONCE}`, async () => {
    const worker = new Worker(new URL('./heicWorker.ts', import.meta.url), { type: 'module' });
    return askWorker<Blob | null>(worker, picture, { handedOver: [picture] }).catch((error) => {
      console.warn('[files] picture:', error);
      return null;
    });
  });
}
