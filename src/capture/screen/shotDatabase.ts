/** What is known of a screenshot without reading it. */
export interface ShotMeta {
  id: string;
  meetingId: string;
  /** Seconds into the recording. */
  ts: number;
  /** Bytes, as the length of the text tells them. */
  size: number;
  createdAt: number;
}

export interface ShotData {
  id: string;
  /** The JPEG image. */
  b64: string;
}

let opening: Promise<IDBDatabase> | null = null;

/** Opened once a page. After a failure the next call tries again. */
export function openDB(): Promise<IDBDatabase> {
  opening ??= open().catch((error) => {
    opening = null;
    throw error;
  });
  return opening;
}

function open(): Promise<IDBDatabase> {
  return new Promise((resolve, reject) => {
    if (typeof indexedDB === 'undefined') throw new Error('no-idb');
    const request = indexedDB.open('qv-screenshot-cache', 2);
    request.onupgradeneeded = () => {
      for (const store of ['meta', 'data']) {
        if (request.result.objectStoreNames.contains(store)) continue;
        request.result.createObjectStore(store, { keyPath: 'id' });
      }
    };
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => {
      console.warn('[shotcache] openDB error', request.error);
      reject(request.error);
    };
    request.onblocked = () => {
      console.warn('[shotcache] openDB blocked');
      reject(new Error('blocked'));
    };
  });
}

export async function readShots<Result>(
  store: 'meta' | 'data',
  ask: (store: IDBObjectStore) => IDBRequest<Result>,
): Promise<Result> {
  const db = await openDB();
  return new Promise((resolve, reject) => {
    const request = ask(db.transaction(store).objectStore(store));
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });
}

/** Both stores change together or not at all. */
export async function changeShots(
  change: (meta: IDBObjectStore, data: IDBObjectStore) => void,
): Promise<void> {
  const db = await openDB();
  return new Promise((resolve, reject) => {
    const transaction = db.transaction(['meta', 'data'], 'readwrite');
    transaction.oncomplete = () => resolve();
    transaction.onabort = () => reject(transaction.error);
    change(transaction.objectStore('meta'), transaction.objectStore('data'));
  });
}
