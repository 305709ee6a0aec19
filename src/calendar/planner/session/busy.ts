import { useQuery } from '@tanstack/react-query';
import { useMemo } from 'react';
import { listBusyTimes } from '../../../backend/calls/calendar';
import { useAuth } from '../../../backend/session';
import { useWorkspace } from '../../../backend/workspace';
import type { BusyEvent, CalendarEvent } from '../../../records/calendar/event';
import { dayPartsOf } from '../../../records/calendar/series';
import { addDays } from '../../../records/days';
import type { Rango } from '../minutes';
import type { BusyByDate, PlannerBlock } from '../placement';

const FRESH_MS = 60_000;

/** The hours that are taken between two days. */
export function busyByDate(
  events: readonly CalendarEvent[],
  from: string,
  to: string,
): Map<string, Rango[]> {
  const busy = new Map<string, Rango[]>();
  for (const event of events) {
    const isTaken = !event.all_day && !event.cancelled && !event.planned_by_other;
    if (!isTaken || !event.start_time) continue;
    for (const { day, start, end } of dayPartsOf(event, from, to)) {
      busy.set(day, [...(busy.get(day) ?? []), [start, end]]);
    }
  }
  return busy;
}

export function withBlocks(busy: BusyByDate, blocks: readonly PlannerBlock[]): BusyByDate {
  const all = new Map(busy);
  for (const { dateStr, startMin, durMin } of blocks) {
    all.set(dateStr, [...(all.get(dateStr) ?? []), [startMin, startMin + durMin]]);
  }
  return all;
}

interface Options {
  workspaceId: string;
  /** Of this workspace, also those of calendars that are hidden. */
  events: readonly CalendarEvent[];
  monday: string;
  isWanted: boolean;
}

/** What takes the person's time in a week, in all of their workspaces. */
export function useBusyWeek({ workspaceId, events, monday, isWanted }: Options) {
  const { getToken } = useAuth();
  const { userWorkspaces } = useWorkspace();
  const hasOthers = userWorkspaces.length > 1;
  const sunday = addDays(monday, 6);
  const { data, refetch } = useQuery({
    queryKey: ['busy times', monday, sunday],
    queryFn: () => listBusyTimes(monday, sunday, getToken()),
    staleTime: FRESH_MS,
    enabled: isWanted && hasOthers,
  });
  return useMemo(() => {
    const together = (elsewhere: readonly BusyEvent[]) => {
      // A connected calendar may stand in several workspaces.
      const known = new Set(events.flatMap(({ external_id: id }) => id ?? []));
      const others = elsewhere.filter(
        ({ workspace_id: id, external_id: outside }) =>
          id !== workspaceId && !(outside && known.has(outside)),
      );
      return busyByDate([...events, ...others], monday, sunday);
    };
    return {
      busy: together(data ?? []),
      /** As it is now. Fails where that can't be told. */
      async read(): Promise<BusyByDate> {
        if (!hasOthers) return together([]);
        const now = await refetch({ throwOnError: true });
        return together(now.data ?? []);
      },
    };
  }, [events, data, refetch, hasOthers, workspaceId, monday, sunday]);
}
