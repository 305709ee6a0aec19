import { useQuery } from '@tanstack/react-query';
import { listCalendarEvents } from '../../backend/calls/calendar';
import { useAuth } from '../../backend/session';
import { canRecordEvent } from '../events/recording';
import { eventsByDate } from '../maps/events';
import { useNow } from '../screen/useNow';

const FRESH_MS = 5 * 60_000;
const NONE_HIDDEN: ReadonlySet<string> = new Set();

/** Whether a meeting of the workspace could be recorded now: it is under way, or about to begin. */
export function useReunionAhora(workspaceId: string | null): boolean {
  const { getToken } = useAuth();
  const now = useNow();
  const { today } = now;
  const { data: events = [] } = useQuery({
    queryKey: ['ws', workspaceId, 'reunion-ahora', today],
    queryFn: async () => {
      if (!workspaceId) return [];
      const found = await listCalendarEvents(workspaceId, today, today, true, getToken());
      const own = found.filter(({ planned_by_other }) => !planned_by_other);
      return eventsByDate(own, today, today, NONE_HIDDEN, true).get(today) ?? [];
    },
    enabled: workspaceId !== null,
    staleTime: FRESH_MS,
    refetchInterval: FRESH_MS,
    refetchOnWindowFocus: true,
    networkMode: 'always',
  });
  return events.some((event) => canRecordEvent(event, today, now));
}
