import { readJson, readText, removeKey, storedKeys, writeText } from '../../platform/storage';

/** What is left on this device of a text that the server may not have, and the text it grew from. */
interface Draft<Value> {
  value: Value;
  base: Value;
}

const PREFIX = 'draft_';

/** Reads what an earlier page left, and leaves it to the caller. */
export function takeDraft<Value>(key: string): Draft<Value> | null {
  const draft = readJson(PREFIX + key);
  if (draft !== null) removeKey(PREFIX + key);
  const isDraft = typeof draft === 'object' && draft !== null && 'value' in draft;
  return isDraft && 'base' in draft ? (draft as Draft<Value>) : null;
}

/** Answers what was stored, or null where that failed. */
export function writeDraft<Value>(key: string, draft: Draft<Value>): string | null {
  const text = JSON.stringify(draft);
  return writeText(PREFIX + key, text) ? text : null;
}

/** Only what this page has stored: another one may have left its own words there since. */
export function removeDraft(key: string, own: string | null) {
  if (own !== null && readText(PREFIX + key) === own) removeKey(PREFIX + key);
}

/** What earlier pages left of the texts whose keys begin like this. */
export const leftTexts = (keyStart: string): string[] =>
  storedKeys()
    .filter((key) => key.startsWith(PREFIX + keyStart))
    .map((key) => key.slice(PREFIX.length));

export function removeDrafts() {
  for (const key of storedKeys()) if (key.startsWith(PREFIX)) removeKey(key);
}
