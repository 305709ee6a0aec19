import { useQueryClient } from '@tanstack/react-query';
import { useEffect, useEffectEvent, useState } from 'react';
import { createPortal } from 'react-dom';
import { syncCalendars } from '../../backend/calls/calendar';
import { EVENTS, rowsKey } from '../../backend/lists';
import { useAuth } from '../../backend/session';
import { useWindowEvents } from '../../backend/useWindowEvents';
import { traducir } from '../../i18n';
import { PildoraDeEstado } from '../../ui/kit';
import { useCalendarHost, useCollectionWays } from '../contexts';
import { COLLECTIONS } from '../data/useCollections';

/** Brings what changed in the connected calendars as the section opens, and whenever somebody asks for it. */
export function CalendarSync() {
  const { workspaceId } = useCalendarHost();
  const { collections } = useCollectionWays();
  const client = useQueryClient();
  const { getToken } = useAuth();
  const [calSyncing, setSyncing] = useState(false);
  // Calendars may have been made or deleted there, too.
  const reload = () =>
    Promise.all(
      [rowsKey(EVENTS, workspaceId), rowsKey(COLLECTIONS, workspaceId)].map((queryKey) =>
        client.invalidateQueries({ queryKey }),
      ),
    );
  const sync = useEffectEvent(async () => {
    setSyncing(true);
    // What the accounts have to say stands in their settings.
    await syncCalendars(workspaceId, getToken()).catch(() => {});
    setSyncing(false);
    await reload();
  });
  const hasCalendars = collections.length > 0;
  useEffect(() => {
    if (hasCalendars) void sync();
  }, [hasCalendars]);
  useWindowEvents({
    'qv:calendars-changed': (detail) => void (detail?.sync ? sync() : reload()),
  });

  const corner = document.getElementById('qv-corner-stack');
  if (!calSyncing || !corner) return null;
  return createPortal(
    <PildoraDeEstado status="generating" label={traducir('Sincronizando calendarios…')} />,
    corner,
  );
}
