import { pagesThere, showPage, THIS_PAGE } from '../../backend/typedText/pages';
import { fromBase64, toBase64 } from '../../platform/base64';
import { browserDatabase, UNSAVED_CHANGES } from '../../platform/database';
import { readJson, removeKey, storedKeys, writeJson } from '../../platform/storage';
import { isRecord } from '../../records/isRecord';

/** A number in the database, and a text where the page had no time for that. */
export type ChangeKey = number | string;

/** A change that the backend hasn't taken yet, as it lies in the browser. */
export interface StoredChange {
  key: ChangeKey;
  /** Where there was the time for it, with the whole text: then the backend can tell in which lines it was made. */
  bytes: Uint8Array;
  /** Whose text it is: the person, and the text's own name. */
  text: string;
  /** Who made it. One that is there hands it over itself, and knows better where its words belong. */
  page?: string;
  /** The opening of the text that made it: the same holds for that, within its page. */
  opening?: string;
}

/** Texts that are open in this page, by their openings. */
export const openHere = new Set<string>();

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

export function storeChange(opening: string, text: string, bytes: Uint8Array): Promise<number> {
  showPage();
  const stored = { bytes, text, page: THIS_PAGE, opening };
  return ask('readwrite', (changes) => changes.add(stored)) as Promise<number>;
}

const HURRIED = 'qv_unsaved_change_';

/** For a page that may be gone the next moment, which the database may not come to. Answers its key. */
export function storeChangeNow(opening: string, text: string, bytes: Uint8Array): string {
  writeJson(HURRIED + opening, { text, page: THIS_PAGE, bytes: toBase64(bytes) });
  return HURRIED + opening;
}

const storedInAHurry = (): StoredChange[] =>
  storedKeys()
    .filter((key) => key.startsWith(HURRIED))
    .flatMap((key) => {
      const stored = readJson(key);
      if (!isRecord(stored)) return [];
      const { text, page, bytes } = stored;
      const opening = key.slice(HURRIED.length);
      return [
        { key, text: String(text), page: String(page), opening, bytes: fromBase64(String(bytes)) },
      ];
    });

const withHurried = (found: Promise<StoredChange[]>): Promise<StoredChange[]> =>
  found.catch(() => []).then((changes) => [...changes, ...storedInAHurry()]);

export const storedChanges = (text: string): Promise<StoredChange[]> =>
  withHurried(ask('readonly', (changes) => changes.index('text').getAll(text)))
    .then((changes) => changes.filter((change) => change.text === text))
    .then(withoutOthers);

/** A page that was closed this moment may still seem to be there. */
const CLOSING_MS = 800;

/** Those that nobody looks after, here or in another page. */
export async function withoutOthers(changes: StoredChange[]): Promise<StoredChange[]> {
  const left = await leftAlone(changes);
  if (left.length === changes.length) return left;
  await new Promise((resolve) => setTimeout(resolve, CLOSING_MS));
  return leftAlone(changes);
}

async function leftAlone(changes: StoredChange[]): Promise<StoredChange[]> {
  const there: Set<string | undefined> = await pagesThere();
  return changes.filter(({ page, opening = '' }) =>
    page === THIS_PAGE ? !openHere.has(opening) : !there.has(page),
  );
}

export const allChanges = (): Promise<StoredChange[]> =>
  withHurried(ask('readonly', (changes) => changes.getAll()));

export async function forgetChanges(keys: readonly ChangeKey[]): Promise<void> {
  for (const key of keys) {
    if (typeof key === 'string') removeKey(key);
    else await ask('readwrite', (changes) => changes.delete(key));
  }
}
