import { askWorker } from '../askWorker';

/** A picture as telephones take it, as every browser shows it; null where it can't be read. */
export async function pictureAsJpeg(picture: ArrayBuffer): Promise<Blob | null> {
  const worker = new Worker(new URL('./heicWorker.ts', import.meta.url), { type: 'module' });
  return askWorker<Blob | null>(worker, picture, [picture]).catch((error) => {
    console.warn('[files] picture:', error);
    return null;
  });
}
