import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useCallback, useEffect, useMemo, useRef } from 'react';
import { saysGone } from '../../backend/caller';
import { getMeeting } from '../../backend/calls/recaps';
import { eventBus, type RowId } from '../../backend/events';
import { showInReading } from '../../backend/lists';
import { useAuth } from '../../backend/session';
import { useWindowEvents } from '../../backend/useWindowEvents';
import type { Meeting } from '../../records/meeting';

/** What people change of a recap. The summary is the server's alone: a newer one is known by it. */
export type RecapPatch = Partial<Omit<Meeting, 'id' | 'workspace_id' | 'summary'>>;

const keyOf = (id: RowId | null) => ['recap', String(id)] as const;

/** A summary is stored a moment after its last word. */
const STORED_AFTER_MS = 3_000;

/** After a save, word of a change is taken for the echo of it for a while: others may have written too. */
const DEAF_MS = 6_000;

/**
 * An open recap with all its texts, one record for every screen that shows it. Until it is read there
 * is what a list knows of it, `row`.
 */
export function useRecap(id: RowId | null, row?: Meeting) {
  const client = useQueryClient();
  const { getToken } = useAuth();
  const { data, error, isFetching, refetch } = useQuery({
    queryKey: keyOf(id),
    queryFn: async () => (await getMeeting(id ?? '', getToken())) ?? null,
    enabled: id !== null,
    staleTime: 0,
    refetchOnWindowFocus: false,
  });

  const later = useRef<ReturnType<typeof setTimeout>>(undefined);
  const readAfter = useCallback(
    (wait: number) => {
      clearTimeout(later.current);
      later.current = setTimeout(() => void refetch(), wait);
    },
    [refetch],
  );
  useEffect(() => {
    if (id === null) return;
    const stop = eventBus.on('workspace:meetings:changed', ({ filas }) => {
      if (!filas || filas.map(String).includes(String(id))) void refetch();
    });
    return () => {
      stop();
      clearTimeout(later.current);
    };
  }, [id, refetch]);
  useWindowEvents({
    'qv:meeting-saved': () => id !== null && void refetch(),
    'qv:select-meeting': ({ id: wanted }) => String(wanted) === String(id) && void refetch(),
    'qv:summary-done': ({ meetingId }) => {
      if (String(meetingId) !== String(id)) return;
      void refetch();
      readAfter(STORED_AFTER_MS);
    },
  });

  // Deleted, or not for this person any more. Without an answer what is known stays.
  const isGone = saysGone(error);
  const recap = useMemo(() => (isGone ? null : together(data, row)), [isGone, data, row]);
  const patch = useCallback(
    (recapId: RowId, fields: RecapPatch) => {
      void showInReading<Meeting | null>(client, keyOf(recapId), (shown) =>
        shown ? { ...shown, ...fields } : shown,
      );
      if (fields.notes !== undefined && String(recapId) === String(id)) readAfter(DEAF_MS);
    },
    [client, id, readAfter],
  );
  return { recap, isGone, isError: error !== null && !isFetching, refetch, patch };
}

/** The list alone knows what a recap is about, and how it was shared. */
function together(full: Meeting | null | undefined, row: Meeting | undefined): Meeting | null {
  if (!full) return row ?? null;
  if (!row) return full;
  const { entities, guardando, shared, shared_permission } = row;
  return { shared, shared_permission, ...full, entities, guardando };
}
