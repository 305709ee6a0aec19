import { browserDatabase, SCREENSHOTS } from '../../platform/database';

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

const database = browserDatabase(
  SCREENSHOTS,
  2,
  (shots) => {
    for (const store of ['meta', 'data']) {
      if (!shots.objectStoreNames.contains(store)) {
        shots.createObjectStore(store, { keyPath: 'id' });
      }
    }
  },
  'shotcache',
);

export const openDB = database.open;

export async function readShots<Result>(
  store: 'meta' | 'data',
  ask: (store: IDBObjectStore) => IDBRequest<Result>,
): Promise<Result> {
  return (await database.within([store], 'readonly', ask)).result;
}

/** Both stores change together or not at all. */
export const changeShots = (
  change: (meta: IDBObjectStore, data: IDBObjectStore) => void,
): Promise<void> => database.within(['meta', 'data'], 'readwrite', change);
