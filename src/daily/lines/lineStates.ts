import { keepPreviousData, useQuery } from '@tanstack/react-query';
import { useCallback, useEffect } from 'react';
import { getLineStates } from '../../backend/calls/noteLines';
import { eventBus } from '../../backend/events';
import { useAuth } from '../../backend/session';
import { useWindowEvents } from '../../backend/useWindowEvents';
import type { LineState } from '../../records/lines/types';
import { claveSinAcentos } from '../../records/names';

/** What became of the marked lines of one day, by their words without case and accents. */
export type EstadosDelDia = ReadonlyMap<string, LineState>;

const NINGUNO: EstadosDelDia = new Map();

export const estadoDeRenglon = (day: EstadosDelDia, text: string): LineState | null =>
  day.get(claveSinAcentos(text)) ?? null;

/** Under which id a line shows among the tasks: as one, or as a provisional one. */
export function tareaDelRenglon(day: EstadosDelDia, text: string): number | string | null {
  const line = estadoDeRenglon(day, text);
  if (!line || line.dismissed) return null;
  return line.taskId ?? (line.segmentId === null ? null : `ghost-${line.segmentId}`);
}

/** Known for as long as a day's states stay the same, so that its note isn't drawn anew. */
const maps = new WeakMap<object, EstadosDelDia>();

function mapOf(states: Record<string, LineState> | undefined): EstadosDelDia {
  if (!states) return NINGUNO;
  const map = maps.get(states) ?? new Map(Object.entries(states));
  maps.set(states, map);
  return map;
}

/** Gives the states of any of those days. They follow what happens to the tasks. */
export function useLineStates(
  workspaceId: string,
  dates: readonly string[],
): (date: string) => EstadosDelDia {
  const { getToken } = useAuth();
  const { data, refetch } = useQuery({
    queryKey: ['line-states', workspaceId, dates],
    queryFn: () => getLineStates(workspaceId, [...dates], getToken()),
    enabled: dates.length > 0,
    placeholderData: keepPreviousData,
    // Tasks are ticked off while another section is shown, too.
    staleTime: 0,
  });
  useWindowEvents({ 'qv:ghost-tasks-changed': () => void refetch() });
  useEffect(() => {
    const follow = (changed: { workspaceId?: string }) => {
      if (!changed.workspaceId || changed.workspaceId === workspaceId) void refetch();
    };
    const stops = [
      eventBus.on('tasks:updated', follow),
      eventBus.on('task:status-changed', follow),
    ];
    return () => {
      for (const stop of stops) stop();
    };
  }, [workspaceId, refetch]);
  return useCallback((date) => mapOf(data?.[date]), [data]);
}
