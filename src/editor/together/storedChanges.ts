import { browserDatabase, UNSAVED_CHANGES } from '../../platform/database';

/** A change that the backend hasn't taken yet, as it lies in the browser. */
export interface StoredChange {
  key: number;
  /** Whose text it is: the person, and the text's own name. */
  text: string;
  bytes: Uint8Array;
}

const database = browserDatabase(UNSAVED_CHANGES, 1, (texts) => {
  const changes = texts.createObjectStore('changes', { keyPath: 'key', autoIncrement: true });
  changes.createIndex('text', 'text');
});

async function ask<Result>(
  mode: IDBTransactionMode,
  request: (changes: IDBObjectStore) => IDBRequest<Result>,
): Promise<Result> {
  return (await database.within(['changes'], mode, request)).result;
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
