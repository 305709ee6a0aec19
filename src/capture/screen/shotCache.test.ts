import { IDBFactory } from 'fake-indexeddb';
import { beforeEach, expect, test, vi } from 'vitest';

const none = { bytes: 0, count: 0, maxBytes: 524_288_000 };

/** As a page finds it that was just opened. */
async function page() {
  vi.resetModules();
  return { ...(await import('./shotCache')), ...(await import('./shotDatabase')) };
}

beforeEach(() => {
  vi.stubGlobal('indexedDB', new IDBFactory());
});

test('a screenshot is found by its recording and second until the cache is emptied', async () => {
  const cache = await page();
  await cache.changeShots((meta, data) => {
    for (const [id, size] of [
      [cache.claveDeCaptura(41, '187'), 300],
      [cache.claveDeCaptura(41, undefined), 45],
    ] as const) {
      meta.put({ id, meetingId: '41', ts: 0, size, createdAt: 1 });
      data.put({ id, b64: `image of ${id}` });
    }
  });
  const later = await page();
  expect(await later.leerCapturaGuardada('41', 187)).toBe('data:image/jpeg;base64,image of 41:187');
  expect(await later.leerCapturaGuardada(41, 0)).toContain('image of 41:0');
  expect(await later.leerCapturaGuardada(41, 188)).toBeNull();
  expect(await later.usoDeCacheDeCapturas()).toEqual({ ...none, bytes: 345, count: 2 });

  await later.vaciarCacheDeCapturas();
  expect(await later.usoDeCacheDeCapturas()).toEqual(none);
  expect(await later.leerCapturaGuardada(41, 187)).toBeNull();
});

test('merged recordings keep their screenshots, each at its new second', async () => {
  const cache = await page();
  await cache.changeShots((meta, data) => {
    for (const [meetingId, ts] of [
      ['1', 10],
      ['2', 10],
      ['3', 10],
    ] as const) {
      const id = cache.claveDeCaptura(meetingId, ts);
      meta.put({ id, meetingId, ts, size: 1, createdAt: Date.now() });
      data.put({ id, b64: `of ${meetingId}` });
    }
  });
  await cache.remapShots(9, [
    { meetingId: 1, offsetSeconds: 0 },
    { meetingId: '2', offsetSeconds: 600 },
  ]);
  expect(await cache.leerCapturaGuardada(9, 10)).toContain('of 1');
  expect(await cache.leerCapturaGuardada(9, 610)).toContain('of 2');
  expect((await cache.usoDeCacheDeCapturas()).count).toBe(5);
});

test('old screenshots go, and the oldest where there is no room', async () => {
  const cache = await page();
  const now = Date.now();
  await cache.changeShots((meta, data) => {
    for (const [ts, age, size] of [
      [1, cache.MAX_SHOT_AGE_MS + 1, 1],
      [2, 2_000, cache.MAX_CACHE_BYTES],
      [3, 1_000, 1],
    ] as const) {
      const id = cache.claveDeCaptura(1, ts);
      meta.put({ id, meetingId: '1', ts, size, createdAt: now - age });
      data.put({ id, b64: '' });
    }
  });
  await cache.podarCacheDeCapturas(now);
  expect(await cache.usoDeCacheDeCapturas()).toMatchObject({ count: 1, bytes: 1 });
});

test('without a database the cache is empty, and it is tried again', async () => {
  vi.stubGlobal('indexedDB', undefined);
  const cache = await page();
  await expect(cache.openDB()).rejects.toThrow('no-idb');
  expect(await cache.usoDeCacheDeCapturas()).toEqual(none);
  expect(await cache.leerCapturaGuardada(1, 1)).toBeNull();
  await cache.vaciarCacheDeCapturas();

  vi.stubGlobal('indexedDB', new IDBFactory());
  const [first, second] = await Promise.all([cache.openDB(), cache.openDB()]);
  expect(first).toBe(second);
});
