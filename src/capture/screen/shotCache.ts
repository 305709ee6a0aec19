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

/** The recording never waits for it. */
export async function saveShot(
  recapId: RowId | null | undefined,
  seconds: number,
  image: string | null | undefined,
): Promise<void> {
  if (!recapId || !image) {
    console.warn('[shotcache] saveShot SKIP', recapId, seconds, Boolean(image), image?.length);
    return;
  }
  const id = claveDeCaptura(recapId, seconds);
  const size = Math.round((image.length * 3) / 4);
  const ts = Number(seconds) || 0;
  try {
    await changeShots((meta, data) => {
      meta.put({ id, meetingId: String(recapId), ts, size, createdAt: Date.now() });
      data.put({ id, b64: image });
    });
    console.info('[shotcache] saveShot OK', id, `${Math.round(size / 1024)} KB`);
    void podarCacheDeCapturas().catch(() => {});
  } catch (error) {
    console.warn('[shotcache] saveShot FAILED', error);
  }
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

/** Drops what is old, and then the oldest until the rest fits. */
export async function podarCacheDeCapturas(now = Date.now()): Promise<void> {
  const shots = await readShots<ShotMeta[]>('meta', (store) => store.getAll());
  const newestFirst = shots.sort((a, b) => (b.createdAt || 0) - (a.createdAt || 0));
  let bytes = 0;
  const dropped = newestFirst.filter(({ createdAt, size }) => {
    bytes += size;
    return now - (createdAt || 0) > MAX_SHOT_AGE_MS || bytes > MAX_CACHE_BYTES;
  });
  if (dropped.length === 0) return;
  await changeShots((meta, data) => {
    for (const { id } of dropped) {
      meta.delete(id);
      data.delete(id);
    }
  });
}

/** Gives a recap the screenshots of those that were merged into it, each at its second in the new one. */
export async function remapShots(
  recapId: RowId,
  merged: readonly { meetingId: RowId; offsetSeconds: number }[],
): Promise<void> {
  const offsets = new Map(
    merged.map(({ meetingId, offsetSeconds }) => [`${meetingId}`, offsetSeconds]),
  );
  try {
    const shots = await readShots<ShotMeta[]>('meta', (store) => store.getAll());
    for (const { id: oldId, meetingId, ts: before, size } of shots) {
      const offset = offsets.get(meetingId);
      if (offset === undefined) continue;
      const shot = await readShots<ShotData | undefined>('data', (store) => store.get(oldId));
      if (!shot) continue;
      const ts = before + (Number(offset) || 0);
      const id = claveDeCaptura(recapId, ts);
      await changeShots((meta, data) => {
        meta.put({ id, meetingId: String(recapId), ts, size, createdAt: Date.now() });
        data.put({ id, b64: shot.b64 });
      });
    }
    void podarCacheDeCapturas().catch(() => {});
  } catch (error) {
    console.warn('[shotcache] remapShots FAILED', error);
  }
}
