import { useEffect } from 'react';
import { listCalendarAccounts, syncCalendars } from '../../backend/calls/calendar';
import { onWindowEvent, sendWindowEvent } from '../../backend/windowEvents';
import { useIsPageOpen } from '../../ui/useIsPageOpen';
import { repeatWhileSeen } from './repeatWhileSeen';

const EVERY = 15 * 60_000;

/** Keeps the calendars that are connected to the open workspace up to date. */
export function useSincronizarCalendarios({
  selectedWorkspaceId,
  token,
  icalToken,
}: {
  selectedWorkspaceId: string | null;
  token: string | null;
  /** Whether the workspace publishes its own calendar. */
  icalToken: boolean | undefined;
}): void {
  const isPageOpen = useIsPageOpen();
  useEffect(() => {
    if (!selectedWorkspaceId || !token || !isPageOpen) return;
    let isCurrent = true;
    let stop = () => {};

    const sync = async () => {
      try {
        await syncCalendars(selectedWorkspaceId, token);
      } catch {
        return;
      }
      if (isCurrent) sendWindowEvent('qv:calendars-changed');
    };
    const start = () => {
      stop();
      void sync();
      stop = repeatWhileSeen(sync, EVERY);
    };
    const look = async () => {
      const hasCalendars = icalToken || (await hasAccounts(selectedWorkspaceId, token));
      if (hasCalendars && isCurrent) start();
    };
    void look();
    // The first account may be connected only now.
    const ignore = onWindowEvent('qv:calendars-changed', (detail) => {
      if (detail?.sync) start();
    });
    return () => {
      isCurrent = false;
      ignore();
      stop();
    };
  }, [selectedWorkspaceId, token, icalToken, isPageOpen]);
}

async function hasAccounts(workspaceId: string, token: string): Promise<boolean> {
  try {
    return (await listCalendarAccounts(workspaceId, token)).accounts.length > 0;
  } catch {
    return false;
  }
}
