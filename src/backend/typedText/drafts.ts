import { readJson, removeKey, storedKeys } from '../../platform/storage';

/** What is left on this device of a text that the server may not have, and the text it grew from. */
export interface Draft<Value> {
  value: Value;
  base: Value;
}

const PREFIX = 'draft_';

export const draftKey = (key: string) => PREFIX + key;
export const removeDraft = (key: string) => removeKey(draftKey(key));

export function readDraft<Value>(key: string): Draft<Value> | null {
  const draft = readJson(draftKey(key));
  const isDraft = typeof draft === 'object' && draft !== null && 'value' in draft;
  return isDraft && 'base' in draft ? (draft as Draft<Value>) : null;
}

export function removeDrafts() {
  for (const key of storedKeys()) if (key.startsWith(PREFIX)) removeKey(key);
}
