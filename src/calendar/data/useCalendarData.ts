import { useQueries, useQuery } from '@tanstack/react-query';
import { useMemo } from 'react';
import { getClosedDayDates } from '../../backend/calls/days';
import { getMeetingEntities } from '../../backend/calls/recaps';
import { EVENTS, partOf, useRows } from '../../backend/lists';
import { useAuth } from '../../backend/session';
import { RECAPS_OF_MONTHS } from '../../items/changes';
import type { CalendarEvent } from '../../records/calendar/event';
import type { Meeting } from '../../records/meeting';
import type { ScreenTask } from '../../records/task';
import { entidadesDeTarea } from '../../records/taskRelations';
import type { Alcance } from '../../taskPieces/scope';
import { useTasksData } from '../../tasks/elsewhere';
import type { CalendarData } from '../contexts';
import { addMonths, loadedSpan, shownSpan } from '../days';
import { eventColorOf } from '../events/colours';
import { readOnlyReason } from '../events/readOnly';
import { eventsByDate, type LocalNow } from '../maps/events';
import { type GhostByDate, ghostByDate } from '../maps/ghosts';
import { pomosByDate, recapOf, recapsByDate } from '../maps/marks';
import { linkedTaskState, scheduledTasks, tasksByDate, undatedTasks } from '../maps/tasks';
import type { Layers } from '../screen/useLayers';
import { OWN_POMODOROS, POMODOROS } from './lists';
import type { Collections } from './useCollections';
import { useGhosts } from './useGhosts';

interface Options {
  workspaceId: string;
  alcance: Alcance | null;
  calendarMonth: string;
  layers: Layers;
  collections: Collections['collections'];
  mayWrite: boolean;
  now: LocalNow;
}

/** What happens around a month, by day. Each map is made again only when something of it changes. */
export function useCalendarData({
  workspaceId,
  alcance,
  calendarMonth,
  layers,
  collections,
  mayWrite,
  now,
}: Options): CalendarData {
  const { today } = now;
  const span = useMemo(() => shownSpan(calendarMonth), [calendarMonth]);
  const loaded = loadedSpan(calendarMonth);
  const part = partOf(loaded);
  const events = useRows(EVENTS, workspaceId, part);
  const recaps = useRows(RECAPS_OF_MONTHS, workspaceId, part);
  const { rows: pomodoros } = useRows(POMODOROS, OWN_POMODOROS, part);
  const { visibles: tasks } = useTasksData();
  const calClosedDays = useClosedDays(workspaceId, calendarMonth);
  const taggedRecaps = useRecapsInScope(workspaceId, alcance, recaps.rows);
  const { ghostMode, localVisible, tasksVisible } = layers;
  const ghosts = useGhosts(workspaceId, loaded, ghostMode);

  const taskById = useMemo(() => new Map(tasks.map((task) => [String(task.id), task])), [tasks]);
  const inScope = useMemo(
    () => (alcance ? events.rows.filter(isInScope(alcance, taskById)) : events.rows),
    [events.rows, alcance, taskById],
  );
  const hidden = useMemo(
    () => new Set(collections.flatMap(({ id, is_visible }) => (is_visible ? [] : id))),
    [collections],
  );
  const byDate = useMemo(
    () => eventsByDate(inScope, span.from, span.to, hidden, localVisible),
    [inScope, span, hidden, localVisible],
  );
  const scheduled = useMemo(() => scheduledTasks(byDate, taskById, now), [byDate, taskById, now]);
  const tasksOfDays = useMemo(
    () => tasksByDate(tasksVisible ? tasks : [], scheduled, today),
    [tasks, tasksVisible, scheduled, today],
  );
  const recapsOfDays = useMemo(() => recapsByDate(taggedRecaps), [taggedRecaps]);
  const pomosOfDays = useMemo(() => pomosByDate(pomodoros), [pomodoros]);
  const showsGhosts = ghostMode && !alcance;
  const ghostsOfDays = useMemo(
    () =>
      showsGhosts ? ghostByDate(ghosts.workspaces, events.rows, { ...span, today }) : NO_GHOSTS,
    [showsGhosts, ghosts.workspaces, events.rows, span, today],
  );
  const sinFecha = useMemo(() => undatedTasks(tasks), [tasks]);

  const { eventsColor } = layers;
  const looks = useMemo(() => {
    const colours = Object.fromEntries(
      collections.flatMap(({ id, color }) => (color ? [[id, color]] : [])),
    );
    return {
      eventColorOf: (event: CalendarEvent) => eventColorOf(event, colours, eventsColor),
      readOnlyReason: (event: CalendarEvent) => readOnlyReason(event, { collections, mayWrite }),
    };
  }, [collections, eventsColor, mayWrite]);

  const { refetch } = events;
  const hasFailed = events.isError || (showsGhosts && ghosts.hasFailed);
  const isReading = events.isPending;
  const ghostLoading = showsGhosts && ghosts.isReading;
  return useMemo(
    () => ({
      events: events.rows,
      eventsByDate: byDate,
      tasksByDate: tasksOfDays,
      recapsByDate: recapsOfDays,
      pomosByDate: pomosOfDays,
      ghostByDate: ghostsOfDays,
      linkedTaskState: (event) => linkedTaskState(event, taskById, scheduled, now),
      recapOfEvent: (event) => recapOf(event, recaps.rows),
      retry: () => void refetch(),
      ...looks,
      calClosedDays,
      sinFecha,
      taskById,
      collections,
      hasFailed,
      isReading,
      ghostLoading,
    }),
    [
      events.rows,
      byDate,
      tasksOfDays,
      recapsOfDays,
      pomosOfDays,
      ghostsOfDays,
      taskById,
      scheduled,
      now,
      refetch,
      looks,
      recaps.rows,
      calClosedDays,
      sinFecha,
      collections,
      hasFailed,
      isReading,
      ghostLoading,
    ],
  );
}

