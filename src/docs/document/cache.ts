import { readText, removeKey, storedKeys, writeText } from '../../platform/storage';

const PREFIX = 'qv_doc_cache_';
const keyOf = (workspaceId: string, id: number) => `${PREFIX}${workspaceId}_${id}`;

/** Earlier versions kept whole lists on the device, which take the room of texts. */
export function forgetOldLists(workspaceId: string) {
  for (const list of ['list', 'meetings']) removeKey(`qv_doc_${list}_${workspaceId}`);
}

/** The text as this device last saw it, for when the server can't be reached. */
export const cachedText = (workspaceId: string, id: number): string | undefined =>
  readText(keyOf(workspaceId, id)) ?? undefined;

export function writeCachedText(workspaceId: string, id: number, content: string) {
  const key = keyOf(workspaceId, id);
  if (writeText(key, content)) return;
  // The storage is full: this text was read last.
  for (const other of storedKeys()) if (other.startsWith(PREFIX)) removeKey(other);
  writeText(key, content);
}
