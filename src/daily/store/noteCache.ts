import { readJson, removeKey, writeJson } from '../../platform/storage';
import type { DailyNote } from '../../records/dailyNote';
import { addDays, isoDay } from '../../records/days';
import { isRecord } from '../../records/isRecord';

/** The last days of a workspace as this device last had them, so that they are there at once. */

type NoteCache = Record<string, Omit<DailyNote, 'date'>>;

const KEPT_DAYS = 14;

const keyOf = (workspaceId: string) => `dn_cache_v1_${workspaceId}`;

export function readNoteCache(workspaceId: string): NoteCache {
  const stored = readJson(keyOf(workspaceId));
  return isRecord(stored) && !Array.isArray(stored) ? (stored as NoteCache) : {};
}

export function putNoteCacheEntry(workspaceId: string, { date, ...note }: DailyNote): void {
  const oldest = addDays(isoDay(), -KEPT_DAYS);
  if (date <= oldest) return;
  const days = { ...readNoteCache(workspaceId), [date]: note };
  const recent = Object.entries(days).filter(([day]) => day > oldest);
  // What doesn't fit must not leave older texts behind.
  const isStored = writeJson(keyOf(workspaceId), Object.fromEntries(recent));
  if (!isStored) removeKey(keyOf(workspaceId));
}
