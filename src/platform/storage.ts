/**
 * The browser's key-value storage. It can be full, blocked or absent, and nothing in the
 * application may fail for that: reads then find nothing, and writes answer false.
 */

export const readText = (key: string) => read(longLived, key);
export const writeText = (key: string, text: string) =>
  write(longLived, key, text) || (makeRoomFor(key) && write(longLived, key, text));
export const removeKey = (key: string) => remove(longLived, key);
export const readJson = (key: string) => parse(readText(key));
export const writeJson = (key: string, value: unknown) => writeText(key, JSON.stringify(value));

/** A stored list of texts; an empty one where there is none. */
export function storedTexts(key: string): string[] {
  const stored = readJson(key);
  return Array.isArray(stored) ? stored.map(String) : [];
}

/** The same over the storage of this tab alone. */
export const sessionText = (key: string) => read(perTab, key);
export const writeSessionText = (key: string, text: string) => write(perTab, key, text);
export const removeSessionKey = (key: string) => remove(perTab, key);
export const sessionJson = (key: string) => parse(sessionText(key));
export const writeSessionJson = (key: string, value: unknown) =>
  writeSessionText(key, JSON.stringify(value));

/** By its name: a copy of what the server has, such as the tasks as they last were. */
const isCopy = (key: string) => key.includes('_cache_');

/** What only this device has comes before copies. Answers whether there was any to take away. */
function makeRoomFor(key: string): boolean {
  const copies = isCopy(key) ? [] : storedKeys().filter(isCopy);
  for (const copy of copies) removeKey(copy);
  return copies.length > 0;
}

type OpenStorage = () => Storage;

// Reading the property itself throws where storage is blocked.
const longLived: OpenStorage = () => window.localStorage;
const perTab: OpenStorage = () => window.sessionStorage;

function read(open: OpenStorage, key: string): string | null {
  try {
    return open().getItem(key);
  } catch {
    return null;
  }
}

function write(open: OpenStorage, key: string, text: string): boolean {
  try {
    open().setItem(key, text);
    return true;
  } catch {
    return false;
  }
}

function remove(open: OpenStorage, key: string): boolean {
  try {
    open().removeItem(key);
    return true;
  } catch {
    return false;
  }
}

/** Every key stored for this origin. */
export function storedKeys(): string[] {
  try {
    return Object.keys(longLived());
  } catch {
    return [];
  }
}

function parse(text: string | null): unknown {
  if (text === null) return null;
  try {
    return JSON.parse(text);
  } catch {
    return null;
  }
}
