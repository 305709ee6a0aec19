import type { RowId } from '../../backend/events';
import { readJson, removeKey, writeJson } from '../../platform/storage';

/** What a later page has to know of a summary that this one asked for. */
interface AwaitedSummary {
  /** The length of the summary before: a newer one is known by it. */
  length: number;
  /** The text that it is to replace. */
  text: string;
}

const keyOf = (recapId: RowId) => `qv_summary_${recapId}`;

export const awaitedSummary = (recapId: RowId) => readJson(keyOf(recapId)) as AwaitedSummary | null;

export async function awaitSummary(recapId: RowId, awaited: AwaitedSummary): Promise<void> {
  if (await awaitAlone(recapId)) writeJson(keyOf(recapId), awaited);
}

/** Only by the page that waits for it. */
export function forgetAwaited(recapId: RowId) {
  const key = keyOf(recapId);
  const release = releases.get(key);
  if (!release) return;
  removeKey(key);
  releases.delete(key);
  release();
}

const releases = new Map<string, () => void>();

/** Of several pages one waits for a summary. Answers whether it is this one, until that is forgotten or the page closes. */
export function awaitAlone(recapId: RowId): Promise<boolean> {
  const key = keyOf(recapId);
  return new Promise((resolve) => {
    if (!navigator.locks) return resolve(false);
    void navigator.locks.request(key, { ifAvailable: true }, (lock) => {
      resolve(lock !== null);
      return lock && new Promise<void>((release) => releases.set(key, release));
    });
  });
}