const NO_GHOSTS: GhostByDate = new Map();

const isInScope =
  ({ pasaEvento, pasaEntidades }: Alcance, taskById: ReadonlyMap<string, ScreenTask>) =>
  (event: CalendarEvent) =>
    pasaEvento(event.title) ||
    pasaEntidades([...entidadesDeTarea(event)]) ||
    (event.event_tasks ?? []).some(({ task_id: id }) => taskById.has(id));

/** Of the four months that the month view shows. */
function useClosedDays(workspaceId: string, month: string): ReadonlySet<string> {
  const { getToken } = useAuth();
  return useQueries({
    queries: [-1, 0, 1, 2].map((months) => {
      const [year = 0, number = 1] = addMonths(month, months).split('-').map(Number);
      return {
        queryKey: ['closed days', workspaceId, year, number],
        queryFn: () => getClosedDayDates(workspaceId, year, number, getToken()),
        // Days are closed while another section is shown.
        staleTime: 0,
      };
    }),
    combine: allDays,
  });
}

const allDays = (read: readonly { data?: string[] | undefined }[]): ReadonlySet<string> =>
  new Set(read.flatMap(({ data = [] }) => data));

/** By what they are tagged with, which comes later than they do. */
function useRecapsInScope(
  workspaceId: string,
  alcance: Alcance | null,
  recaps: readonly Meeting[],
): readonly Meeting[] {
  const { getToken } = useAuth();
  const { data } = useQuery({
    queryKey: ['recap entities', workspaceId],
    queryFn: () => getMeetingEntities(workspaceId, getToken()),
    enabled: alcance !== null,
    staleTime: 0,
  });
  return useMemo(() => {
    if (!alcance) return recaps;
    const tags = new Map<number, number[]>();
    for (const { meeting_id, id } of data?.items ?? [])
      tags.set(meeting_id, [...(tags.get(meeting_id) ?? []), id]);
    return recaps.filter(({ id }) => alcance.pasaEntidades(tags.get(id) ?? []));
  }, [recaps, data, alcance]);
}
