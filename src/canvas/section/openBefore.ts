import { useEffect } from 'react';
import { removeSessionKey, sessionJson, writeSessionJson } from '../../platform/storage';
import { isRecord } from '../../records/isRecord';

const KEY = 'qv_canvas_open';

/** The board that this tab had open when its page was loaded anew. */
export function openBefore(workspaceId: string): number | null {
  const kept = sessionJson(KEY);
  return isRecord(kept) && kept.workspaceId === workspaceId ? Number(kept.id) : null;
}

/** The address doesn't name the board. Whoever closes it, or leaves the workspace, finds the list. */
export function useKeptOpen(workspaceId: string, id: number | null) {
  useEffect(() => {
    if (id === null) return;
    writeSessionJson(KEY, { workspaceId, id });
    return () => void removeSessionKey(KEY);
  }, [workspaceId, id]);
}
