import { trackFeature } from './analytics';
import {
  type DataChangedDetail,
  type DataKind,
  onWindowEvent,
  sendWindowEvent,
} from './windowEvents';

export type { DataChangedDetail, DataKind };

export function notifyDataChanged(kinds: DataKind | DataKind[], workspaceId?: string) {
  const list = Array.isArray(kinds) ? kinds : [kinds];
  sendWindowEvent('qv:data-changed', workspaceId ? { kinds: list, workspaceId } : { kinds: list });
}

/**
 * Calls back once after a burst of changes of these kinds. Returns the function that stops. `withoutFeed` is for
 * whoever follows the change feed by its own events.
 */
export function onDataChanged(
  kinds: DataKind[],
  callback: () => void,
  {
    workspaceId,
    debounce = 250,
    withoutFeed = false,
  }: { workspaceId?: string | null; debounce?: number; withoutFeed?: boolean } = {},
): () => void {
  let timer: ReturnType<typeof setTimeout> | undefined;

  const stopListening = onWindowEvent('qv:data-changed', (detail) => {
    const changed: Partial<DataChangedDetail> = detail ?? {};
    if (withoutFeed && changed.fromFeed) return;
    if (workspaceId && changed.workspaceId && changed.workspaceId !== workspaceId) return;
    if (changed.kinds && !changed.kinds.some((kind) => kinds.includes(kind))) return;
    clearTimeout(timer);
    timer = setTimeout(callback, debounce);
  });

  return () => {
    clearTimeout(timer);
    stopListening();
  };
}

const READING_NAMES = /^(get|list|search|fetch|check|sign)-/;

/** Counts the use of a feature for calls that change something. */
export function trackBackendWrite(name: string, method = 'POST') {
  if (method === 'GET' || READING_NAMES.test(name)) return;
  try {
    // Some names have an address's query behind them.
    trackFeature(name.split('?')[0] ?? name, { action: 'backend', method });
  } catch {
    // Measuring must never get in the way of the call.
  }
}
