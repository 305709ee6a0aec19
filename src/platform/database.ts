/** A database of the browser. It can be full, blocked or absent: whoever asks it has to live with a refusal. */
export interface BrowserDatabase {
  /** Opened once a page. After a failure the next call tries again. */
  open(): Promise<IDBDatabase>;
  /** All of it happens or nothing. Answers what `act` does, once it has happened: requests then have their result. */
  within<Result>(
    stores: readonly string[],
    mode: IDBTransactionMode,
    act: (...stores: IDBObjectStore[]) => Result,
  ): Promise<Result>;
}

export function browserDatabase(
  name: string,
  version: number,
  upgrade: (database: IDBDatabase) => void,
  label = name,
): BrowserDatabase {
  let opening: Promise<IDBDatabase> | null = null;
  const reopen = () => {
    opening = null;
  };

  function connect(): Promise<IDBDatabase> {
    return new Promise((resolve, reject) => {
      if (typeof indexedDB === 'undefined') throw new Error('no-idb');
      const request = indexedDB.open(name, version);
      request.onupgradeneeded = () => upgrade(request.result);
      request.onsuccess = () => {
        const database = request.result;
        database.onclose = reopen;
        // Another page removes it, or needs a newer one.
        database.onversionchange = () => {
          database.close();
          reopen();
        };
        resolve(database);
      };
      request.onerror = () => {
        console.warn(`[${label}] openDB error`, request.error);
        reject(request.error);
      };
      request.onblocked = () => {
        console.warn(`[${label}] openDB blocked`);
        reject(new Error('blocked'));
      };
    });
  }

  function open(): Promise<IDBDatabase> {
    opening ??= connect().catch((error) => {
      reopen();
      throw error;
    });
    return opening;
  }

  return {
    open,
    async within(stores, mode, act) {
      const transaction = (await open()).transaction(stores, mode);
      const result = act(...stores.map((store) => transaction.objectStore(store)));
      return new Promise((resolve, reject) => {
        transaction.oncomplete = () => resolve(result);
        transaction.onabort = () => reject(transaction.error);
      });
    },
  };
}

/** The sound of meetings that still waits for its words: what only this device has. */
export const RECORDED_SOUND = 'qv-recorded-sound';
/** What the screen showed during recordings. */
export const SCREENSHOTS = 'qv-screenshot-cache';
/** What was typed and the server doesn't have yet: as texts, and as changes of shared ones. */
export const TYPED_TEXTS = 'qv-typed-texts';
export const UNSAVED_CHANGES = 'qv-unsaved-texts';

/** What is deleted in these is gone: whoever clears a browser spares them. */
export const NOWHERE_ELSE: readonly string[] = [RECORDED_SOUND, TYPED_TEXTS, UNSAVED_CHANGES];

/** With everything in it, in all tabs. */
export function removeDatabase(name: string): void {
  try {
    indexedDB.deleteDatabase(name);
  } catch {
    // There is none.
  }
}
