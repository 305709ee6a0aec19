import { type QueryClient, useQueryClient } from '@tanstack/react-query';
import { useEffect } from 'react';
import { eventBus } from '../../backend/events';
import { rowsKey, useRowsOfEach } from '../../backend/lists';
import { LEFTOVERS, splitItems } from './leftovers';

/**
 * Longer than the change feed waits for the end of a burst: a change of this page and the feed's word
 * about it come to one reading.
 */
const QUIET_MS = 600;

const waiting = new Map<string, ReturnType<typeof setTimeout>>();

/** Reads what a recap left behind again, once nothing about it has changed for a moment. */
export function readSoon(client: QueryClient, recapId: string) {
  clearTimeout(waiting.get(recapId));
  const read = () => {
    waiting.delete(recapId);
    void client.invalidateQueries({ queryKey: rowsKey(LEFTOVERS, recapId) });
  };
  waiting.set(recapId, setTimeout(read, QUIET_MS));
}

/** What each of some recaps left behind, kept up to date with what others change. */
export function useLeftovers(workspaceId: string, recapIds: readonly string[]) {
  const client = useQueryClient();
  const key = recapIds.join(',');
  useEffect(() => {
    const ids = key ? key.split(',') : [];
    const stops = [
      eventBus.on('tasks:updated', (told) => {
        if (told.workspaceId && told.workspaceId !== workspaceId) return;
        for (const id of ids) readSoon(client, id);
      }),
      eventBus.on('workspace:meetings:changed', ({ filas }) => {
        for (const id of ids) if (!filas || filas.map(String).includes(id)) readSoon(client, id);
      }),
    ];
    return () => {
      for (const stop of stops) stop();
    };
  }, [client, workspaceId, key]);
  return useRowsOfEach(LEFTOVERS, recapIds);
}

/** How many proposals of a recap wait to be confirmed. */
export function useProposalCount(workspaceId: string, recapId: number | string): number {
  const [read] = useLeftovers(workspaceId, [String(recapId)]);
  return splitItems(read?.rows[0]?.rows ?? []).candidatas.length;
}

/**
 * What others share from a workspace of theirs changes without a word to this page: it is read again with
 * every new `look`. Null where changes are told.
 */
export function useUntoldLeftovers(recapId: number | string, look: string | null) {
  const client = useQueryClient();
  useEffect(() => {
    if (look !== null) readSoon(client, String(recapId));
  }, [client, recapId, look]);
}
