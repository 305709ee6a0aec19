import type { RowId } from '../../backend/events';
import { changeShots, readShots, type ShotData, type ShotMeta } from './shotDatabase';

/**
 * The screenshots that were described during recordings, kept on this device alone. Nothing ever fails
 * for want of them.
 */

export const MAX_CACHE_BYTES = 500 * 1024 * 1024;
export const MAX_SHOT_AGE_MS = 7 * 24 * 60 * 60 * 1000;

export const claveDeCaptura = (recapId: RowId, seconds: unknown): string =>
  `${recapId}:${Number(seconds) || 0}`;

/** As a data URL. */
export async function leerCapturaGuardada(recapId: RowId, seconds: number): Promise<string | null> {
  const shot = await readShots<ShotData | undefined>('data', (store) =>
    store.get(claveDeCaptura(recapId, seconds)),
  ).catch(() => undefined);
  return shot ? `data:image/jpeg;base64,${shot.b64}` : null;
}

export async function usoDeCacheDeCapturas() {
  const shots = await readShots<ShotMeta[]>('meta', (store) => store.getAll()).catch(() => []);
  const bytes = shots.reduce((sum, { size }) => sum + size, 0);
  return { bytes, count: shots.length, maxBytes: MAX_CACHE_BYTES };
}

export const vaciarCacheDeCapturas = (): Promise<void> =>
  changeShots((meta, data) => {
    meta.clear();
    data.clear();
  }).catch(() => {});
