import { useSyncExternalStore } from 'react';
import { createSignal } from '../../platform/signal';

/**
 * What is being done to entities. Rewriting the past takes its time, as an article does: whoever has left the atlas
 * meanwhile and comes back still sees that it goes on.
 */
const underWay = new Map<string, number>();
const changed = createSignal();

function count(what: string, more: 1 | -1) {
  const left = (underWay.get(what) ?? 0) + more;
  if (left > 0) underWay.set(what, left);
  else underWay.delete(what);
  changed.tell();
}

export async function whileUnderWay<Result>(
  what: string,
  change: () => Promise<Result>,
): Promise<Result> {
  count(what, 1);
  try {
    return await change();
  } finally {
    count(what, -1);
  }
}

export const useIsUnderWay = (what: string): boolean =>
  useSyncExternalStore(changed.listen, () => underWay.has(what));
