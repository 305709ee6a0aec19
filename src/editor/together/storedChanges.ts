/** A change that the backend hasn't taken yet, as it lies in the browser. */
export interface StoredChange {
  key: number;
  /** Whose text it is: the person, and the text's own name. */
  text: string;
  bytes: Uint8Array;
}

let opening: Promise<IDBDatabase> | null = null;

/** Opened once a page. After a failure the next call tries again. */
function database(): Promise<IDBDatabase> {
  opening ??= open().catch((error) => {
    opening = null;
    throw error;
  });
  return opening;
}

function open(): Promise<IDBDatabase> {
  return new Promise((resolve, reject) => {
    const request = indexedDB.open('qv-unsaved-texts', 1);
    request.onupgradeneeded = () => {
      const changes = request.result.createObjectStore('changes', {
        keyPath: 'key',
        autoIncrement: true,
      });
      changes.createIndex('text', 'text');
    };
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });
}

async function ask<Result>(
  mode: IDBTransactionMode,
  request: (changes: IDBObjectStore) => IDBRequest<Result>,
): Promise<Result> {
  const transaction = (await database()).transaction('changes', mode);
  const asked = request(transaction.objectStore('changes'));
  return new Promise((resolve, reject) => {
    transaction.oncomplete = () => resolve(asked.result);
    transaction.onabort = () => reject(transaction.error);
  });
}

export const storeChange = (text: string, bytes: Uint8Array) =>
  ask('readwrite', (changes) => changes.add({ text, bytes })) as Promise<number>;

export const storedChanges = (text: string): Promise<StoredChange[]> =>
  ask('readonly', (changes) => changes.index('text').getAll(text));

export const allChanges = (): Promise<StoredChange[]> =>
  ask('readonly', (changes) => changes.getAll());

export async function forgetChanges(keys: readonly number[]): Promise<void> {
  for (const key of keys) await ask('readwrite', (changes) => changes.delete(key));
}
