import { useSyncExternalStore } from 'react';
import type { RowId } from '../../backend/events';

/**
 * Which entities are being changed. Rewriting the past takes its time: whoever has left the atlas meanwhile and
 * comes back still sees that it goes on.
 */
const underWay = new Map<string, number>();
const listeners = new Set<() => void>();

function count(id: string, more: 1 | -1) {
  const left = (underWay.get(id) ?? 0) + more;
  if (left > 0) underWay.set(id, left);
  else underWay.delete(id);
  for (const listener of listeners) listener();
}

export async function whileChanging<Result>(
  id: RowId,
  change: () => Promise<Result>,
): Promise<Result> {
  count(String(id), 1);
  try {
    return await change();
  } finally {
    count(String(id), -1);
  }
}

export const useIsChanging = (id: RowId): boolean =>
  useSyncExternalStore(subscribe, () => underWay.has(String(id)));

function subscribe(listener: () => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}
