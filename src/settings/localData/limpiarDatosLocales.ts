import { NOWHERE_ELSE } from '../../platform/database';

export interface Limpieza {
  dbsCleared: number;
  modelCachesCleared: number;
}

/**
 * Deletes what the browser can load or make again: databases and downloaded files. What the server doesn't have
 * yet stays: the sound of meetings that waits for its words, and what was typed.
 */
export async function limpiarDatosLocales(): Promise<Limpieza> {
  const result = { dbsCleared: 0, modelCachesCleared: 0 };
  // Some browsers can't list them.
  const databases = (await globalThis.indexedDB?.databases?.()) ?? [];
  for (const { name } of databases) {
    if (name && !NOWHERE_ELSE.includes(name) && (await isDeleted(name))) result.dbsCleared += 1;
  }
  // There are none where the page isn't served securely.
  if (!('caches' in globalThis)) return result;
  for (const name of await caches.keys()) {
    if (await caches.delete(name)) result.modelCachesCleared += 1;
  }
  return result;
}

/** One that another page holds open goes once that page lets it go; nobody waits for that. */
const isDeleted = (name: string) =>
  new Promise<boolean>((resolve) => {
    const request = indexedDB.deleteDatabase(name);
    request.onsuccess = () => resolve(true);
    request.onerror = () => resolve(false);
    request.onblocked = () => resolve(false);
  });
